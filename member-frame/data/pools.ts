import { api } from '../../api/backend';
import { count, recordOf, words } from '../../api/fields';
import type { Id } from '../../api/methods/row';
import { sendKey, underKey } from '../../api/request';
import { Holding } from '../../services/holding';
import {
  filled,
  idSent,
  isRecord,
  maybeNumber,
  number,
  present,
  record,
  records,
  text,
  type Wire,
} from '../../utils/json';
import { answered, Refused, refusalOf, succeeded } from '../../utils/reply';
import { sameContent } from '../../utils/same';
import type { Once } from '../kit/once';
import { type RoundQuestion, toQuestions } from './rounds';
import { rowsIn, rowsOf } from './unwrap';

/** A quiz that many play at the same time for a common pot. Money is in US dollars. */
export interface QuizPool {
  id: number;
  name: string;
  tier: string;
  startTime: string;
  /** None where the server doesn't name it: then nothing may be paid. */
  fee: number | undefined;
  players: number;
  /** So many have a place in it; 0 is no limit. */
  cap: number;
  prize: number;
  /** "upcoming", "open" or "active"; any other is over. */
  state: string;
  isJoined: boolean;
  isFeatured: boolean;
  syncMode: boolean;
}

const toPool = (sent: Wire): QuizPool => ({
  id: number(sent.id),
  name: text(sent.name),
  tier: text(sent.tier_name) || 'Standard',
  startTime: text(sent.start_time_display),
  fee: maybeNumber(present(sent.entry_fee, sent.ent)),
  players: number(sent.entry_count),
  cap: number(sent.max_players),
  prize: number(sent.prize_pool),
  state: text(sent.state),
  isJoined: sent.is_registered === true,
  isFeatured: sent.is_marquee === true,
  syncMode: sent.sync_mode === true,
});

/** Whether there is a result. */
export const isPlayed = ({ state }: { state: string }): boolean =>
  state !== '' && !['upcoming', 'open', 'active'].includes(state);

/** Those that the member has a place in and that aren't over, as this phone has seen them last. */
export const ownPools = new Holding<QuizPool>('pool');

function note(pool: QuizPool): void {
  const held = ownPools.find(pool.id);
  if (!pool.isJoined || isPlayed(pool)) void (held && ownPools.drop(pool.id));
  else if (!held || !sameContent(held, pool)) void ownPools.hold(pool.id, pool);
}

function noted(rows: readonly Wire[]): QuizPool[] {
  const pools = rows.map(toPool);
  pools.forEach(note);
  return pools;
}

/** A place that was just paid: the list tells the rest. */
export const noteEntry = (id: number): void =>
  note({ ...toPool({ id, state: 'open', is_registered: true }), ...ownPools.find(id) });

/** All pools, or those of one entry tier. */
export async function readPools(tier = 0): Promise<QuizPool[]> {
  return noted(rowsOf(await api.getPools(tier || undefined), 'pools'));
}

/** Looks how the member's own stand by now. */
export async function renewOwnPools(): Promise<void> {
  const before = ownPools.all();
  const listed = noted(rowsIn(await api.getPools(), 'pools'));
  const isListed = ({ id }: QuizPool) => listed.some((one) => one.id === id);
  for (const pool of before) if (!isListed(pool)) void ownPools.drop(pool.id);
}

export const NO_POOL_FEE = 'We could not load what this pool costs.';

/** What an entry costs, or "—". */
export const entryOf = ({ fee }: QuizPool, shown: (dollars: number) => string): string =>
  fee === undefined ? '—' : shown(fee);

/** What entries cost, in US dollars: "$1.00 – $200.00", and "—" while that isn't known. */
export function feeRange(fees: readonly (number | undefined)[] = []): string {
  const known = fees.filter((fee) => fee !== undefined);
  if (known.length === 0) return '—';
  return [Math.min(...known), Math.max(...known)].map((fee) => `$${fee.toFixed(2)}`).join(' – ');
}

/** As it stands now, or none when it is gone: a squad is listed for members with a place in it. */
export async function readPool(poolId: number): Promise<QuizPool | undefined> {
  return noted(rowsIn(await api.getPools(), 'pools')).find(({ id }) => id === poolId);
}

const toPast = recordOf({
  /** The member's place; 0 without one. */
  rank: count('rank'),
  /** Begins with the year and the month: "2026-08". */
  date: words('date'),
  /** In the local currency. */
  won: count('prize_won'),
});

/** One that the member has played. */
export type PastPool = ReturnType<typeof toPast>;

/** The last one first. */
export async function readPastPools(): Promise<PastPool[]> {
  return rowsIn(await api.getPoolHistory(), 'entries').map((entry) => toPast(entry));
}

/**
 * Books a place, unless it costs more by now than the member has seen, in US dollars: an early price
 * ends. A member who holds a place already is told so and pays nothing.
 */
export async function joinPool(poolId: number, seen: number): Promise<'joined' | 'already'> {
  const key = sendKey();
  const fee = (await readPool(poolId))?.fee;
  if (fee === undefined) throw new Error(NO_POOL_FEE);
  if (fee > seen) {
    throw new Refused('', `The entry now costs $${fee.toFixed(2)}. You have not paid anything.`);
  }
  const reply = await underKey(key, () => api.joinPool(poolId));
  // The pool itself may have started already.
  const isSaid = /already/i.test(refusalOf(reply) ?? '');
  if (isSaid && (await readPool(poolId).catch(() => undefined))?.isJoined) return 'already';
  succeeded(reply);
  noteEntry(poolId);
  return 'joined';
}

/** A place is booked once, on whatever page. */
export const poolEntry = ({
  id,
  name,
}: QuizPool): Once<[poolId: number], 'joined' | 'already'> => ({
  name: `pool ${id}`,
  told: () => [`your entry to ${name || 'the pool'}`, 'paid'],
  ask: async () => ((await readPool(id))?.isJoined ? 'joined' : undefined),
});

export interface Leader {
  rank: number;
  name: string;
  score: number;
}

/** Where a pool stands by the server's clock, for one of its players. */
export type PoolMoment =
  | { phase: 'outside'; fee: number; why: string }
  | { phase: 'countdown'; seconds: number }
  | PoolTurn
  | { phase: 'over'; total: number; players: number };

export interface PoolTurn {
  phase: 'question';
  /** Of the question that is up, from 0. */
  place: number;
  total: number;
  seconds: number;
  question: RoundQuestion | undefined;
  /** Its time is over. */
  isReveal: boolean;
  right: Id | undefined;
  leaders: Leader[];
  tally: { players: number; scoring: number; out: number; perfect: number } | undefined;
  /** The server holds this answer of the member's; 0 when it doesn't tell which. */
  answer: Id | undefined;
}

const USUAL_LENGTH = 10;

export async function readPoolMoment(poolId: number): Promise<PoolMoment> {
  const reply = await api.getPoolSyncState(poolId);
  if (reply?.code === 'not_entered') {
    return { phase: 'outside', fee: number(reply.entry_fee), why: text(reply.error) };
  }
  const sent: Wire = succeeded(reply);
  const leaders = records(sent.leaderboard).map((leader, at) => ({
    rank: number(leader.rank) || at + 1,
    name: text(leader.name),
    score: number(leader.score),
  }));
  const total = number(sent.total_questions) || USUAL_LENGTH;
  if (sent.state === 'completed') {
    void ownPools.drop(poolId);
    return { phase: 'over', total, players: leaders.length };
  }
  if (sent.state === 'countdown') return { phase: 'countdown', seconds: number(sent.countdown) };
  const { question, elimination: tally } = sent;
  const answers = isRecord(question) ? filled(question.answers, question.options) : undefined;
  return {
    phase: 'question',
    place: number(sent.current_question_index),
    total,
    seconds: Math.max(0, Math.round(number(sent.seconds_remaining))),
    question: isRecord(question) ? toQuestions([{ ...question, answers }])[0] : undefined,
    isReveal: sent.is_reveal === true,
    right: sent.is_reveal === true ? idSent(sent.correct_answer_id) : undefined,
    leaders,
    tally: isRecord(tally)
      ? {
          players: number(tally.total_players),
          scoring: number(tally.still_correct),
          out: number(tally.eliminated),
          perfect: number(tally.perfect_run),
        }
      : undefined,
    answer: sent.user_answered === true ? idSent(sent.user_answer_id) : undefined,
  };
}

/** After a lost answer the next look at the pool tells whether the server has it. */
export async function answerPool(poolId: number, question: Id, answer: Id) {
  answered(await api.submitPoolSyncAnswer(poolId, question, answer));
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
  /** The first place first. */
  entries: PoolEntry[];
}

export const NO_PRIZES = 'No prizes were paid';

/** All had their entries back, as where nobody knew anything. */
export const isUnpaid = ({ state, entries: [first] }: PoolResult): boolean =>
  state === 'settled' && first?.prize === 0;

export async function readPoolResult(poolId: number): Promise<PoolResult> {
  const reply: Wire = succeeded(await api.getPoolResults(poolId));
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

/** Whole dollars, but a prize of cents is no nothing. */
export const prizeText = (dollars: number): string => `$ ${dollars.toFixed(2).replace('.00', '')}`;
