import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { Icon, type IconName } from '../../platform/Icon';
import { c, radius, space } from '../../theme/tokens';
import { pressedState } from './pressed';

interface PrimaryButtonProps {
  label: string;
  icon?: IconName;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  /** The quieter form: green on soft green. */
  outline?: boolean;
  /** It takes no press while its work is running. */
  busy?: boolean;
  /** For one that can be switched. */
  selected?: boolean;
  /** Said in place of the label. */
  accessibilityLabel?: string;
}

/** The one thing to do on a community page. */
export function PrimaryButton(props: PrimaryButtonProps) {
  const { label, icon, onPress, style, outline, busy = false, selected } = props;
  const ink = outline ? c.green : c.white;
  return (
    <Pressable
      role="button"
      aria-label={props.accessibilityLabel}
      aria-busy={busy}
      {...pressedState(selected)}
      disabled={busy}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: outline ? c.greenSoft : c.green },
        pressed && styles.pressed,
        busy && styles.busy,
        style,
      ]}
    >
      {icon && <Icon name={icon} size={18} color={ink} />}
      <Text style={[styles.label, { color: ink }]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 52,
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
  },
  pressed: { opacity: 0.8 },
  busy: { opacity: 0.6 },
  label: { flexShrink: 1, fontSize: 16, fontWeight: '800', textAlign: 'center' },
});
