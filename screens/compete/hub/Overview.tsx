/*
 * Puts together the landing view of the hub: figures, the choice of modes, a few pools that are
 * still filling, and the latest duels. The sections read the same hub data but treat gaps
 * differently: the pools section reports loading and failure, while the results section vanishes
 * when it has nothing to show.
 */
import { entryFeeText } from '@/member-frame/data/pools';
import { Async, EmptyState, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { StatsGrid } from '@/member-frame/kit/mint/hub';
import { useMoney } from '@/utils/currency';
import { Modes } from './overview/Modes';
import { statsOf } from './overview/stats';
import { PoolRow } from './PoolRow';
import { HistoryTable, toResult } from './pieces';
import { isFilling, joinedTextOf, NO_POOLS, NOT_READ, sizeTextOf } from './pool';
import type { ViewProps } from './views';

const SHOWN_POOLS = 3;
/**
 * The section title says "five" in words, so the two must change together.
 */
const SHOWN_RESULTS = 5;

export default function OverviewView(props: ViewProps) {
  const { hub, onShow } = props;
  const money = useMoney();
  return (
    <>
      <StatsGrid stats={statsOf(hub, money)} />
      <Modes {...props} />
      <Section
        cards
        title="Filling right now"
        action={<TextLink title="All pools →" onPress={() => onShow('Pools')} />}
      >
        <FillingPools {...props} />
      </Section>
      <LastResults {...props} />
    </>
  );
}

function FillingPools({ hub, onPay, onNavigate }: ViewProps) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Async load={hub.pools} failure={NOT_READ}>
      {(pools) => {
        // Filters before cutting to three. The other way round, three full pools at the top of the
        // list would hide a fourth that is still open.
        const fillingPools = pools.filter(isFilling).slice(0, SHOWN_POOLS);
        if (fillingPools.length === 0) return <EmptyState {...NO_POOLS} />;
        return fillingPools.map((pool) => (
          <PoolRow
            key={pool.id}
            pool={pool}
            chip={sizeTextOf(pool)}
            line={`${entryFeeText(pool, fmtWalletUSD)} entry · ${sizeTextOf(pool)} · ${joinedTextOf(pool)}`}
            caption="prize pool"
            onPay={onPay}
            onNavigate={onNavigate}
          />
        ));
      }}
    </Async>
  );
}

function LastResults({ hub }: ViewProps) {
  const money = useMoney();
  // Takes the first five as they come, so it relies on the list being ordered newest first. Data
  // that is missing counts as an empty list.
  const lastBattles = hub.battles.data?.completed.slice(0, SHOWN_RESULTS) ?? [];
  if (lastBattles.length === 0) return null;
  const results = lastBattles.map((battle) => {
    // Title and score are taken out of the row and merged into one text: "Ana" and "7–5" would
    // become "Duel vs Ana · 7–5". The remaining fields pass through unchanged.
    const { title, score, ...result } = toResult(battle, money);
    return { ...result, title: `Duel vs ${title} · ${score}` };
  });
  return (
    <Section cards title="Last five results">
      <HistoryTable results={results} />
    </Section>
  );
}
