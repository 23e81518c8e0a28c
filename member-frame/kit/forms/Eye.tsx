import { Pressable, StyleSheet } from 'react-native';
import { usePalette } from '@/member-frame/kit/palette';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon } from '@/platform/Icon';
import { space } from '@/theme/tokens';

interface EyeProps {
  open: boolean;
  onPress: () => void;
  /** What it shows, if the page has several password fields. */
  field?: string;
}

/** Shows or hides the characters of a password field. */
export function Eye({ open, onPress, field }: EyeProps) {
  const accessibilityProps = field
    ? { 'aria-label': `${open ? 'Hide' : 'Show'} ${field}` }
    : { 'aria-label': 'Show password', ...pressedState(open) };
  return (
    <Pressable role="button" {...accessibilityProps} style={styles.eye} onPress={onPress}>
      <Icon name={open ? 'eye-off-outline' : 'eye-outline'} size={21} color={usePalette().muted} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // As high as its field, so that it is easy to touch.
  eye: {
    width: 48,
    marginLeft: -space.sm,
    marginRight: -space.md,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
