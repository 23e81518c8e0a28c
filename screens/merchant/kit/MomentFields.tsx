/*
 * Places a date field and a time field side by side and hands each typed text to the parent
 * unchanged. It doesn't check the format, so the parent must deal with half-typed values.
 */
import { StyleSheet } from 'react-native';
import { Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/portal';

interface MomentFieldsProps {
  label: string;
  /** The name that a screen reader says, such as "Start". */
  name: string;
  day: string;
  time: string;
  onDay: (day: string) => void;
  onTime: (time: string) => void;
}

/** Two fields for a date and a time. */
export function MomentFields({ label, name, day, time, onDay, onTime }: MomentFieldsProps) {
  return (
    <Row style={styles.pair}>
      <Field
        label={`${label} (YYYY-MM-DD)`}
        aria-label={`${name} date`}
        value={day}
        onChangeText={onDay}
        maxLength={10}
        style={styles.day}
      />
      <Field
        label="Time"
        aria-label={`${name} time`}
        value={time}
        onChangeText={onTime}
        maxLength={5}
        style={styles.time}
      />
    </Row>
  );
}

const styles = StyleSheet.create({
  pair: { alignItems: 'flex-start', gap: 10 },
  day: { flex: 3 },
  time: { flex: 2 },
});
