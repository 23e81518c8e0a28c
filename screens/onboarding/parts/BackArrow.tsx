import { Pressable, StyleSheet } from 'react-native';
import { usePalette } from '../../../member-frame/kit/palette';
import { Icon } from '../../../platform/Icon';

/** The way back at the top of a page without a header. */
export function BackArrow({ onPress }: { onPress: () => void }) {
  return (
    <Pressable role="button" aria-label="Go back" style={styles.arrow} onPress={onPress}>
      <Icon name="arrow-back" size={24} color={usePalette().text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  arrow: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
});
