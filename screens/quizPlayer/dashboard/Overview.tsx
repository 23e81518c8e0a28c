/*
 * Sums up the dashboard on one tab: key figures, a daily reward if there is one, the latest
 * attempts, the top categories and some badges. All of it is taken from the figures passed in, and
 * the longer lists are cut to a few entries with a link to the full page. Empty lists are replaced
 * by a hint, so a section is never left blank.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Dashboard } from '@/member-frame/data/dashboard';
import { Button, Card, Progress, Section } from '@/member-frame/kit';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { Strip } from '@/member-frame/kit/Strip';
import { More } from '@/screens/quizPlayer/More';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { AttemptRow } from './AttemptRow';
import { Badge } from './Badge';
import type { TabProps } from './tab';
import { useCashText } from './useCashText';

/**
 * The lists are only cut, not sorted, so the entries shown are the first ones in the order
 * received.
 */
const MAX_ATTEMPTS = 5;
const MAX_BADGES = 6;
/**
 * The length of this list is also the number of categories shown. Adding a sixth colour would add
 * a sixth bar.
 */
const BAR_COLORS = [colors.green, colors.purple, colors.gold, colors.cyan, colors.orange];

export function Overview({ figures, onNavigate: go }: TabProps) {
  const { playedCount, winRate, wonCount, streak, bestStreak, attempts, badges } = figures;
  const balance = useCashText(figures);
  // A best streak of 0 gives no note, rather than "Best: 0".
  const bestText = bestStreak > 0 ? `Best: ${bestStreak}` : undefined;
  return (
    <>
      <View style={styles.grid}>
        <Figure label="Quizzes Played" value={playedCount} />
        <Figure
          label="Win Rate"
          value={`${winRate}%`}
          note={`${wonCount} won`}
          color={colors.greenVal}
        />
        <Figure label="Balance" value={balance} color={colors.greenVal} />
        <Figure label="Day Streak" value={streak} note={bestText} color={colors.orange} />
      </View>
      {figures.hasDailyReward && (
        <Card tone="warn" onPress={() => go('rewards')}>
          <Text style={styles.reward}>🎁 Daily reward available! Tap to claim</Text>
        </Card>
      )}
      <Section
        cards
        title="Recent Activity"
        action={<More title="View All" topic="recent activity" onPress={() => go('my-quizzes')} />}
      >
        {attempts.slice(0, MAX_ATTEMPTS).map((attempt, index) => (
          <AttemptRow key={attempt.id || index} attempt={attempt} />
        ))}
        {attempts.length === 0 && (
          <Card>
            <Text style={styles.none}>
              No quizzes played yet. Start playing to see your activity!
            </Text>
            <Button title="Explore Quizzes" onPress={() => go('explore')} style={styles.button} />
          </Card>
        )}
      </Section>
      <Section title="Top Categories">
        <Categories categories={figures.categories} />
      </Section>
      <Section
        title="Badges"
        action={<More title="View All →" topic="badges" onPress={() => go('badges')} />}
      >
        {badges.length === 0 ? (
          <Text style={styles.none}>Earn badges by completing challenges</Text>
        ) : (
          <Strip gap={10} gutter={0}>
            {badges.slice(0, MAX_BADGES).map((badge, index) => (
              <Badge key={badge.id || index} badge={badge} maxLines={1} />
            ))}
          </Strip>
        )}
      </Section>
    </>
  );
}

/** The bars are relative to the largest of all categories, even if that isn't shown. */
function Categories({ categories }: Pick<Dashboard, 'categories'>) {
  // Returning early also means that the code below has at least one category to work with.
  if (categories.length === 0) return <Text style={styles.none}>No categories played yet</Text>;
  // This has to look at the whole list, before the slice below. The 1 prevents a division by zero:
  // if all counts are 0, each bar gets 0 / 1 = 0% instead of NaN.
  const max = Math.max(1, ...categories.map(({ count }) => count));
  // With counts of 10, 5, 4, 3, 2 and 20, the first bar is round(10 / 20 * 100) = 50%, and the 20
  // itself gets no bar. The index picks the colour, so colours belong to positions, not to
  // particular categories.
  return categories.slice(0, BAR_COLORS.length).map(({ name, count }, index) => (
    <View key={name || index} style={styles.category}>
      <View style={styles.line}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.count}>{count}</Text>
      </View>
      <Progress
        pct={Math.round((count / max) * 100)}
        color={BAR_COLORS[index]}
        accessibilityLabel={`${name}: ${count} played`}
      />
    </View>
  ));
}

/**
 * Only the name may shrink in its line, so that a long one wraps and leaves the count readable.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginBottom: space.lg },
  reward: mintType.label,
  none: mintType.body,
  button: { marginTop: space.md },
  category: { marginBottom: 12 },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: 10, marginBottom: 5 },
  name: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.text1 },
  count: { fontSize: 14, fontWeight: '700', color: colors.text2 },
});
