import type { ViewStyle } from 'react-native';
import { ActivityIndicator, Pressable, type StyleProp, StyleSheet, Text } from 'react-native';
import { Icon, type IconName } from '../../platform/Icon';
import { c, radius, space } from '../../theme/tokens';

const GREEN = { fill: c.green, ink: c.white, border: c.green };

const VARIANTS = {
  primary: GREEN,
  diamond: GREEN,
  secondary: { fill: c.white, ink: c.text, border: c.border },
  danger: { fill: c.white, ink: c.red, border: c.red },
} as const;

interface ButtonProps {
  title: string;
  onPress?: () => void;
  variant?: keyof typeof VARIANTS;
  disabled?: boolean;
  /** Its work is running: it takes no second press and shows a spinner. */
  busy?: boolean;
  icon?: IconName;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
}

export function Button(props: ButtonProps) {
  const { title, onPress, variant = 'primary', disabled, busy, icon, style } = props;
  const { fill, ink, border } = VARIANTS[variant];
  const off = Boolean(disabled || busy);
  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel ?? title}
      aria-disabled={off}
      aria-busy={Boolean(busy)}
      disabled={off}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: fill, borderColor: border },
        pressed && styles.pressed,
        disabled && styles.disabled,
        style,
      ]}
    >
      {busy ? (
        <ActivityIndicator size={17} color={ink} />
      ) : (
        icon && <Icon name={icon} size={17} color={ink} />
      )}
      <Text style={[styles.title, { color: ink }]}>{title}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 7,
    minHeight: 46,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1,
    borderRadius: radius.sm,
  },
  title: { flexShrink: 1, fontSize: 15, fontWeight: '700', textAlign: 'center' },
  pressed: { opacity: 0.8 },
  disabled: { opacity: 0.45 },
});
