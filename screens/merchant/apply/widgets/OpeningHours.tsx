/*
 * Edits the opening hours of a week as one answer. `withDefaultHours` turns the answer into a full
 * week, and each day gets a `DayRow` that reports just what changed. `OpeningHours` merges that
 * change into the day and the day into the week, then passes the whole week on. No state is kept
 * here, so the rows show what comes back as `value`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Input } from '@/member-frame/kit/Input';
import { withDefaultHours } from '@/screens/merchant/apply/answers';
import type { Question } from '@/screens/merchant/apply/steps/step';
import type { DayHours } from '@/screens/merchant/week';
import { c, radius, space, type } from '@/theme/tokens';
import { WEEKDAYS, type Weekday } from '@/utils/week';
import { Problem } from './Problem';

/**
 * Typed by `Weekday`, so a day without a name is a type error. The order on the page comes from
 * `WEEKDAYS`.
 */
const DAY_NAMES: Record<Weekday, string> = {
  mon: 'Mon',
  tue: 'Tue',
  wed: 'Wed',
  thu: 'Thu',
  fri: 'Fri',
  sat: 'Sat',
  sun: 'Sun',
};

/** The times are free text, which is checked before it is sent. */
export function OpeningHours({ value, onChange, error, ref }: Question) {
  // The first change turns the defaults into an answer as well, because the whole week is passed
  // on. If Monday's opening time becomes 09:00, the answer has the new Monday and the other six
  // days as they are shown.
  const hours = withDefaultHours(value);
  return (
    <View ref={ref}>
      <Card>
        <Heading style={styles.heading}>Opening hours *</Heading>
        {WEEKDAYS.map((day) => (
          <DayRow
            key={day}
            name={DAY_NAMES[day]}
            hours={hours[day]}
            onChange={(changes) => onChange({ ...hours, [day]: { ...hours[day], ...changes } })}
          />
        ))}
        <Problem error={error} />
      </Card>
    </View>
  );
}

interface DayRowProps {
  name: string;
  hours: DayHours;
  /**
   * Takes the changed part alone, such as `{ closed: true }`; the rest of the day is kept by the
   * merge in `OpeningHours`.
   */
  onChange: (changes: Partial<DayHours>) => void;
}

/**
 * A closed day hides its times but doesn't clear them, so marking it open again brings back the
 * same ones.
 */
function DayRow({ name, hours: { open, close, closed }, onChange }: DayRowProps) {
  return (
    <View style={styles.row}>
      <Text maxFontSizeMultiplier={1.2} style={styles.day}>
        {name}
      </Text>
      {closed ? (
        <Text style={styles.closed}>Closed</Text>
      ) : (
        <View style={styles.times}>
          <TimeInput
            label={`${name} opens`}
            value={open}
            onChange={(time) => onChange({ open: time })}
          />
          <Text style={type.small}>–</Text>
          <TimeInput
            label={`${name} closes`}
            value={close}
            onChange={(time) => onChange({ close: time })}
          />
        </View>
      )}
      <TextLink
        title={closed ? 'Mark open' : 'Mark closed'}
        accessibilityLabel={closed ? `Open on ${name}` : `Closed on ${name}`}
        onPress={() => onChange({ closed: !closed })}
      />
    </View>
  );
}

interface TimeInputProps {
  label: string;
  value: string;
  onChange: (time: string) => void;
}

/**
 * Five characters are enough for a time such as 08:00. Half-typed text like "08:" is passed on
 * too, since the format is checked when the step is sent and not while the member types.
 */
const TimeInput = ({ label, value, onChange }: TimeInputProps) => (
  <Input
    aria-label={label}
    value={value}
    onChangeText={onChange}
    maxLength={5}
    maxFontSizeMultiplier={1.2}
    selectTextOnFocus
    style={styles.time}
  />
);

const styles = StyleSheet.create({
  heading: { ...type.h3, marginBottom: space.sm },
  // With large text, the link moves below the times instead of squeezing them.
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', minHeight: 52 },
  day: { minWidth: 42, fontSize: 14, fontWeight: '700', color: c.text },
  closed: { flexGrow: 1, flexBasis: 60, fontSize: 14, color: c.muted },
  times: { flexGrow: 1, flexBasis: 112, flexDirection: 'row', alignItems: 'center', gap: 4 },
  time: {
    flex: 1,
    maxWidth: 72,
    minHeight: 44,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.sm,
    fontSize: 15,
    textAlign: 'center',
  },
});
