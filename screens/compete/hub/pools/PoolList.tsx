/*
 * Lists the pools under three tabs, one for each display state. Async passes the pools on once
 * they have loaded and otherwise shows the failure text, so the tabs and their counts appear only
 * with real data. Paying and navigating are left to the rows, which get both callbacks.
 */
import { entryFeeText } from '@/member-frame/data/pools';
import { Async, EmptyState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { PoolRow } from '@/screens/compete/hub/PoolRow';
import {
  NO_POOLS,
  NOT_READ,
  type PoolState,
  sizeTextOf,
  stateOf,
  statusTextOf,
} from '@/screens/compete/hub/pool';
import type { ViewProps } from '@/screens/compete/hub/views';
import { useMoney } from '@/utils/currency';

/**
 * The key is the state that stateOf returns, and the label is what the member reads. They differ
 * for Filling, which is shown as Open.
 */
const TABS: readonly { key: PoolState; label: string }[] = [
  { key: 'Filling', label: 'Open' },
  { key: 'Starting', label: 'Starting' },
  { key: 'Finished', label: 'Finished' },
];

export function PoolList({ hub, onPay, onNavigate }: Omit<ViewProps, 'onShow'>) {
  const { fmtWalletUSD } = useMoney();
  const [tab, setTab] = useKeptState<PoolState>('tab', 'Filling');
  return (
    <Async load={hub.pools} failure={NOT_READ}>
      {(pools) => {
        // Serves the counts as well as the rows, so the two agree. Pools that are open, upcoming,
        // active and settled give Open (2), Starting (1) and Finished (1).
        const poolsIn = (state: PoolState) => pools.filter((pool) => stateOf(pool) === state);
        const tabPools = poolsIn(tab);
        return (
          <>
            <Chips
              value={tab}
              options={TABS.map(({ key, label }) => ({
                key,
                label: `${label} (${poolsIn(key).length})`,
              }))}
              onChange={setTab}
            />
            {tabPools.map((pool) => (
              <PoolRow
                key={pool.id}
                pool={pool}
                chip={tab}
                line={`${sizeTextOf(pool)} · ${statusTextOf(pool)}`}
                caption={`${entryFeeText(pool, fmtWalletUSD)} entry`}
                hasFillText
                onPay={onPay}
                onNavigate={onNavigate}
              />
            ))}
            {tabPools.length === 0 && (
              <EmptyState
                {...(tab === 'Filling'
                  ? NO_POOLS
                  : { emoji: '🏆', title: 'No pools here right now' })}
              />
            )}
          </>
        );
      }}
    </Async>
  );
}
