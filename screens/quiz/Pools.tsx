/*
 * Lists the pools of one entry-fee tier and keeps them fresh by polling. readListing turns a reply
 * or a failure into part of a Listing, which is laid over the last one, so a failed poll adds a
 * notice and leaves the cards. Cards report back through callbacks: to play, to see results, to
 * change their own pool, or to start a countdown that takes the place of the page until play
 * opens.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { type QuizPool, readPools } from '@/member-frame/data/pools';
import { Button, Card, EmptyState, Heading, LoadingState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { useCachedScroll } from '@/member-frame/kit/useCached';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { usePolling, usePullToRefresh } from '@/member-frame/kit/usePolling';
import { useRowMoves } from '@/platform/tapRule';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { messageOf } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';
import { PoolCard } from './pool/PoolCard';
import { StartingIn } from './pool/StartingIn';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Entry fees in US dollars. 0 means all. */
const TIERS = [0, 20, 50, 100, 150, 200];
const PAUSE_MS = 10_000;
const COUNTDOWN_MS = 5000;

/**
 * Both can be set at once: pools from an earlier read with the problem of the latest.
 */
interface Listing {
  /** Undefined until the first reply for this tier. */
  pools?: QuizPool[];
  problem?: string;
}

/** Quizzes that members book in advance and play at the same time. */
export default function PoolsScreen({ onNavigate: go, onBack }: Props) {
  useCachedScroll();
  const [tier, setTier] = useKeptState('tier', 0);
  const [{ pools, problem }, setListing] = useState<Listing>({});
  // Keeps the pool itself, so a new list during the countdown can't change which one opens.
  const [countdown, setCountdown] = useState<{ pool: QuizPool; at: number }>();
  const { fmtWalletUSD } = useMoney();
  const refresh = usePolling(() => readListing(tier), {
    subject: tier,
    firstPause: 0,
    pause: PAUSE_MS,
    // The order counts: the problem is cleared first, then the reply is laid on top. A failed
    // reply has no pools key, so the old pools survive it.
    onReply: (latest) => setListing((previous) => ({ ...previous, problem: undefined, ...latest })),
  });
  const pull = usePullToRefresh(refresh);
  // Joins id and state, so pool 4 going from open to active changes its entry even if its place
  // stays the same.
  useRowMoves(pools?.map(({ id, state }) => `${id} ${state}`));
  // A forced start plays in sync mode whatever the pool itself says.
  const playPool = ({ id, name, syncMode }: QuizPool, isForced = false) =>
    go('pool-play', { poolId: id, poolName: name, syncMode: isForced || syncMode });

  // Stands below the page's hooks, which have to run on each render.
  if (countdown) {
    return <PoolCountdown at={countdown.at} onEnd={() => playPool(countdown.pool, true)} />;
  }
  return (
    <MintPage
      title="🏆 Quiz Pools"
      subtitle="Compete in hourly pools. Top 3 earn rewards!"
      onBack={onBack}
      refresh={pull}
    >
      <Chips
        value={String(tier)}
        options={TIERS.map((fee) => ({
          key: String(fee),
          label: fee === 0 ? 'All' : fmtWalletUSD(fee),
        }))}
        onChange={(key) => {
          setTier(Number(key));
          // Drops the old tier's pools, so the loading state shows instead of pools with another
          // fee.
          setListing({});
        }}
      />
      {problem && (
        <Notice tone="red" text={problem}>
          <Button title="Retry" variant="secondary" onPress={() => void refresh()} />
        </Notice>
      )}
      <Rules />
      {!pools && !problem && <LoadingState />}
      {pools?.map((pool) => (
        <PoolCard
          key={pool.id}
          pool={pool}
          onPlay={() => playPool(pool)}
          onResults={() => go('pool-results', { poolId: pool.id })}
          onStarting={() => setCountdown({ pool, at: serverNow() + COUNTDOWN_MS })}
          onChange={(change) => {
            // Applies the card's change at once, before the refresh brings a new list. If the pool
            // has left the list meanwhile, map finds nothing to change and doesn't bring it back.
            const withChange = (one: QuizPool) =>
              one.id === pool.id ? { ...one, ...change } : one;
            setListing((previous) => ({ ...previous, pools: previous.pools?.map(withChange) }));
            void refresh();
          }}
          onNavigate={go}
        />
      ))}
      <Button
        title="Create Squad Pool"
        variant="secondary"
        onPress={() => go('squad-pool-invite')}
      />
      {pools?.length === 0 && !pull.refreshing && !problem && (
        <EmptyState emoji="🔮" title="No pools scheduled yet. Check back soon!" />
      )}
    </MintPage>
  );
}

/** Returns the pools or the problem. After a failure, the page keeps the pools it has. */
const readListing = (tier: number): Promise<Listing> =>
  readPools(tier).then(
    (pools) => ({ pools }),
    (error: unknown) => ({ problem: messageOf(error) || 'Could not load pools' }),
  );

/**
 * A component of its own, so useCountdown runs only while there is a countdown. The page couldn't
 * call the hook behind a condition.
 */
function PoolCountdown({ at, onEnd }: { at: number; onEnd: () => void }) {
  return <StartingIn seconds={useCountdown(at, onEnd)} />;
}

/**
 * Each text is also the key of its row, so no two may be equal.
 */
const RULES = [
  '🏆 Top 3 win: 50% / 30% / 20%',
  '⏰ Early bird: 20% off if 2h+ early',
  '❌ No-show = forfeit (no refund)',
];

function Rules() {
  return (
    <Card>
      <Heading style={styles.title}>How It Works</Heading>
      {RULES.map((rule) => (
        <Text key={rule} style={styles.rule}>
          {rule}
        </Text>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: 4, fontSize: 15, fontWeight: '800', color: colors.text1 },
  rule: { fontSize: 14, lineHeight: 22, color: colors.text2 },
});
