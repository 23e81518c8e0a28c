import { Pressable, StyleSheet, Text } from 'react-native';
import { Icon } from '../../platform/Icon';
import { c, space } from '../../theme/tokens';

interface OptionRowProps {
  label: string;
  chosen: boolean;
  onPress: () => void;
}

/** One of several values in a sheet. */
export function OptionRow({ label, chosen, onPress }: OptionRowProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <Text style={[styles.label, chosen && styles.chosen]}>{label}</Text>
      {chosen && <Icon name="checkmark" size={20} color={c.green} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingVertical: space.xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  pressed: { opacity: 0.7 },
  label: { flex: 1, fontSize: 15, color: c.text },
  chosen: { fontWeight: '700', color: c.green },
});
