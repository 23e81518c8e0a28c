/*
 * Shows the member's streak figures, a card for today's reward and the daily tasks, all drawn from
 * one reward read through `useAsync`. Claiming hands the displayed reward to `useAction`, whose
 * busy state goes back into the claim button. A finished claim raises an alert, then reads the
 * reward again and refreshes the diamond balance. The screen keeps no claimed flag of its own: the
 * switch from one card to the other comes from the newly read data.
 */
import { StyleSheet, Text, View } from 'react-native';
import {
  claimDailyReward,
  type DailyReward,
  type DailyTask,
  readDailyReward,
  rewardOnce,
} from '@/member-frame/data/dailyReward';
import { Async, Button, Card, Heading, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { refreshDiamonds } from '@/services/balance';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';

/**
 * Shown when `nextReward` is 0 or absent, so the claim card still names an amount: 0 reads "100
 * coins", 150 reads "150 coins". It changes only the text and takes no part in the claim.
 */
const USUAL_REWARD = 100;

/** The daily reward, which grows with the streak, and the daily tasks. */
export default function RewardsScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // One load feeds the page body, pull to refresh and the refresh after a claim, so all three work
  // on the same reward.
  const load = useAsync(readDailyReward, [], { staysShown: true });
  const claiming = useAction(claimDailyReward, {
    alert: 'Error',
    failure: 'Cannot claim',
    once: rewardOnce,
    // Day 3 with 40 coins reads "Day 3 reward: 40 Gold". With 0 coins the alert has its title
    // alone, rather than telling the member that they got nothing.
    onDone: ({ day, coins }) => {
      // After a lost reply, the amount may be unknown.
      bvAlert('Claimed!', coins > 0 ? `Day ${day} reward: ${coins} Gold` : undefined);
      // `canClaim` comes only from the loaded reward, so without this read the claim card would
      // stay up after a successful claim.
      load.refresh();
      void refreshDiamonds();
    },
  });
  // `canClaim` alone picks the card, and a missing value counts as claimed. A multiplier of 0 is
  // shown as "1x". An empty task list leaves the task card out, which matters because `Tasks`
  // would count 0 of 0 as complete.
  return (
    <MintPage
      title="Daily Rewards"
      subtitle="Claim your daily bonus and build your streak!"
      backLabel="‹ Back"
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <Async load={load}>
        {(reward) => (
          <>
            <Figure value={reward.streak} label="DAY STREAK" />
            <Figure value={`${reward.multiplier || 1}x`} label="MULTIPLIER" />
            <Figure value={reward.totalClaims} label="TOTAL CLAIMS" />
            <Figure value={reward.coinsEarned} label="COINS EARNED" />
            {reward.canClaim ? (
              <ClaimCard
                reward={reward}
                busy={claiming.busy}
                onClaim={() => claiming.run(reward)}
              />
            ) : (
              <ClaimedCard reward={reward} />
            )}
            {reward.tasks.length > 0 && <Tasks tasks={reward.tasks} />}
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * The inner view is one accessible element, so a screen reader says "DAY STREAK: 5" in one go
 * instead of stopping at the label and the number separately.
 */
function Figure({ value, label }: { value: string | number; label: string }) {
  return (
    <Card style={styles.figure}>
      <View accessible aria-label={`${label}: ${value}`} style={styles.line}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.value}>{value}</Text>
      </View>
    </Card>
  );
}

interface ClaimCardProps {
  reward: DailyReward;
  busy: boolean;
  /**
   * Takes no argument: the screen binds the displayed reward in its own closure, so the card can't
   * claim a different one.
   */
  onClaim: () => void;
}

/**
 * A `nextDay` of 0 is titled "Day 1 Reward". The one `busy` flag sets both the button's wording
 * and its busy state, so the two can't disagree.
 */
function ClaimCard({ reward, busy, onClaim }: ClaimCardProps) {
  return (
    <Card tone="warn" style={styles.claim}>
      <Text aria-hidden style={styles.sign}>
        🎁
      </Text>
      <Heading style={styles.title}>{`Day ${reward.nextDay || 1} Reward`}</Heading>
      <Text style={styles.coins}>{`${reward.nextReward || USUAL_REWARD} coins`}</Text>
      <Button
        title={busy ? 'Claiming...' : '✅ Claim Reward'}
        busy={busy}
        onPress={onClaim}
        style={styles.wide}
      />
    </Card>
  );
}

/**
 * Takes `streak` as the day just completed: 4 gives "Day 4 complete" and points to Day 5. Unlike
 * the claim card, it drops the amount when `nextReward` is 0 instead of falling back to the usual
 * one.
 */
function ClaimedCard({ reward: { streak, nextReward } }: { reward: DailyReward }) {
  return (
    <Card tone="good" style={styles.claim}>
      <Text aria-hidden style={styles.sign}>
        ✅
      </Text>
      <Heading style={styles.title}>Claimed Today!</Heading>
      <Text style={styles.text}>
        {`Day ${streak} complete. Come back tomorrow for Day ${streak + 1}!`}
      </Text>
      {nextReward > 0 && (
        <Text style={styles.text}>
          {'Next reward: '}
          <Text style={styles.strong}>{`${nextReward} coins`}</Text>
        </Text>
      )}
    </Card>
  );
}

function Tasks({ tasks }: { tasks: readonly DailyTask[] }) {
  // Derived on each render, so the badge and the closing line agree: two done out of three gives
  // "2/3" and the bonus offer, three out of three gives the trophy line.
  const doneCount = tasks.filter(({ isDone }) => isDone).length;
  return (
    <Card>
      <Row style={styles.head}>
        <Heading style={styles.title}>Daily Tasks</Heading>
        <Text style={styles.badge}>{`${doneCount}/${tasks.length}`}</Text>
      </Row>
      {tasks.map((task, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: tasks have no ids, and keep their order
        <Task key={index} task={task} />
      ))}
      <Text style={styles.text}>
        {doneCount === tasks.length ? (
          '🏆 All tasks complete! Bonus awarded.'
        ) : (
          <>
            {'Complete all tasks for '}
            <Text style={styles.strong}>50 bonus coins</Text>!
          </>
        )}
      </Text>
    </Card>
  );
}

/**
 * The leading symbol is hidden from screen readers because the words at the end of the row already
 * give the state. A reward of 0 shows no amount.
 */
function Task({ task: { name, reward, isDone } }: { task: DailyTask }) {
  return (
    <Row style={[styles.task, isDone && styles.doneTask]}>
      <Text aria-hidden>{isDone ? '✅' : '○'}</Text>
      <View style={styles.words}>
        <Text style={[styles.name, isDone && styles.doneName]}>{name}</Text>
        {reward > 0 && <Text style={styles.small}>{`${reward} coins`}</Text>}
      </View>
      <Text style={[styles.state, isDone && styles.done]}>{isDone ? '✓ Done' : 'Pending'}</Text>
    </Row>
  );
}

/**
 * The `done` variants hold only what differs. They come second in the style arrays, where later
 * entries win, so colours are replaced while sizes and weights stay.
 */
const styles = StyleSheet.create({
  figure: { marginBottom: 6, paddingVertical: 4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  value: { fontSize: 18, fontWeight: '800', color: colors.greenVal },
  label: { flexShrink: 1, fontSize: 12, fontWeight: '600', color: colors.text2 },
  claim: { alignItems: 'center', gap: 6, padding: space.md },
  sign: { fontSize: 40 },
  title: { ...mintType.h2, flexShrink: 1 },
  coins: { fontSize: 24, fontWeight: '800', color: colors.goldVal },
  wide: { alignSelf: 'stretch', marginTop: space.sm },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.text2 },
  strong: { fontWeight: '800', color: colors.text1 },
  head: { justifyContent: 'space-between', gap: 10, marginBottom: space.sm },
  badge: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  task: {
    gap: 10,
    marginBottom: space.sm,
    padding: 10,
    borderRadius: radius.sm,
    backgroundColor: colors.bg2,
  },
  doneTask: { backgroundColor: colors.greenBg },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 15, fontWeight: '600', color: colors.text1 },
  doneName: { textDecorationLine: 'line-through', color: colors.text3 },
  small: { marginTop: 2, fontSize: 13, color: colors.goldVal },
  state: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  done: { color: colors.greenVal },
});
