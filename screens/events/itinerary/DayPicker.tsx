/*
 * Draws a strip of day tabs that scrolls sideways, with a button beside it for the whole
 * itinerary. The caller owns the choice: a tap is reported through onChoose or onAll, and the
 * highlight moves when a new chosenDay comes in.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { EventDay } from '@/member-frame/data/events';
import { pressedState } from '@/member-frame/kit/pressed';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, space } from '@/theme/tokens';

interface DayPickerProps {
  days: readonly EventDay[];
  /** Undefined while all days are shown. */
  chosenDay: EventDay | undefined;
  /**
   * Also called for the day that is already chosen, so the caller decides what a repeated tap
   * does.
   */
  onChoose: (day: EventDay) => void;
  /**
   * For the button to light up afterwards, the caller has to set chosenDay to undefined.
   */
  onAll: () => void;
}

export function DayPicker({ days, chosenDay, onChoose, onAll }: DayPickerProps) {
  return (
    <View style={styles.row}>
      <ScrollView
        horizontal
        role="tablist"
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.chips}
      >
        {days.map((day, index) => {
          // Compares the objects themselves, not their day numbers, so chosenDay must be an
          // element of days. A copy with the same values would light no tab.
          const isOn = day === chosenDay;
          // The key falls back to the position for a day whose number is 0 or missing.
          return (
            <Touch
              key={day.day || index}
              role="tab"
              aria-selected={isOn}
              onPress={() => onChoose(day)}
              style={[styles.chip, isOn && styles.on]}
            >
              <Text style={[styles.label, isOn && styles.white]}>{day.label}</Text>
              {day.short ? (
                <Text style={[styles.short, isOn && styles.white]}>{day.short}</Text>
              ) : null}
            </Touch>
          );
        })}
      </ScrollView>
      <Touch
        role="button"
        aria-label="Show the full itinerary"
        {...pressedState(!chosenDay)}
        onPress={onAll}
        style={[styles.chip, styles.full, !chosenDay && styles.on]}
      >
        <Icon name="list" size={17} color={chosenDay ? c.text : c.white} />
        <Text style={[styles.label, !chosenDay && styles.white]}>Full</Text>
      </Touch>
    </View>
  );
}

/**
 * The strip takes the width that is left, so the Full button stays in view while the tabs scroll.
 * In the style lists "on" comes after "chip", because the later style wins and must replace the
 * border and background colours.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'stretch', gap: space.sm },
  strip: { flex: 1 },
  chips: { gap: space.sm },
  chip: {
    minWidth: 72,
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.md,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  full: { flexDirection: 'row', gap: 5 },
  on: { borderColor: c.green, backgroundColor: c.green },
  label: { fontSize: 14, fontWeight: '700', color: c.text },
  short: { fontSize: 12, color: c.muted },
  white: { color: c.white },
});
