import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  numberFrom,
  numberOr,
  recordOf,
  textFrom,
} from '@/api/fields';
import { DAY_MS } from '@/utils/dates';
import { number, text, type Wire } from '@/utils/json';
import { serverNow, serverTime } from '@/utils/time';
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
  id: numberFrom('id'),
  name: textFrom('name'),
  description: textFrom('description'),
  /** "active" while it runs. */
  state: textFrom('state'),
  end_date: textFrom('end_date'),
  /** Dollars. */
  prize_pool: numberOr('prize_pool', 500),
  /** How many creators win. */
  top_n: numberOr('top_n', 10),
  total_entries: numberFrom('total_entries'),
  briefs: listOf(
    'briefs',
    recordOf({
      id: numberFrom('id'),
      day_number: numberFrom('day_number'),
      title: textFrom('title'),
    }),
  ),
  your_rank: maybeNumberFrom('your_rank'),
  your_taskers: numberFrom('your_taskers'),
  your_prize: maybeNumberFrom('your_prize'),
  leaderboard: listOf(
    'leaderboard',
    recordOf({
      rank: maybeNumberFrom('rank'),
      name: textFrom('name'),
      taskers: maybeNumberFrom('taskers'),
      prize: prizeOf,
      is_me: flag('is_me'),
    }),
  ),
});

export const isContestRunning = ({ state }: Pick<CreatorContest, 'state'>): boolean =>
  state === 'active';

/** Returns all contests. Pages show the first one. */
export async function readContests(): Promise<CreatorContest[]> {
  return rowsIn(await api.read('/api/studio/contests'), 'contests').map(toContest);
}

/** Returns the days until the contest ends, rounded up, or NaN if the end is unknown. */
export const daysToEnd = ({ end_date }: Pick<CreatorContest, 'end_date'>, now = serverNow()) =>
  Math.ceil((serverTime(end_date) - now) / DAY_MS);
