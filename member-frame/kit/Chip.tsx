/*
 * Draws a small pill with a label that either shows a selected state or just starts something when
 * pressed. Selection turns the chip green from the palette, unless the caller gives a colour,
 * which then marks the border, the background and the label.
 */
import { StyleSheet, Text } from 'react-native';
import { Touch } from '@/platform/Touch';
import { type HexColor, tintOf } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import { paletteStyles, usePalette } from './palette';
import { pressedState } from './pressed';

interface ChipProps {
  label: string;
  /** Leave this out if a press only starts something. */
  selected?: boolean;
  onPress?: () => void;
  /** A short text before the label, such as an emoji. */
  icon?: string;
  /** Marks the selected chip instead of green. */
  color?: HexColor;
  /** Read out instead of the label. */
  accessibilityLabel?: string;
}

export function Chip(props: ChipProps) {
  // Without a spoken label, the visible label is read out, and the icon is not part of it.
  const { label, selected, onPress, icon, color, accessibilityLabel = label } = props;
  const styles = stylesFor(usePalette());
  // Falsy unless the chip is selected and has a colour, so an unselected chip with a colour still
  // looks plain.
  const markColor = selected && color;
  return (
    <Touch
      role="button"
      aria-label={accessibilityLabel}
      {...pressedState(selected)}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        selected && styles.selected,
        markColor && { borderColor: markColor, backgroundColor: tintOf(markColor) },
        pressed && styles.pressed,
      ]}
    >
      {icon && <Text style={styles.icon}>{icon}</Text>}
      <Text
        style={[styles.label, selected && styles.selectedLabel, markColor && { color: markColor }]}
      >
        {label}
      </Text>
    </Touch>
  );
}

/**
 * The marked colour comes later in the style lists, so it replaces the green of selected and
 * selectedLabel, but the bold weight stays.
 */
const stylesFor = paletteStyles((p) => ({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    maxWidth: '100%',
    minHeight: 38,
    marginRight: space.sm,
    marginBottom: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: 6,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: p.border,
    borderRadius: radius.pill,
    backgroundColor: p.card,
  },
  selected: { borderColor: p.accentBorder, backgroundColor: p.goodSoft },
  pressed: { opacity: 0.8 },
  icon: { marginRight: 5, fontSize: 13 },
  label: { flexShrink: 1, fontSize: 13, color: p.text },
  selectedLabel: { fontWeight: '700', color: p.good },
}));
