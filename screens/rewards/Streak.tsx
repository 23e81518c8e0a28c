/*
 * Shows the current streak day, claims today's reward and spends streak freezes. The reward and
 * the freeze count are loaded together, then held in a local copy that a claim can change at once,
 * before the server is read again. The ring, milestones and calendar all take their day from that
 * copy. `FreezeButton` runs its own action and keeps its own count between loads.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import {
  claimDailyReward,
  type DailyReward,
  readDailyReward,
  rewardOnce,
} from '@/member-frame/data/dailyReward';
import { Async, Button, Card, Row, Section } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { bvAlert } from '@/services/alert';
import { refreshDiamonds } from '@/services/balance';
import { mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { STREAK_CYCLE } from '@/utils/dailyLadder';
import { number, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { type Reply, requireReply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Calendar } from './daily/Calendar';
import { Milestones } from './daily/Milestones';
import { Ring } from './daily/Ring';

/**
 * Each line is also its React key, so no two may be the same.
 */
const RULES = [
  'Play daily to keep your streak alive',
  'Earn multiplied coin rewards — up to 2x at day 30',
  'Hit milestones for power-ups and Gold',
  '30-day cycle — then it resets for bigger rewards',
  'Use a Streak Freeze to protect against a missed day',
];

/** Returns how many freezes the member has, or `fallback` if the server doesn't say. */
const readFreezes = async (fallback: number): Promise<number> =>
  number(requireReply<Reply>(await api.read('/api/streak/freeze-count')).freeze_count, fallback);

async function readStreak() {
  // The reads run side by side but fail differently: a failed freeze count becomes 0, so the
  // streak still shows, while a failed reward read rejects the whole load.
  const [reward, freezes] = await Promise.all([readDailyReward(), readFreezes(0).catch(() => 0)]);
  return { reward, freezes };
}

/** The member's streak, today's reward and the next ones. */
export default function StreakScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const load = useAsync(readStreak, [], { staysShown: true });
  // `change` edits this copy and not the loaded value, so a claim can show on the page without
  // waiting for the next read.
  const [data, change] = useLocalCopy(load.data);
  const claiming = useAction(claimDailyReward, {
    alert: 'Not claimed',
    failure: 'That reward could not be claimed.',
    once: rewardOnce,
    onDone: ({ day }) => {
      // Marks the day as claimed straight away, which disables the button and moves the day on. A
      // `day` of 0 means counting on from the shown one, so 4 becomes 5. With nothing loaded,
      // `previous` is returned as it is.
      change(
        (previous) =>
          previous && {
            ...previous,
            reward: {
              ...previous.reward,
              canClaim: false,
              currentDay: day || previous.reward.currentDay + 1,
            },
          },
      );
      // Follows the local change, so that the server's figures can replace the assumed ones.
      load.reload();
      void refreshDiamonds();
    },
  });
  // The local copy overrides `data` in the load; passing `load` alone would hide the change made
  // by a claim. `key={freezes}` remounts the freeze button when the loaded count differs, because
  // its state reads `count` only on mounting.
  return (
    <MintPage backLabel="‹ Back" onBack={onBack}>
      <Async load={{ ...load, data }}>
        {({ reward, freezes }) => {
          const day = reward.currentDay;
          return (
            <>
              <Headline symbol="🔥" title="Daily Streak" text={describeDay(day)} />
              <Ring day={day} />
              <Row style={styles.buttons}>
                <Button
                  title={claimTitleOf(reward, claiming.busy)}
                  disabled={!reward.canClaim}
                  busy={claiming.busy}
                  onPress={() => claiming.run(reward)}
                  style={styles.claim}
                />
                <FreezeButton key={freezes} count={freezes} />
              </Row>
              <Milestones day={day} />
              <Calendar day={day} canClaim={reward.canClaim === true} />
              <Section title="How Streaks Work" cards>
                <Card>
                  {RULES.map((line) => (
                    <Text key={line} style={styles.line}>{`• ${line}`}</Text>
                  ))}
                </Card>
              </Section>
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

function describeDay(day: number): string {
  if (day === 0) return 'Start today';
  return `${pluralize(day, 'day')} strong`;
}

/**
 * Busy is tested first, so a running claim never reads as claimed. Without a `nextReward` the
 * amount is estimated: day 4 gives 5 + 3 × 4 = 17, and a day that is a multiple of `STREAK_CYCLE`
 * starts again at 5.
 */
function claimTitleOf({ canClaim, nextReward, currentDay }: DailyReward, busy: boolean): string {
  if (busy) return 'Claiming...';
  if (!canClaim) return '✅ Claimed Today';
  return `Claim Today +${nextReward || 5 + 3 * (currentDay % STREAK_CYCLE)} 🌟`;
}

/** Uses one of the freezes that the member has. */
const spendFreeze = async (_countBefore: number): Promise<Reply> =>
  requireSuccess(await api.call('/api/streak/freeze'));

/** Protects the streak from one missed day. */
function FreezeButton({ count }: { count: number }) {
  // Starts from the prop and then follows the replies, so the label drops after a freeze without
  // reloading the streak.
  const [left, setLeft] = useState(count);
  const freezing = useAction(spendFreeze, {
    alert: 'Error',
    failure: 'Could not freeze',
    once: {
      name: 'streak freeze',
      describe: () => ['your streak freeze', 'used'],
      // Tells whether a freeze was really used by comparing counts: 3 before and 2 now means yes,
      // 3 and 3 means no. If the server gives no count, `readFreezes` returns `countBefore`, so
      // silence isn't taken for success.
      check: async (countBefore) => {
        const latestCount = await readFreezes(countBefore);
        return latestCount < countBefore ? { freeze_count: latestCount } : undefined;
      },
    },
    // The reply may be the object built by `check`, which has a count but no message, hence the
    // standard text.
    onDone: (reply) => {
      setLeft(number(reply.freeze_count));
      bvAlert('Frozen!', text(reply.message) || 'Streak protected for today.');
    },
  });
  const freezeStreak = () => {
    // Passes the count as it stands before the call, which `check` needs for its comparison. At 0
    // the server isn't asked; the member learns where freezes come from.
    if (left > 0) void freezing.run(left);
    else bvAlert('No Freezes', 'Earn streak freezes from milestones or the shop.');
  };
  return (
    <Button
      title={`❄️ ${left}`}
      variant="secondary"
      accessibilityLabel={`Use a streak freeze, ${left} left`}
      busy={freezing.busy}
      onPress={freezeStreak}
    />
  );
}

const styles = StyleSheet.create({
  buttons: { alignItems: 'stretch', gap: 10, marginBottom: space.xl },
  claim: { flex: 1 },
  line: { ...mintType.body, marginVertical: 4 },
});
