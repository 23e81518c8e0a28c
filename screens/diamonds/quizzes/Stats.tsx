/*
 * Shows the member's quiz totals as three tiles, and below them how much has been earned today
 * against the daily cap. All numbers come from the one stats object, and nothing is stored or
 * loaded here. A cap of 0 means that there is no limit: the panel then shows the plain count,
 * without a progress bar or a remaining amount.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondQuizStats } from '@/member-frame/data/quizzes';
import { Progress } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';

export function Stats({ stats }: { stats: DiamondQuizStats }) {
  const { attempted, correctAnswers, diamondsEarned, dailyCap, earnedToday } = stats;
  // Zero or negative once the cap is reached, and also negative when there is no cap but something
  // was earned. That does no harm, because it is read just inside the dailyCap > 0 branch, where
  // anything not above 0 selects the "reached" text. A cap of 50 with 20 earned leaves 30 and
  // fills the bar to 40 percent.
  const diamondsLeft = dailyCap - earnedToday;
  // Both cap checks below compare with > 0 instead of testing the number itself. This avoids a
  // division by zero in the percentage, and it makes && yield false, which React skips, where a
  // bare 0 would be rendered.
  return (
    <>
      <View style={styles.tiles}>
        <StatCard
          icon="help-circle-outline"
          value={attempted}
          label="Quizzes played"
          background={c.tintBlue}
          ink={c.blue}
        />
        <StatCard
          icon="checkmark-circle-outline"
          value={correctAnswers}
          label="Correct answers"
          background={c.tintGreen}
          ink={c.green}
        />
        <StatCard
          icon="diamond-outline"
          value={diamondsEarned}
          label="Diamonds earned"
          background={c.tintAmber}
          ink={c.goldDark}
        />
      </View>
      <View style={styles.today}>
        <View style={styles.line}>
          <Text style={styles.title}>Today’s earning</Text>
          <Text style={styles.amount}>
            {dailyCap > 0 ? `${earnedToday} of ${dailyCap}` : earnedToday}
          </Text>
          <Gem size={13} />
        </View>
        {dailyCap > 0 && (
          <>
            <Progress pct={(earnedToday / dailyCap) * 100} accessibilityLabel="Today’s earning" />
            <Text style={type.small}>
              {diamondsLeft > 0
                ? `You can still earn ${pluralize(diamondsLeft, 'diamond')} today. Play is unlimited.`
                : 'You have reached today’s earning cap. Play stays open — earning resets tomorrow.'}
            </Text>
          </>
        )}
      </View>
    </>
  );
}

interface StatCardProps {
  icon: IconName;
  value: number;
  label: string;
  background: string;
  /**
   * Colours the icon alone; the number and the label keep the shared text colours so that they
   * read the same on all three backgrounds.
   */
  ink: string;
}

/**
 * The tile is one accessible element, so a screen reader says the number and its label together,
 * such as "12 Quizzes played", and doesn't stop at the icon or at separate texts.
 */
function StatCard({ icon, value, label, background, ink }: StatCardProps) {
  const amount = formatCount(value);
  return (
    <View
      accessible
      aria-label={`${amount} ${label}`}
      style={[styles.tile, { backgroundColor: background }]}
    >
      <Icon name={icon} size={20} color={ink} />
      <Text style={styles.value}>{amount}</Text>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
    </View>
  );
}

/**
 * The tiles share the row equally through flex: 1, which leaves little width for a label. Labels
 * may therefore wrap to two lines.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: 8, marginBottom: 12 },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 4,
    paddingVertical: 12,
    borderRadius: radius.md,
  },
  value: { fontSize: 19, fontWeight: '800', color: c.text },
  label: { fontSize: 12, lineHeight: 15, textAlign: 'center', color: c.textSoft },
  today: {
    gap: 8,
    marginBottom: 18,
    padding: 14,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flex: 1, fontSize: 15, fontWeight: '700', color: c.text },
  amount: { fontSize: 14, fontWeight: '800', color: c.greenDark },
});
