/*
 * A round button that shows only an icon and fades while it is pressed.
 */
import { Pressable, StyleSheet } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface RoundButtonProps {
  icon: IconName;
  /**
   * Read by screen readers. The button has no visible text, so this is its only name.
   */
  label: string;
  onPress: () => void;
}

export function RoundButton({ icon, label, onPress }: RoundButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={c.text} />
    </Pressable>
  );
}

/**
 * The radius is half of the 48-point side, which makes the square a circle. Change them together.
 */
const styles = StyleSheet.create({
  button: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 24,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.6 },
});
