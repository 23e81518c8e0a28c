import { api } from '../../api/backend';
import { count, flag, listOf, maybeCount, recordOf, words } from '../../api/fields';
import { DAY_MS } from '../../utils/dates';
import { number, text, type Wire } from '../../utils/json';
import { serverNow, serverTime } from '../../utils/time';
import { rowsIn } from './unwrap';

/**
 * A contest for the creators whose clips bring the most taskers. The fields keep the server's
 * names, because pages also pass contests on in their params.
 */
export type CreatorContest = ReturnType<typeof toContest>;
export type Standing = CreatorContest['leaderboard'][number];

/** Returns an amount in dollars, or a text to show as it is. Undefined without a prize. */
function prizeOf({ prize }: Wire): number | string | undefined {
  if (typeof prize === 'string')
    return number(prize) > 0 ? number(prize) : text(prize) || undefined;
  return number(prize) || undefined;
}

export const toContest = recordOf({
  id: count('id'),
  name: words('name'),
  description: words('description'),
  /** "active" while it runs. */
  state: words('state'),
  end_date: words('end_date'),
  /** Dollars. */
  prize_pool: maybeCount('prize_pool'),
  /** How many creators win. */
  top_n: maybeCount('top_n'),
  total_entries: count('total_entries'),
  briefs: listOf(
    'briefs',
    recordOf({ id: count('id'), day_number: count('day_number'), title: words('title') }),
  ),
  your_rank: maybeCount('your_rank'),
  your_taskers: count('your_taskers'),
  your_prize: maybeCount('your_prize'),
  leaderboard: listOf(
    'leaderboard',
    recordOf({
      rank: maybeCount('rank'),
      name: words('name'),
      taskers: maybeCount('taskers'),
      prize: prizeOf,
      is_me: flag('is_me'),
    }),
  ),
});

export const isRunning = ({ state }: Pick<CreatorContest, 'state'>): boolean => state === 'active';

/** Returns all contests. Pages show the first one. */
export async function readContests(): Promise<CreatorContest[]> {
  return rowsIn(await api.read('/api/studio/contests'), 'contests').map((sent) => toContest(sent));
}

/** Returns the days until the contest ends, rounded up, or NaN if the end is unknown. */
export const daysToEnd = ({ end_date }: Pick<CreatorContest, 'end_date'>, now = serverNow()) =>
  Math.ceil((serverTime(end_date) - now) / DAY_MS);
