/*
 * Lists the fixed milestones of the streak as cards and ticks those already reached. Titles,
 * bonuses and colours come from the table here, while the gold amounts are looked up in the shared
 * ladder by day.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row, Section } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { countOrDash } from '@/utils/currency';
import { MILESTONE_GOLD } from '@/utils/dailyLadder';

/**
 * `day` does three jobs: it is the key of the card, the threshold for the tick and the index into
 * `MILESTONE_GOLD`. A milestone added here therefore needs its amount there under the same day.
 */
const MILESTONES = [
  {
    day: 7,
    emoji: '🔥',
    title: '7-Day Warrior',
    bonus: 'Streak Freeze',
    // The palette's gold is too pale for text.
    accent: colors.goldVal,
    ground: colors.goldBg,
    edge: colors.goldBorder,
  },
  {
    day: 14,
    emoji: '⚡',
    title: '2-Week Machine',
    bonus: '1.5x Boost',
    accent: colors.purpleSub,
    ground: colors.greenBg,
    edge: colors.greenBorder,
  },
  {
    day: 30,
    emoji: '💎',
    title: 'Monthly Legend',
    bonus: 'Rare Border',
    accent: colors.blueVal,
    ground: colors.greenBg,
    edge: colors.greenBorder,
  },
] as const;

/**
 * The prop is renamed because each milestone has a `day` of its own. Reaching the day itself
 * counts: on day 14 the cards for 7 and 14 are ticked and 30 isn't. Ticked cards stay in the list.
 */
export function Milestones({ day: reachedDay }: { day: number }) {
  return (
    <Section title="Upcoming Milestones" cards>
      {MILESTONES.map(({ day, emoji, title, bonus, accent, ground, edge }) => (
        <Card key={day} style={{ backgroundColor: ground, borderColor: edge }}>
          <Row style={styles.row}>
            <Text aria-hidden style={styles.emoji}>
              {emoji}
            </Text>
            <View style={styles.words}>
              <Text style={styles.title}>{title}</Text>
              <Text style={[styles.day, { color: accent }]}>{`Day ${day}`}</Text>
              <Text style={styles.reward}>
                {`${countOrDash(MILESTONE_GOLD[day])} Gold + ${bonus}`}
              </Text>
            </View>
            {reachedDay >= day && <Text aria-label="Reached">✅</Text>}
          </Row>
        </Card>
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.md },
  emoji: { fontSize: 28 },
  words: { flex: 1, minWidth: 0 },
  title: mintType.name,
  day: { marginTop: 2, fontSize: 13, fontWeight: '700' },
  reward: { marginTop: 2, fontSize: 14, color: colors.text2 },
});
