/*
 * Draws the toggle beside a password field; the field's owner keeps the state and changes it in
 * `onPress`.
 */
import { Pressable, StyleSheet } from 'react-native';
import { pressedState } from '../../../member-frame/kit/pressed';
import { Icon } from '../../../platform/Icon';
import { c } from '../../../theme/tokens';

/** Shows or hides the characters of a password field. */
export function Eye({ open, onPress }: { open: boolean; onPress: () => void }) {
  // The label stays the same and `pressedState` carries the state, while the icon shows what the
  // next press does.
  return (
    <Pressable
      role="button"
      aria-label="Show password"
      {...pressedState(open)}
      style={styles.eye}
      onPress={onPress}
    >
      <Icon name={open ? 'eye-off-outline' : 'eye-outline'} size={21} color={c.muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  eye: { width: 48, alignSelf: 'stretch', alignItems: 'center', justifyContent: 'center' },
});
