/*
 * Builds the overview's four figures, each with a label, a value and a note, from the pool history
 * and the duel tally. The two loads are judged separately, so a failed history leaves the duel
 * figures standing. A figure without data gets a placeholder, and its note stays blank while the
 * load is still running.
 */
import type { PastPool } from '@/member-frame/data/pools';
import { placeholderFor } from '@/member-frame/kit/Loaded';
import type { HubData } from '@/screens/compete/hub/useHub';
import { colors } from '@/theme/colors';
import type { Money } from '@/utils/currency';
import { kenyanTime, serverNow } from '@/utils/time';

const YEAR_AND_MONTH = 'YYYY-MM'.length;

/** Returns the largest number of pools that the member won in a row. */
function longestStreak(pools: readonly PastPool[]): number {
  // A rank other than 1 resets the run. Ranks 1, 1, 2, 1, 1, 1 take it through 1, 2, 0, 1, 2, 3,
  // so the result is 3. An empty list gives 0.
  let [run, longest] = [0, 0];
  for (const { rank } of pools) {
    run = rank === 1 ? run + 1 : 0;
    longest = Math.max(longest, run);
  }
  return longest;
}

export function statsOf({ history, battles }: Pick<HubData, 'history' | 'battles'>, money: Money) {
  const pools = history.data;
  const { total, wins, winRate } = battles.data?.tally ?? {};
  // Cut to a prefix such as "2026-08", which matches "2026-08-14" below. The month turns at
  // midnight in Kenya by the server's clock, whatever the device says.
  const month = kenyanTime(serverNow()).slice(0, YEAR_AND_MONTH);
  const wonAmount = pools
    ?.filter(({ date }) => date.startsWith(month))
    .reduce((sum, pool) => sum + pool.won, 0);
  const topThreeCount = pools?.filter(({ rank }) => rank > 0 && rank <= 3).length;
  // Both a missing total and a total of 0 leave the rate out, so a member without duels reads just
  // "Of 0".
  const rateText = total ? ` · ${Math.round(winRate ?? 0)}% win rate` : '';
  const failureNote = (load: { loading: boolean }) => (load.loading ? '' : 'Could not load');
  return [
    {
      label: 'Pools tested',
      value: pools?.length ?? placeholderFor(history),
      note: pools ? `${topThreeCount} finished in the top three` : failureNote(history),
    },
    {
      label: 'Duels won',
      value: wins ?? placeholderFor(battles),
      note: total === undefined ? failureNote(battles) : `Of ${total}${rateText}`,
      color: colors.greenVal,
    },
    {
      label: 'Best streak',
      value: pools ? longestStreak(pools) : placeholderFor(history),
      note: 'Consecutive paid rounds won',
    },
    {
      label: 'Won this month',
      value:
        wonAmount === undefined
          ? placeholderFor(history)
          : money.fmtWalletUSD(money.fromLocal(wonAmount)),
      note: 'Into Pool Winnings',
      color: colors.goldVal,
    },
  ];
}
