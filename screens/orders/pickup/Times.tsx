/*
 * Shows the offered days and, below them, the times of the selected day, as two radio groups. It
 * keeps no state: the caller holds the date and the slot, and a press reports both through
 * `onChange`. A press on a day clears the slot, so a time has to be chosen again, while a press on
 * a time repeats the current date.
 */
import type { Ref } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FulfilmentWay, SlotDay } from '@/member-frame/data/orders';
import { Heading } from '@/member-frame/kit/Heading';
import { Strip } from '@/member-frame/kit/Strip';
import { dayLabel, slotLabel } from '@/screens/orders/dayLabel';
import { c, radius, space, type } from '@/theme/tokens';

const NO_TIMES = 'No times are open right now. Try again later.';

/** Returns the message to show until a time is chosen. */
export const noTimeMessage = (mode: FulfilmentWay['mode'], days: readonly SlotDay[]) =>
  days.length === 0 ? NO_TIMES : `Choose a ${mode} time.`;

interface TimesProps {
  ref: Ref<View>;
  days: readonly SlotDay[];
  /**
   * Must equal the date of an entry in `days`. With an empty or outdated date no day is selected,
   * and the times are hidden.
   */
  date: string;
  /**
   * Empty until a time is chosen. It is compared exactly with the day's slots.
   */
  slot: string;
  /** The heading above the times of the chosen day. */
  label: string;
  /**
   * A press on a day passes an empty slot, even if that day is already selected.
   */
  onChange: (date: string, slot: string) => void;
}

export function Times({ ref, days, date, slot, label, onChange }: TimesProps) {
  // This is the object from `days` itself, so the day choices can compare by identity.
  const selectedDay = days.find((day) => day.date === date);
  return (
    <View ref={ref}>
      <Heading style={styles.heading}>Day</Heading>
      {days.length === 0 && <Text style={type.small}>{NO_TIMES}</Text>}
      <Strip role="radiogroup" aria-label="Day">
        {days.map((day) => (
          <Choice
            key={day.date}
            label={dayLabel(day.date)}
            selected={day === selectedDay}
            onPress={() => onChange(day.date, '')}
          />
        ))}
      </Strip>
      {selectedDay && (
        <>
          <Heading style={styles.heading}>{label}</Heading>
          <View role="radiogroup" aria-label={label} style={styles.slots}>
            {selectedDay.slots.map((option) => (
              <Choice
                key={option}
                label={slotLabel(option)}
                selected={option === slot}
                onPress={() => onChange(date, option)}
              />
            ))}
          </View>
        </>
      )}
    </View>
  );
}

interface ChoiceProps {
  label: string;
  selected: boolean;
  onPress: () => void;
}

/**
 * Shows what `selected` says and doesn't change by itself. After a press, the caller has to pass
 * new values before another choice looks chosen.
 */
function Choice({ label, selected, onPress }: ChoiceProps) {
  // The chosen and pressed styles come after the base style so that they override its colours.
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.choice, selected && styles.chosen, pressed && styles.pressed]}
    >
      <Text style={[styles.label, selected && styles.chosenLabel]}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  heading: { ...type.h3, marginTop: space.md, marginBottom: space.sm },
  slots: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  choice: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.green },
  pressed: { opacity: 0.8 },
  label: { fontSize: 14, fontWeight: '600', color: c.text },
  chosenLabel: { fontWeight: '700', color: c.white },
});
