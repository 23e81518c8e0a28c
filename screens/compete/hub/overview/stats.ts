import type { PastPool } from '../../../../member-frame/data/pools';
import { placeholderFor } from '../../../../member-frame/kit/Loaded';
import { colors } from '../../../../theme/colors';
import type { Money } from '../../../../utils/currency';
import { kenyanTime, serverNow } from '../../../../utils/time';
import type { HubData } from '../useHub';

const YEAR_AND_MONTH = 'YYYY-MM'.length;

/** Returns the largest number of pools that the member won in a row. */
function longestStreak(pools: readonly PastPool[]): number {
  let [run, longest] = [0, 0];
  for (const { rank } of pools) {
    run = rank === 1 ? run + 1 : 0;
    longest = Math.max(longest, run);
  }
  return longest;
}

export function statsOf({ past, battles }: Pick<HubData, 'past' | 'battles'>, money: Money) {
  const pools = past.data;
  const { total, wins, winRate } = battles.data?.tally ?? {};
  const month = kenyanTime(serverNow()).slice(0, YEAR_AND_MONTH);
  const won = pools
    ?.filter(({ date }) => date.startsWith(month))
    .reduce((sum, pool) => sum + pool.won, 0);
  const topThree = pools?.filter(({ rank }) => rank > 0 && rank <= 3).length;
  const rate = total ? ` · ${Math.round(winRate ?? 0)}% win rate` : '';
  const unread = (load: { loading: boolean }) => (load.loading ? '' : 'Could not load');
  return [
    {
      label: 'Pools tested',
      value: pools?.length ?? placeholderFor(past),
      note: pools ? `${topThree} finished in the top three` : unread(past),
    },
    {
      label: 'Duels won',
      value: wins ?? placeholderFor(battles),
      note: total === undefined ? unread(battles) : `Of ${total}${rate}`,
      color: colors.greenVal,
    },
    {
      label: 'Best streak',
      value: pools ? longestStreak(pools) : placeholderFor(past),
      note: 'Consecutive paid rounds won',
    },
    {
      label: 'Won this month',
      value: won === undefined ? placeholderFor(past) : money.fmtWalletUSD(money.fromLocal(won)),
      note: 'Into Pool Winnings',
      color: colors.goldVal,
    },
  ];
}
