/*
 * Follows one squad from its open seats to its results. The squad is loaded once and then polled
 * until its round starts, and each reply goes into a local copy that decides what the page shows.
 * When the round is active, the page gives way to the game; when it is over, a button leads to the
 * results. Leaving empties the local copy, which turns the page into `NotMember`.
 */
import { StyleSheet, Text } from 'react-native';
import { usePoolLeaving } from '@/member-frame/cards/usePoolLeaving';
import { isPoolOver, readPool } from '@/member-frame/data/pools';
import { readOwnSquad, useSquadStart } from '@/member-frame/data/squads';
import { Async, Button, Card, EmptyState, Heading, Row } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { usePolling } from '@/member-frame/kit/usePolling';
import { useMove } from '@/platform/tapRule';
import { formatMoney } from '@/screens/compete/crash/look';
import { bvAlert, dismissQuestion } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { Forward, Navigate } from '@/utils/routes';
import { InviteCode } from './InviteCode';
import { shareInvite } from './invite';
import { SaveGroup } from './SaveGroup';
import { Seats } from './Seats';
import { SquadPage } from './SquadPage';

interface SquadProps {
  /**
   * Also the id of the pool that the squad plays in: it is passed to `readPool` and to the pool
   * pages as `poolId`.
   */
  squadId: number;
  /** From the previous page. Used until the squad is loaded. */
  code: string;
  /** In US dollars. */
  fee: number;
  onNavigate: Navigate;
  onForward: Forward;
}

/**
 * Between two polls, in milliseconds.
 */
const PAUSE_MS = 4_000;

/** A squad that the member has joined, before and after its round. */
export function JoinedSquad(props: SquadProps) {
  const { squadId, code: previousCode, onNavigate: go, onForward: forward } = props;
  // Shared by the first load and the polling, so both give the same kind of value.
  const readSquad = () => readOwnSquad(squadId);
  const load = useAsync(readSquad, [squadId], { staysShown: true });
  // Supplies the fee and the name, and the state for as long as the squad itself has none. It
  // loads separately, so the seats don't wait for it.
  const pool = useAsync(() => readPool(squadId), [squadId]);
  // The loaded fee wins over the one from the previous page, even if it is 0, because `??`
  // replaces only a missing value.
  const fee = pool.data?.fee ?? props.fee;
  // Undefined means that the squad isn't loaded yet, and null that the member isn't in it. The
  // seats are drawn from this copy and not from `load.data`, so that polling and leaving show at
  // once.
  const [squad, changeSquad] = useLocalCopy(load.data);
  const isRunning = squad?.state === 'active';
  // False while the squad is loading, so the page first looks as it does before a round.
  const isOver = Boolean(squad && isPoolOver(squad));
  // The round starts as soon as the squad is full.
  usePolling(readSquad, {
    // Takes over the whole reply. Once it says that the round is active or over, `isOn` becomes
    // false and the polling ends.
    onReply: (latest) => changeSquad(() => latest),
    isOn: Boolean(squad && !isRunning && !isOver),
    pause: PAUSE_MS,
  });
  // Replaces this page, because Back would only lead to the round again.
  useEffectWhen(isRunning, () => {
    // The member may still be asked whether to cancel their booking.
    dismissQuestion();
    forward('pool-play', { poolId: squadId });
  });
  // Leads to the game directly, without waiting for a poll to report that the round is active.
  const starting = useSquadStart(squadId, () => {
    bvAlert('Started!', 'The squad pool has started. Good luck!');
    forward('pool-play', { poolId: squadId });
  });
  // A fee of 0 is passed as undefined, so that it counts as not known and not as a price. Setting
  // the squad to null shows `NotMember` without a reload and also stops the polling.
  const leaving = usePoolLeaving({
    id: squadId,
    name: pool.data?.name ?? '',
    fee: fee || undefined,
    onLeft: () => changeSquad(() => null),
  });
  useMove(squad !== undefined);
  // Has to stay below the hooks, since React needs them in the same order on each render. The
  // comparison is strict because undefined only means that the squad is still loading.
  if (squad === null) return <NotMember code={previousCode} fee={fee} onNavigate={go} />;
  // Uses `||` and not `??`, so an empty code in the reply also falls back to the previous one.
  const code = squad?.code || previousCode;
  return (
    <SquadPage fee={fee} refresh={pullToRefresh(load)}>
      {code !== '' && !isOver && <Invite code={code} />}
      <Async load={{ ...load, data: squad }}>{({ seats }) => <Seats seats={seats} />}</Async>
      {isOver ? (
        <Button
          title="See Results"
          onPress={() => go('pool-results', { poolId: squadId })}
          style={styles.play}
        />
      ) : (
        <>
          <InviteRewards />
          <Button
            title="Start Squad Pool"
            busy={starting.busy}
            onPress={() => starting.run()}
            style={styles.play}
          />
        </>
      )}
      {(squad?.state || pool.data?.state) === 'open' && (
        <TextLink
          muted
          title={`Cancel your booking and get ${fee ? formatMoney(fee) : 'your entry'} back`}
          disabled={leaving.busy}
          onPress={leaving.confirmLeaving}
        />
      )}
      <SaveGroup squadId={squadId} />
    </SquadPage>
  );
}

/**
 * Shown if the member has left the squad, or the squad never started. They have their entry back,
 * and can neither start nor save the squad.
 */
function NotMember({ code, fee, onNavigate: go }: Pick<SquadProps, 'code' | 'fee' | 'onNavigate'>) {
  // The button passes the code and the fee but no `squadId`, unlike the links that open a joined
  // squad.
  return (
    <SquadPage>
      <EmptyState
        emoji="👥"
        title="You are not in this squad"
        hint="If you left before it started, you got your entry back. You can join with its code until it starts."
        action={
          <Button title="Join a Squad" onPress={() => go('squad-pool-invite', { code, fee })} />
        }
      />
    </SquadPage>
  );
}

/**
 * Rendered only with a code that isn't empty and before the round is over, so both buttons have
 * something to pass on.
 */
function Invite({ code }: { code: string }) {
  return (
    <>
      <InviteCode code={code} />
      <Row style={styles.buttons}>
        <Button
          title="Copy Code"
          icon="copy-outline"
          variant="secondary"
          onPress={() => copyText(code, 'Copied!', 'Invite code copied to clipboard')}
          style={styles.half}
        />
        <Button
          title="Share Invite"
          icon="share-social-outline"
          onPress={() => shareInvite('Join my squad pool on Brivano!', code)}
          style={styles.half}
        />
      </Row>
    </>
  );
}

/**
 * Each text is also the React key of its line, so no two may be the same.
 */
const REWARDS = [
  '1 friend = Freeze/Skip power-up',
  '3 friends = + Life + Captain badge',
  '5 friends = + rare bundle',
  '10 friends = 20% off next entry',
];

function InviteRewards() {
  return (
    <Card>
      <Heading style={styles.heading}>Invite Rewards (pool-locked)</Heading>
      {REWARDS.map((reward) => (
        <Text key={reward} style={styles.reward}>
          {reward}
        </Text>
      ))}
    </Card>
  );
}

/**
 * Two buttons of at least 130 with a gap of 10 need a width of 270 to share a row. On less, the
 * second one wraps, and both grow to fill their rows.
 */
const styles = StyleSheet.create({
  buttons: { flexWrap: 'wrap', gap: 10, marginBottom: space.lg },
  half: { flexGrow: 1, flexBasis: 130 },
  play: { marginBottom: space.xl },
  heading: { marginBottom: 4, fontSize: 15, fontWeight: '800', color: colors.text1 },
  reward: { fontSize: 14, lineHeight: 22, color: colors.text2 },
});
