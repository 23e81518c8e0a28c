/*
 * Draws a bar chart from plain views, one flexible column for each day. The series is cut to its
 * last days, each bar is scaled against a maximum, and the number of bars decides whether every
 * bar is labelled or just the two ends. A screen reader gets the whole chart as one list of
 * numbers. The series must run from old to new and end today, since the last bar is highlighted
 * and the right end is called "Today".
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ActivityReport } from '@/screens/staff/calls';
import { c, type } from '@/theme/tokens';
import { shortWeekday } from '@/utils/dates';
import { dayLabel, shortCount, startOfDay } from './figures';

/**
 * A column is 146 high, so a full bar leaves 36 for the two labels and the gaps around it. Raise
 * both together, or the labels run out of room.
 */
const MAX_HEIGHT = 110;
/**
 * A day with nobody active still gets a thin stub, so its place in the row can be seen.
 */
const MIN_HEIGHT = 3;
/** With more bars, there is no room for labels. */
const MAX_LABELLED = 7;

interface BarsProps {
  series: ActivityReport['series'];
  /** How many of the last days to show. */
  dayCount: number;
}

/** A bar for the active members of each day. The best day has the full height. */
export function Bars({ series, dayCount }: BarsProps) {
  // Counts from the end; a series shorter than this is shown whole.
  const days = series.slice(-dayCount);
  // The 1 prevents a division by zero when no day has any activity, and gives a usable number for
  // an empty series. With a maximum of 8, a day with 4 active members is 4 / 8 * 110 = 55 high.
  const maxActive = Math.max(1, ...series.map(({ active }) => active));
  const hasLabels = days.length <= MAX_LABELLED;
  // Dates the left end of the chart when the bars are too many to have their own labels.
  const [firstDay] = days;
  return (
    <View
      accessible
      aria-label={`Active members per day: ${days.map(({ active }) => active).join(', ')}`}
    >
      <View style={styles.chart}>
        {days.map(({ day, active }, index) => (
          <View key={day} style={styles.column}>
            {hasLabels && (
              <Text maxFontSizeMultiplier={1.2} numberOfLines={1} style={type.tiny}>
                {shortCount(active)}
              </Text>
            )}
            <View
              style={[
                styles.bar,
                { height: Math.max(MIN_HEIGHT, Math.round((active / maxActive) * MAX_HEIGHT)) },
                index === days.length - 1 && styles.last,
              ]}
            />
            {hasLabels && (
              <Text maxFontSizeMultiplier={1.2} style={type.tiny}>
                {shortWeekday(startOfDay(day)).slice(0, 1)}
              </Text>
            )}
          </View>
        ))}
      </View>
      {!hasLabels && firstDay && (
        <View style={styles.ends}>
          <Text style={type.tiny}>{dayLabel(firstDay.day)}</Text>
          <Text style={type.tiny}>Today</Text>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { flexDirection: 'row', gap: 3 },
  column: { flex: 1, height: 146, alignItems: 'center', justifyContent: 'flex-end', gap: 2 },
  bar: {
    width: '72%',
    borderTopLeftRadius: 4,
    borderTopRightRadius: 4,
    backgroundColor: c.greenCircle,
  },
  last: { backgroundColor: c.green },
  ends: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 4 },
});
