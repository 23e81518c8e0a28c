/*
 * Loads leaderboards and brings their rows into common shapes for display. The general board can
 * arrive as a bare array or inside an object, which `readBoard` sorts out for its two callers. The
 * weekly league has its own request and falls back to the general board when that request fails.
 * Category leaders have a separate row shape without a rank.
 */
import { api } from '@/api/backend';
import { numberFrom, recordOf, textFrom } from '@/api/fields';
import { ReadFailed } from '@/utils/failure';
import {
  firstFilled,
  firstPresent,
  isRecord,
  number,
  record,
  records,
  text,
  type Wire,
} from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { serverNow } from '@/utils/time';
import { rowsIn } from './unwrap';

/** A player's row on a leaderboard. */
export interface BoardEntry {
  /** 0 if the player has no profile to open. */
  userId: number;
  name: string;
  rank: number;
  score: number;
  plays: number;
}

/**
 * A rank that reads as 0 is replaced by the position in the list, so the third row gets 3. This
 * relies on the rows being in ranking order.
 */
const toEntry = (data: Wire, index: number): BoardEntry => ({
  userId: number(data.user_id),
  name: text(data.name),
  rank: number(data.rank) || index + 1,
  score: number(data.score),
  plays: number(data.plays),
});

async function readBoard(): Promise<{ reply: Wire; plainRows: Wire[] | undefined }> {
  const data: unknown = await api.getLeaderboard();
  if (Array.isArray(data)) return { reply: {}, plainRows: records(data) };
  return { reply: requireReply(data as Wire | null), plainRows: undefined };
}

export async function readLeague(): Promise<BoardEntry[]> {
  const { reply, plainRows } = await readBoard();
  // An empty bare array stays an empty board, because `??` moves on to `players` only when
  // `plainRows` is undefined.
  return (plainRows ?? records(reply.players)).map(toEntry);
}

/** Returns the leaderboard for right answers in paid rounds of the last seven days. */
export async function readWeeklyBoard(): Promise<BoardEntry[]> {
  return rowsIn(await api.read('/api/leaderboard', { type: 'weekly' })).map(toEntry);
}

/** What the server doesn't send is `undefined`. */
interface LeagueWeek {
  leaders?: BoardEntry[];
  figures?: Wire;
}

const TOP_COUNT = 10;

/** Returns the weekly league, or the general leaderboard if the league can't be loaded. */
export async function readLeagueWeek(): Promise<LeagueWeek> {
  let data: Wire | null;
  try {
    // Only the request is inside the `try`. A reply that `requireReply` rejects is passed on as an
    // error and doesn't lead to the general board.
    data = await api.getWeeklyLeague();
  } catch {
    return weekFromBoard();
  }
  const { leaderboard, meta, season } = requireReply(data);
  // An empty `leaderboard` array is truthy, so it passes as a league without players.
  if (!leaderboard && !meta && !season)
    throw new ReadFailed('This could not be loaded. Pull down to try again.');
  // A missing list gives undefined leaders, not an empty array. Where `meta` and `season` share a
  // key, the value from `season` wins.
  return {
    leaders: Array.isArray(leaderboard)
      ? records(leaderboard).slice(0, TOP_COUNT).map(toEntry)
      : undefined,
    figures:
      isRecord(meta) || isRecord(season) ? { ...record(meta), ...record(season) } : undefined,
  };
}

async function weekFromBoard(): Promise<LeagueWeek> {
  const { reply, plainRows } = await readBoard();
  const rows = plainRows ?? records(firstPresent(reply.players, reply.leaderboard));
  // `participants` counts the rows before the cut to ten. `getDay` is 0 on Sunday, so `days_left`
  // runs from 7 on Sunday to 1 on Saturday. The score is set after the spread to replace the one
  // from `toEntry`, which reads only `score`.
  return {
    leaders: rows.slice(0, TOP_COUNT).map((row, index) => ({
      ...toEntry(row, index),
      score: number(firstFilled(row.score, row.total_score, row.coins)),
    })),
    figures: {
      season_name: 'Weekly Challenge',
      league_name: 'Weekly',
      participants: rows.length,
      days_left: 7 - new Date(serverNow()).getDay(),
      your_rank: reply.your_rank,
      your_score: reply.your_score,
    },
  };
}

const toLeader = recordOf({
  initial: textFrom('initial', '?'),
  name: textFrom('name', '—'),
  diamonds: numberFrom('diamonds'),
  plays: numberFrom('plays'),
  perfect: numberFrom('perfect'),
});

export type CategoryLeader = ReturnType<typeof toLeader>;

export async function readCategoryLeaders(category: string): Promise<CategoryLeader[]> {
  const params = { category_name: category, limit: 20 };
  const { leaders }: Wire = requireReply(await api.read('/api/leaderboard/category', params));
  // Keeps the order of the reply, the only sign of rank here.
  return records(leaders).map(toLeader);
}
