import { api } from '@/api/backend';
import { numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import type { Once } from '@/member-frame/kit/once';
import { UnfinishedItems } from '@/services/unfinishedItems';
import {
  firstFilled,
  firstPresent,
  isRecord,
  maybeNumber,
  number,
  record,
  records,
  text,
  toSentId,
  type Wire,
} from '@/utils/json';
import { Refused, refusalOf, requireReply, requireSuccess } from '@/utils/reply';
import { sameContent } from '@/utils/same';
import { type RoundQuestion, toQuestions } from './rounds';
import { rowsIn, rowsOf } from './unwrap';

/** A quiz that many members play at the same time for a shared pot. Money is in US dollars. */
export interface QuizPool {
  id: number;
  name: string;
  tier: string;
  startTime: string;
  /** Undefined if the server doesn't send it. In that case, the member can't pay. */
  fee: number | undefined;
  players: number;
  /** The most players that can join. 0 means no limit. */
  cap: number;
  prize: number;
  /** "upcoming", "open" or "active". Any other state means that the pool is over. */
  state: string;
  isJoined: boolean;
  isFeatured: boolean;
  syncMode: boolean;
}

const toPool = (data: Wire): QuizPool => ({
  id: number(data.id),
  name: text(data.name),
  tier: text(data.tier_name) || 'Standard',
  startTime: text(data.start_time_display),
  fee: maybeNumber(firstPresent(data.entry_fee, data.ent)),
  players: number(data.entry_count),
  cap: number(data.max_players),
  prize: number(data.prize_pool),
  state: text(data.state),
  isJoined: data.is_registered === true,
  isFeatured: data.is_marquee === true,
  syncMode: data.sync_mode === true,
});

/** Returns whether the pool is over. */
export const isPoolOver = ({ state }: { state: string }): boolean =>
  state !== '' && !['upcoming', 'open', 'active'].includes(state);

/** The pools that the member has joined and that aren't over, as this phone last loaded them. */
export const ownPools = new UnfinishedItems<QuizPool>('pool');

function updateStoredPool(pool: QuizPool): void {
  const stored = ownPools.find(pool.id);
  if (!pool.isJoined || isPoolOver(pool)) void (stored && ownPools.drop(pool.id));
  else if (!stored || !sameContent(stored, pool)) void ownPools.store(pool.id, pool);
}

function toStoredPools(rows: readonly Wire[]): QuizPool[] {
  const pools = rows.map(toPool);
  pools.forEach(updateStoredPool);
  return pools;
}

/** Saves a pool that the member has just joined. Its details follow when the list is loaded. */
export const storeJoinedPool = (id: number): void =>
  updateStoredPool({ ...toPool({ id, state: 'open', is_registered: true }), ...ownPools.find(id) });

/** Returns all pools, or those of one entry tier. */
export async function readPools(tier = 0): Promise<QuizPool[]> {
  return toStoredPools(rowsOf(await api.getPools(tier || undefined), 'pools'));
}

/** Updates the pools that the member has joined. */
export async function renewOwnPools(): Promise<void> {
  const storedPools = ownPools.all();
  const listedPools = toStoredPools(rowsIn(await api.getPools(), 'pools'));
  const isListed = ({ id }: QuizPool) => listedPools.some((one) => one.id === id);
  for (const pool of storedPools) if (!isListed(pool)) void ownPools.drop(pool.id);
}

export const POOL_FEE_NOT_LOADED = 'We could not load what this pool costs.';

/** Returns what an entry costs, or "—" if it is unknown. */
export const entryFeeText = ({ fee }: QuizPool, format: (dollars: number) => string): string =>
  fee === undefined ? '—' : format(fee);

/**
 * Returns the lowest and the highest entry fee, such as "$1.00 – $200.00", or "—" if none is known.
 */
export function feeRange(fees: readonly (number | undefined)[] = []): string {
  const knownFees = fees.filter((fee) => fee !== undefined);
  if (knownFees.length === 0) return '—';
  return [Math.min(...knownFees), Math.max(...knownFees)]
    .map((fee) => `$${fee.toFixed(2)}`)
    .join(' – ');
}

/**
 * Returns the pool's current state, or `undefined` if it isn't listed any more. Squads are listed
 * only for their members.
 */
export async function readPool(poolId: number): Promise<QuizPool | undefined> {
  return toStoredPools(rowsIn(await api.getPools(), 'pools')).find(({ id }) => id === poolId);
}

const toPastPool = recordOf({
  /** The member's place, or 0. */
  rank: numberFrom('rank'),
  /** Begins with the year and the month: "2026-08". */
  date: textFrom('date'),
  /** In the local currency. */
  won: numberFrom('prize_won'),
});

/** A pool that the member has played. */
export type PastPool = ReturnType<typeof toPastPool>;

/** Returns the latest pools first. */
export async function readPastPools(): Promise<PastPool[]> {
  return rowsIn(await api.getPoolHistory(), 'entries').map(toPastPool);
}

/** Returns the pool with its current fee. Throws if nobody can join it any more. */
export async function readPricedPool(poolId: number): Promise<QuizPool & { fee: number }> {
  const pool = await readPool(poolId);
  if (!pool) throw new Refused('', 'This pool is no longer available.');
  const { fee } = pool;
  if (fee === undefined) throw new Error(POOL_FEE_NOT_LOADED);
  return { ...pool, fee };
}

/**
 * Pays for a place, unless the fee is now higher than the one that the member saw (`shownFee`, in
 * US dollars): early prices end. Pays for a running pool only with `mayRun`, as the entry can't be
 * refunded. A member who has joined already pays nothing.
 */
export async function joinPool(
  poolId: number,
  shownFee: number,
  mayRun = false,
): Promise<'joined' | 'already'> {
  const key = currentIdempotencyKey();
  const { fee, state, isJoined } = await readPricedPool(poolId);
  if (fee > shownFee) {
    throw new Refused('', `The entry now costs $${fee.toFixed(2)}. You have not paid anything.`);
  }
  if (state === 'active' && !isJoined && !mayRun) {
    throw new Refused('', 'This pool has started. You have not paid anything.');
  }
  const reply = await withIdempotencyKey(key, () => api.joinPool(poolId));
  // "Already" in a refusal may also mean that the pool has started.
  const mayHaveJoined = /already/i.test(refusalOf(reply) ?? '');
  if (mayHaveJoined && (await readPool(poolId).catch(() => undefined))?.isJoined) return 'already';
  requireSuccess(reply);
  storeJoinedPool(poolId);
  return 'joined';
}

/** For the `once` of an entry. It is paid for only once, no matter on which page. */
export const poolEntryOnce = ({
  id,
  name,
}: QuizPool): Once<[poolId: number], 'joined' | 'already'> => ({
  name: `pool ${id}`,
  describe: () => [`your entry to ${name || 'the pool'}`, 'paid'],
  check: async () => ((await readPool(id))?.isJoined ? 'joined' : undefined),
});

export interface Leader {
  rank: number;
  name: string;
  score: number;
}

/** The current state of a pool by the server's clock, as one player sees it. */
export type PoolMoment =
  | { phase: 'outside'; fee: number; reason: string }
  | { phase: 'countdown'; seconds: number }
  | PoolTurn
  | { phase: 'over'; total: number; players: number };

export interface PoolTurn {
  phase: 'question';
  /** The number of the current question, from 0. */
  questionIndex: number;
  total: number;
  seconds: number;
  question: RoundQuestion | undefined;
  /** The time for the question is over. */
  isReveal: boolean;
  rightId: Id | undefined;
  leaders: Leader[];
  tally: { players: number; scoring: number; out: number; perfect: number } | undefined;
  /** The member's answer that the server has saved, or 0 if it doesn't say which one it is. */
  answerId: Id | undefined;
}

const USUAL_LENGTH = 10;

export async function readPoolMoment(poolId: number): Promise<PoolMoment> {
  const reply = await api.getPoolSyncState(poolId);
  if (reply?.code === 'not_entered') {
    return { phase: 'outside', fee: number(reply.entry_fee), reason: text(reply.error) };
  }
  const data: Wire = requireSuccess(reply);
  const leaders = records(data.leaderboard).map((leader, index) => ({
    rank: number(leader.rank) || index + 1,
    name: text(leader.name),
    score: number(leader.score),
  }));
  const total = number(data.total_questions) || USUAL_LENGTH;
  if (data.state === 'completed') {
    void ownPools.drop(poolId);
    return { phase: 'over', total, players: leaders.length };
  }
  if (data.state === 'countdown') return { phase: 'countdown', seconds: number(data.countdown) };
  const { question, elimination: tally } = data;
  const answers = isRecord(question) ? firstFilled(question.answers, question.options) : undefined;
  return {
    phase: 'question',
    questionIndex: number(data.current_question_index),
    total,
    seconds: Math.max(0, Math.round(number(data.seconds_remaining))),
    question: isRecord(question) ? toQuestions([{ ...question, answers }])[0] : undefined,
    isReveal: data.is_reveal === true,
    rightId: data.is_reveal === true ? toSentId(data.correct_answer_id) : undefined,
    leaders,
    tally: isRecord(tally)
      ? {
          players: number(tally.total_players),
          scoring: number(tally.still_correct),
          out: number(tally.eliminated),
          perfect: number(tally.perfect_run),
        }
      : undefined,
    answerId: data.user_answered === true ? toSentId(data.user_answer_id) : undefined,
  };
}

/**
 * Sends an answer. If the reply is lost, the next `readPoolMoment` shows whether the server has the
 * answer.
 */
export async function answerPool(poolId: number, question: Id, answer: Id) {
  requireReply(await api.submitPoolSyncAnswer(poolId, question, answer));
}

export interface PoolEntry extends Leader {
  seconds: number;
  prize: number;
  isMe: boolean;
}

export interface PoolResult {
  name: string;
  players: number;
  prize: number;
  isHost: boolean;
  state: string;
  /** The winner comes first. */
  entries: PoolEntry[];
}

export const NO_PRIZES = 'No prizes were paid';

/**
 * Returns whether all players got their entry fees back, for example because nobody had a right
 * answer.
 */
export const isUnpaid = ({ state, entries: [first] }: PoolResult): boolean =>
  state === 'settled' && first?.prize === 0;

export async function readPoolResult(poolId: number): Promise<PoolResult> {
  const reply: Wire = requireSuccess(await api.getPoolResults(poolId));
  const pool = record(reply.pool);
  return {
    name: text(pool.name),
    players: number(pool.entry_count),
    prize: number(pool.prize_pool),
    isHost: pool.is_host === true,
    state: text(pool.state),
    entries: records(reply.entries).map((entry) => ({
      rank: number(entry.rank),
      name: text(entry.name),
      score: number(entry.score),
      seconds: number(entry.time_taken),
      prize: number(entry.prize_won),
      isMe: entry.is_me === true,
    })),
  };
}

/**
 * Returns whole dollars without cents, and other prizes with them: a prize of 50 cents isn't "$ 0".
 */
export const prizeText = (dollars: number): string => `$ ${dollars.toFixed(2).replace('.00', '')}`;
