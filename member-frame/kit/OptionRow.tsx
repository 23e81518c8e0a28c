import { Pressable, StyleSheet, Text } from 'react-native';
import { Icon } from '../../platform/Icon';
import { space } from '../../theme/tokens';
import { paletteStyles, usePalette } from './palette';

interface OptionRowProps {
  label: string;
  chosen: boolean;
  onPress: () => void;
}

/** One of several options in a sheet. */
export function OptionRow({ label, chosen, onPress }: OptionRowProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <Text style={[styles.label, chosen && styles.chosen]}>{label}</Text>
      {chosen && <Icon name="checkmark" size={20} color={palette.sign} />}
    </Pressable>
  );
}

const stylesFor = paletteStyles((p) => ({
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingVertical: space.xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: p.border,
  },
  pressed: { opacity: 0.7 },
  label: { flex: 1, fontSize: 15, color: p.text },
  chosen: { fontWeight: '700', color: p.sign },
}));
