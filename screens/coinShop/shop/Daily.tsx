/*
 * Shows the daily reward as a streak with a claim button, a ladder of the days in a week, and the
 * rules. `Daily` loads the reward and keeps a local copy, from which both the streak and the
 * ladder are drawn. A claim changes that copy first, then reads the reward again and tells the
 * parent. The two pure helpers turn the streak's day and whether it can be claimed into the
 * position in the week and the sentence beside it.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  claimDailyReward,
  type DailyReward,
  readDailyReward,
  rewardOnce,
} from '@/member-frame/data/dailyReward';
import { Async, Button, Card, Heading } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { DAILY_LADDER } from '@/utils/dailyLadder';

/** The first day can be any weekday. */
const DAYS_PER_WEEK = DAILY_LADDER.length;
/**
 * From this page width the whole week fits in one row. Below it there are two days per row.
 */
const ONE_ROW_FROM = 760;

/**
 * The texts double as React keys, so no two may be equal. The week's length and last reward follow
 * the ladder, but “2x at day 30” is plain text that has to be changed by hand.
 */
const RULES = [
  'A day counts once you finish one round of any mode, paid or free.',
  `Day ${DAYS_PER_WEEK} pays ${DAILY_LADDER.at(-1)} bonus diamonds and resets the ladder to Day 1.`,
  'The longer your streak, the more the ladder pays, up to 2x at day 30.',
  'Miss a day and the ladder restarts at Day 1, unless a streak shield is in your inventory.',
];

/**
 * Both fields are needed to place a day in its week. After the claim on day 7, ((7 - 1) % 7) + 1
 * gives 7 done. Once the next claim opens, 7 % 7 gives 0 and a new week starts.
 */
type Claimable = Pick<DailyReward, 'currentDay' | 'canClaim'>;

/** Returns how many days of the week are done. Starts again after a full week. */
export const countDoneDays = ({ currentDay, canClaim }: Claimable): number =>
  currentDay > 0 && !canClaim ? ((currentDay - 1) % DAYS_PER_WEEK) + 1 : currentDay % DAYS_PER_WEEK;

/**
 * While a claim is open, 0 to 6 days are done, so `left` is at least 1. It reaches 0 only after
 * the claim that completes a week.
 */
export function describeStreak(reward: Claimable): string {
  const left = DAYS_PER_WEEK - countDoneDays(reward);
  if (reward.canClaim) {
    return left === 1
      ? 'One more day completes the week and pays the bonus.'
      : `${left} more days complete the week and pay the bonus.`;
  }
  // This is a whole number only on the last day of a week, and only then is it used: day 7 gives 7
  // / 7 + 1 = 2, day 14 gives 3.
  const week = reward.currentDay / DAYS_PER_WEEK + 1;
  const nextStep = left > 0 ? 'keep your streak' : `start week ${week === 2 ? 'two' : week}`;
  return `Claimed today. Come back tomorrow to ${nextStep}.`;
}

/** Shows the reward for each consecutive day, and lets the member claim today's. */
export function Daily({ onClaimed }: { onClaimed: () => void }) {
  const load = useAsync(readDailyReward, [], { staysShown: true });
  // The copy can be changed before the server's next answer, so a claim shows even if the
  // following read fails.
  const [reward, changeReward] = useLocalCopy(load.data);
  return (
    <>
      <Async load={{ ...load, data: reward }}>
        {(latest) => (
          <>
            <Streak
              reward={latest}
              onClaimed={(day) => {
                // Closes the claim at once. If the reply has no day, or 0, the streak goes up by
                // one from the day shown, for example from 2 to 3.
                changeReward(() => ({
                  ...latest,
                  canClaim: false,
                  currentDay: day || latest.currentDay + 1,
                }));
                load.refresh();
                onClaimed();
              }}
            />
            <Ladder reward={latest} />
          </>
        )}
      </Async>
      <Card>
        <Heading style={styles.title}>How the streak works</Heading>
        {RULES.map((point) => (
          <Text key={point} style={styles.point}>{`•  ${point}`}</Text>
        ))}
      </Card>
    </>
  );
}

interface StreakProps {
  reward: DailyReward;
  /** Called with the new day of the streak. */
  onClaimed: (day: number) => void;
}

function Streak({ reward, onClaimed }: StreakProps) {
  // `rewardOnce` goes with the action so that two quick presses send one claim.
  const claiming = useAction(claimDailyReward, {
    alert: 'Error',
    failure: 'Cannot claim',
    once: rewardOnce,
    onDone: ({ day }) => onClaimed(day),
  });
  const { canClaim, currentDay, nextReward } = reward;
  // A missing reward, or one of 0, is offered without a number.
  const offer = nextReward ? `${formatCount(nextReward)} bonus diamonds` : 'today’s reward';
  return (
    <Card tone="good">
      <View style={styles.streak}>
        <Text style={styles.days}>{currentDay}</Text>
        <View style={styles.words}>
          <Text style={styles.title}>Day streak</Text>
          <Text style={styles.text}>{describeStreak(reward)}</Text>
        </View>
      </View>
      <Button
        title={canClaim ? `Claim ${offer}` : 'Claimed today'}
        variant={canClaim ? 'primary' : 'secondary'}
        disabled={!canClaim}
        busy={claiming.busy}
        onPress={() => claiming.run(reward)}
      />
    </Card>
  );
}

function Ladder({ reward }: { reward: DailyReward }) {
  const isRow = usePageWidth() >= ONE_ROW_FROM;
  const doneCount = countDoneDays(reward);
  return (
    <View style={styles.ladder}>
      {DAILY_LADDER.map((gold, index) => {
        const day = `Day ${index + 1}`;
        // `index` starts at 0, so the first day not done yet has the index `doneCount`. With day 2
        // reached and a claim open, that is index 2, labelled “Day 3”.
        const isToday = reward.canClaim === true && index === doneCount;
        // Earlier days may have counted because of a round, without a claim.
        const isClaimed = !reward.canClaim && index === doneCount - 1;
        // The order matters: the claimed day also lies below `doneCount` and would say “Done” if
        // that were checked first.
        const mark = isToday ? 'Today' : isClaimed ? 'Claimed' : index < doneCount ? 'Done' : '';
        // The server's amount replaces the ladder's for today only, since a long streak can pay
        // more. Without one, the ladder's amount is shown.
        const amount = `${formatCount((isToday && reward.nextReward) || gold)} bonus`;
        return (
          <View key={day} style={[styles.cell, { width: `${100 / (isRow ? DAYS_PER_WEEK : 2)}%` }]}>
            <View
              accessible
              aria-label={[day, amount, mark].filter(Boolean).join(', ')}
              style={[styles.day, isToday && styles.today]}
            >
              <Text style={styles.name}>{day.toUpperCase()}</Text>
              <Text style={styles.pays}>{amount}</Text>
              {mark !== '' && <Text style={[styles.mark, isToday && styles.gold]}>{mark}</Text>}
            </View>
          </View>
        );
      })}
    </View>
  );
}

/**
 * Today's thicker border is offset by less padding, 2 + 11 = 1 + 12, so its text stays in line
 * with the other days. The ladder's negative margin cancels the cells' outer padding.
 */
const styles = StyleSheet.create({
  streak: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginBottom: space.md },
  days: { fontSize: 40, fontWeight: '800', color: colors.greenVal },
  words: { flex: 1 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 2 },
  ladder: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    marginHorizontal: -4,
    marginBottom: space.sm,
  },
  cell: { paddingHorizontal: 4, paddingBottom: 8 },
  day: {
    flex: 1,
    padding: 12,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  today: { borderColor: colors.gold, borderWidth: 2, padding: 11 },
  name: { fontSize: 12, fontWeight: '700', letterSpacing: 1, color: colors.text2 },
  pays: { ...mintType.label, marginTop: 2 },
  mark: { marginTop: 2, fontSize: 13, fontWeight: '600', color: colors.greenVal },
  gold: { color: colors.goldVal },
  point: { ...mintType.body, marginTop: 6 },
});
