import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '../../../platform/Icon';
import { usePalette } from '../palette';
import { pressedState } from '../pressed';

/** Shows or hides the characters of a password field. */
export function Eye({ open, onPress }: { open: boolean; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Show password"
      {...pressedState(open)}
      style={styles.eye}
      onPress={onPress}
    >
      <Icon name={open ? 'eye-off-outline' : 'eye-outline'} size={21} color={usePalette().muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  eye: { width: 48, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
});
