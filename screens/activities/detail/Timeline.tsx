/*
 * Lists the dated steps of an activity in a fixed order, skipping those without a time, and adds a
 * line if the approval was automatic.
 */
import { StyleSheet, Text } from 'react-native';
import type { TaskActivity } from '@/member-frame/data/tasks/activities';
import { Card } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { clockTime, shortDateWithYear } from '@/utils/dates';
import { serverTime } from '@/utils/time';
import { CardLabel } from './LabelledCard';

export function Timeline({ activity }: { activity: TaskActivity }) {
  // The order here is the order on screen; the times aren't compared. A step whose time is an
  // empty string gets no line.
  const steps = [
    ['Submitted', activity.submittedAt],
    ['Reviewed', activity.reviewedAt],
    ['Approved', activity.approvedAt],
    ['Paid', activity.paidAt],
  ] as const;
  return (
    <Card>
      <CardLabel label="Timeline" />
      {steps.map(
        ([name, time]) =>
          time !== '' && (
            <Text key={name} style={styles.line}>
              {`${name}: ${dateAndTime(time)}`}
            </Text>
          ),
      )}
      {activity.isAutoApproved && (
        <Text style={[styles.line, styles.auto]}>Auto-approved (72h timeout)</Text>
      )}
    </Card>
  );
}

/**
 * A time that can't be read as a date gives NaN and shows as a dash, so the step itself still
 * appears.
 */
function dateAndTime(time: string): string {
  const ms = serverTime(time);
  return Number.isNaN(ms) ? '—' : `${shortDateWithYear(ms)}, ${clockTime(ms)}`;
}

const styles = StyleSheet.create({
  line: { fontSize: 14, lineHeight: 23, color: colors.text2 },
  auto: { fontWeight: '600', color: colors.greenVal },
});
