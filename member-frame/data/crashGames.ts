import type { Id } from '@/api/methods/route';
import { UnfinishedItems } from '@/services/unfinishedItems';
import { CRASH_LADDER } from '@/utils/crashLadder';
import { isTimeKnown, serverNow } from '@/utils/time';
import { type RoundQuestion, toQuestions } from './rounds';

/**
 * The member's next move: an answer, and after a right one either taking the money ("bank") or
 * going on ("push").
 */
export type Move = 'answer' | 'bank' | 'push';

/** What the phone knows about a game. The server marks the answers and pays. */
export interface CrashGame {
  id: Id;
  /** In US dollars. */
  stake: number;
  /**
   * "answered": there is no verdict yet. "waiting": the time for the first question is over, but
   * the member can still open it again with the same stake.
   */
  phase: 'question' | 'answered' | 'deciding' | 'waiting' | 'crashed' | 'banked';
  /** When the phase started. */
  since: number;
  /** The number of the current or last answered question, from 1. */
  place: number;
  question: RoundQuestion | undefined;
  /** The questions that the server sent at the start: only the first, or all. */
  questions: readonly RoundQuestion[];
  /** The next question, if the server sent it with the verdict. */
  next?: RoundQuestion | undefined;
  chosen?: Id | undefined;
  /** What the member can bank or has banked, in US dollars. */
  worth: number;
  /** When the time for the question ends. Undefined while the countdown is stopped. */
  endsAt?: number | undefined;
  /**
   * The deadline for opening the game again with the same stake, if the member hasn't answered yet.
   */
  opensUntil: number;
  /** The moves that the server has refused since the last verdict, and that can't be repeated. */
  refused: readonly Move[];
  /** The moves that got no reply since the last right answer or push. */
  lost: readonly Move[];
}

/** Returns a new game. `data` is the list of questions from the server. */
export function newGame(id: Id, stake: number, data: unknown): CrashGame {
  const questions = toQuestions(data);
  return {
    id,
    stake,
    phase: 'question',
    since: serverNow(),
    place: 1,
    question: questions[0],
    questions,
    worth: 0,
    opensUntil: 0,
    refused: [],
    lost: [],
  };
}

export const crashGames = new UnfinishedItems<CrashGame>('crash game');

export const keepGame = (game: CrashGame) => void crashGames.store(game.id, game);

/**
 * After this time, the server may have ended a game that the member left. It doesn't say when it
 * does.
 */
const ABANDONED_MS = 10 * 60_000;

export const mayBeEnded = ({ since }: CrashGame, now = serverNow()): boolean =>
  now - since >= ABANDONED_MS;

export const MAY_BE_BANKED = 'Your money may already be in Pool Winnings.';

/** Returns whether the server no longer lets the member bank or push. */
export const isStuck = ({ refused, place }: Pick<CrashGame, 'refused' | 'place'>): boolean =>
  refused.includes('bank') && (refused.includes('push') || place === CRASH_LADDER.length);

/** Returns when the game ends if the member does nothing. */
export function endOf({ phase, endsAt, opensUntil }: CrashGame): number | undefined {
  if (phase === 'question') return endsAt;
  return phase === 'waiting' ? opensUntil : undefined;
}

export const isOver = (game: CrashGame): boolean =>
  (isTimeKnown() && (endOf(game) ?? Number.POSITIVE_INFINITY) < serverNow()) ||
  game.phase === 'crashed' ||
  game.phase === 'banked' ||
  isStuck(game);

/**
 * Deletes the games that are over. Call this when another game starts, as the pages of the last one
 * need them until then.
 */
export function dropEndedGames(): void {
  for (const game of crashGames.all()) {
    if (isOver(game)) void crashGames.drop(game.id);
  }
}
