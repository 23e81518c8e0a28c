import { ownPools, type QuizPool, renewOwnPools } from '@/member-frame/data/pools';
import { Notice } from '@/member-frame/kit/Notice';
import { lostRequestIn } from '@/member-frame/kit/once';
import { usePolling } from '@/member-frame/kit/usePolling';
import { useAllUnfinished } from '@/services/unfinishedItems';
import { unfinishedWork } from '@/services/unfinishedWork';
import { useMoney } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';

/** Questions are open for only a little longer than this. */
const PAUSE_MS = 20_000;

/** When to look for the pool after a payment without a reply. The phone may still be offline. */
const LOST_PAYMENT_CHECKS = { firstPause: 5_000, pause: 5 * 60_000 };

/** Whether the member may have paid for a pool or squad that the phone doesn't know about yet. */
const isPaymentLost = (entries: Readonly<Record<string, unknown>>): boolean =>
  Object.entries(entries).some(
    ([name, entry]) =>
      lostRequestIn(entry) &&
      ['pool ', 'squad '].some((prefix) => name.startsWith(unfinishedWork.requestName(prefix))),
  );

/** Shows the pools that the member has joined, as these start even if the member isn't there. */
export function OwnPools({ go }: { go: Navigate }) {
  const pools = useAllUnfinished(ownPools);
  const mayBePaid = useStore(unfinishedWork.store, isPaymentLost);
  usePolling(renewOwnPools, { isOn: pools.length > 0, firstPause: 0, pause: PAUSE_MS });
  usePolling(renewOwnPools, { isOn: pools.length === 0 && mayBePaid, ...LOST_PAYMENT_CHECKS });
  return pools.map((pool) => <PoolNotice key={pool.id} pool={pool} go={go} />);
}

function PoolNotice({ pool, go }: { pool: QuizPool; go: Navigate }) {
  const { fmtWalletUSD } = useMoney();
  const { id, name, fee, startTime } = pool;
  const description = ['Your', fee && fmtWalletUSD(fee), 'pool', name && `“${name}”`]
    .filter(Boolean)
    .join(' ');
  return pool.state === 'active' ? (
    <Notice
      tone="orange"
      icon="alarm"
      title={`${description} has started`}
      text="Play now: the questions have started."
      onPress={() => go('pool-play', { poolId: id, entryFee: fee })}
    />
  ) : (
    <Notice
      icon="ticket"
      title={`${description} is booked`}
      text={`${startTime && `Start: ${startTime}. `}Be on time: you can’t answer missed questions later.`}
      onPress={() => go('pools')}
    />
  );
}
