/*
 * Draws one choice as a radio row with its label and, when selected, a checkmark. It keeps no
 * selection of its own: the parent passes `selected` and changes it on `onPress`, so it is also
 * the parent that keeps two rows from being selected together.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { Icon } from '@/platform/Icon';
import { space } from '@/theme/tokens';
import { paletteStyles, usePalette } from './palette';

interface OptionRowProps {
  label: string;
  selected: boolean;
  /**
   * Also called when the row is already selected, as it is never disabled.
   */
  onPress: () => void;
}

/** One of several options in a sheet. */
export function OptionRow({ label, selected, onPress }: OptionRowProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <Text style={[styles.label, selected && styles.chosen]}>{label}</Text>
      {selected && <Icon name="checkmark" size={20} color={palette.accent} />}
    </Pressable>
  );
}

/**
 * The label's `flex: 1` pushes the checkmark to the right edge.
 */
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
  chosen: { fontWeight: '700', color: p.accent },
}));
