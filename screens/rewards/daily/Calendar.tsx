/*
 * Draws the 30 days as a grid and marks what is done, what is today and where the milestones are.
 * `Calendar` works out the state of each cell from `day` and `canClaim`, and `Cell` turns that
 * state into colours and one spoken label.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Section } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';

/**
 * Row 0 holds 1 to 6 and row 4 holds 25 to 30, as 4 * 6 + 5 + 1 = 30.
 */
const ROWS = Array.from({ length: 5 }, (_, row) =>
  Array.from({ length: 6 }, (__, index) => row * 6 + index + 1),
);

interface CalendarProps {
  /** The last day that the member has reached. */
  day: number;
  /** Today's reward hasn't been claimed yet. */
  canClaim: boolean;
}

export function Calendar({ day, canClaim }: CalendarProps) {
  // With day 6 reached and a claim open, today is 7 and cells 1 to 6 are done. After the claim the
  // day is 7, and that cell is both done and today. The cells end at 30, so a higher day marks
  // them all as done.
  const today = canClaim ? day + 1 : day;
  return (
    <Section title="30-Day Cycle" action={<Text style={styles.legend}>🎁 = milestone</Text>}>
      {ROWS.map((row) => (
        <View key={row[0]} style={styles.row}>
          {row.map((cell) => (
            <Cell key={cell} number={cell} isDone={cell <= day} isToday={cell === today} />
          ))}
        </View>
      ))}
    </Section>
  );
}

interface CellProps {
  number: number;
  isDone: boolean;
  isToday: boolean;
}

/**
 * Day 30 needs its own check, as it isn't a multiple of 7. The gifts fall on 7, 14, 21 and 28.
 */
function markOf(number: number): string {
  if (number === 30) return '💎';
  return number % 7 === 0 ? '🎁' : '';
}

function Cell({ number, isDone, isToday }: CellProps) {
  const mark = markOf(number);
  // Unmet states are false or an empty string, and the filter drops both. Day 7, claimed today,
  // reads "Day 7, done, today, milestone".
  const state = [isDone && 'done', isToday && 'today', mark && 'milestone'].filter(Boolean);
  const isAhead = !isDone && !isToday;
  // Later styles win, so `done` must stay last: a cell claimed today turns gold instead of staying
  // green. The milestone border is only for days ahead.
  return (
    <View
      accessible
      aria-label={[`Day ${number}`, ...state].join(', ')}
      style={[
        styles.cell,
        isAhead && styles.ahead,
        isAhead && mark !== '' && styles.milestone,
        isToday && styles.today,
        isDone && styles.done,
      ]}
    >
      <Text
        maxFontSizeMultiplier={1.3}
        style={[
          styles.number,
          isAhead && mark !== '' && styles.goldNumber,
          isToday && !isDone && styles.todayNumber,
        ]}
      >
        {number}
      </Text>
      {mark !== '' && (
        <Text allowFontScaling={false} style={styles.mark}>
          {mark}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { fontSize: 13, color: colors.text2 },
  row: { flexDirection: 'row', gap: 8, marginBottom: 8 },
  cell: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: radius.sm,
    borderColor: colors.border,
    backgroundColor: colors.bg1,
  },
  ahead: { opacity: 0.7 },
  milestone: { borderColor: colors.gold },
  today: { borderColor: colors.green, backgroundColor: colors.greenBg },
  done: { borderColor: 'transparent', backgroundColor: colors.gold },
  number: mintType.label,
  goldNumber: { color: colors.goldVal },
  todayNumber: { color: colors.greenVal },
  mark: { fontSize: 12 },
});
