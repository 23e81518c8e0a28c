/*
 * Shows a horizontal strip of filter tabs and reports which one is pressed. The selection belongs
 * to the caller: a press passes the key to the change handler, and the marked tab moves once the
 * new value comes back as a prop. The strip itself remembers just the value it started with, to
 * bring that tab into view when it is laid out.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { Touch } from '@/platform/Touch';
import { radius, space } from '@/theme/tokens';
import { usePageWidth } from './Column';
import { CountBadge } from './CountBadge';
import { paletteStyles, usePalette } from './palette';

/**
 * Key can be a union of literals, so that a page gets its own keys back in the change handler and
 * not plain strings.
 */
export interface ChipOption<Key extends string = string> {
  key: Key;
  label: string;
  count?: number;
  /** How many items need attention, in red. 0 isn't shown. */
  badge?: number;
  /** Shown after the label, in green. */
  note?: string;
  disabled?: boolean;
}

interface ChipsProps<Key extends string> {
  value: Key;
  options: readonly ChipOption<Key>[];
  onChange: (key: Key) => void;
}

/** Filters for a list, of which one is selected. */
export function Chips<Key extends string>({ value, options, onChange }: ChipsProps<Key>) {
  const styles = stylesFor(usePalette());
  const strip = useRef<ScrollView>(null);
  const width = usePageWidth();
  // State without a setter keeps the value of the first render. With the current value instead,
  // the strip could jump after a press, when the bold label changes the chip's layout.
  const [initialValue] = useState(value);
  return (
    <ScrollView
      ref={strip}
      horizontal
      role="tablist"
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.strip}
      contentContainerStyle={styles.row}
    >
      {options.map(({ key, label, count, badge, note, disabled }) => {
        const isSelected = key === value;
        // A count of 0 is shown after the label. Just undefined leaves the number out.
        const text = count === undefined ? label : `${label}  ${count}`;
        // A badge of 0 counts as none here, so the note is read out instead.
        const extraText = badge || note;
        return (
          <Touch
            key={key}
            role="tab"
            aria-selected={isSelected}
            // Without a label of its own, Android would keep reading out an old badge.
            aria-label={extraText ? `${text}, ${extraText}` : text}
            aria-disabled={disabled}
            disabled={disabled}
            hitSlop={2}
            // The filter that a page opens with may be far to the right.
            onLayout={({ nativeEvent: { layout } }) => {
              // The visible part is taken as the page width less two margins. On a page 360 wide,
              // a chip at x 300 with a width of 90 ends at 390 and is outside, so the strip
              // scrolls to 300 less the same two margins, which leaves some space before the chip
              // in view.
              const isOutside = layout.x + layout.width > width - 2 * space.lg;
              if (key === initialValue && isOutside) {
                strip.current?.scrollTo({ x: layout.x - 2 * space.lg, animated: false });
              }
            }}
            onPress={() => onChange(key)}
            style={({ pressed }) => [
              styles.chip,
              isSelected && styles.selected,
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.label, isSelected && styles.selectedLabel]}>{text}</Text>
            <CountBadge count={badge} />
            {note && <Text style={[styles.note, isSelected && styles.selectedNote]}>{note}</Text>}
          </Touch>
        );
      })}
    </ScrollView>
  );
}

const stylesFor = paletteStyles((p) => ({
  strip: { flexGrow: 0, flexShrink: 0, marginBottom: space.md - 2, marginTop: -2 },
  row: { gap: 8, paddingVertical: 2 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingHorizontal: space.md,
    paddingVertical: 6,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: p.border,
    borderRadius: radius.lg,
    backgroundColor: p.card,
  },
  selected: { borderColor: p.fill, backgroundColor: p.fill },
  pressed: { opacity: 0.8 },
  label: { fontSize: 14, fontWeight: '600', color: p.text },
  selectedLabel: { fontWeight: '700', color: p.onFill },
  note: {
    paddingHorizontal: 6,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 19,
    fontWeight: '700',
    color: p.good,
    backgroundColor: p.goodSoft,
  },
  selectedNote: { color: p.good, backgroundColor: p.card },
}));
