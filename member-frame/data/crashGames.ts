import type { Id } from '../../api/methods/row';
import { Holding } from '../../services/holding';
import { CRASH_LADDER } from '../../utils/crashLadder';
import { serverNow } from '../../utils/time';
import { type RoundQuestion, toQuestions } from './rounds';

/** What a game waits for: an answer, and after a right one whether to take its worth or to go on. */
export type Move = 'answer' | 'bank' | 'push';

/** A game as far as the phone knows it. The server judges and pays. */
export interface CrashGame {
  id: Id;
  /** In US dollars. */
  stake: number;
  /**
   * An "answered" question has no verdict yet. "waiting" is a first question that ran out while the
   * same stake still opens it again.
   */
  phase: 'question' | 'answered' | 'deciding' | 'waiting' | 'crashed' | 'banked';
  /** When that began. */
  since: number;
  /** Of the question that is up or was answered last, from 1. */
  place: number;
  question: RoundQuestion | undefined;
  /** Those that came with the start: the first one, or all. */
  questions: readonly RoundQuestion[];
  /** The one after it, where the server has sent it with the verdict. */
  next?: RoundQuestion | undefined;
  chosen?: Id | undefined;
  /** What can be banked, or was, in US dollars. */
  worth: number;
  /** The question's time runs out then; without a moment it stands still. */
  endsAt?: number | undefined;
  /** Until then the same stake opens the game again, as long as nothing is answered. */
  opensUntil: number;
  /** What the server has refused since the last verdict. */
  refused: readonly Move[];
  /** What had no answer since then. */
  lost: readonly Move[];
}

/** One that has just begun, with its questions as the server sent them. */
export function newGame(id: Id, stake: number, sent: unknown): CrashGame {
  const questions = toQuestions(sent);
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

export const crashGames = new Holding<CrashGame>('crash game');

export const keepGame = (game: CrashGame) => void crashGames.hold(game.id, game);

/** By then a server may have ended a game that was left: nobody says when it does. */
const LEFT_MS = 10 * 60_000;

export const mayBeEnded = ({ since }: CrashGame, now = serverNow()): boolean =>
  now - since >= LEFT_MS;

export const MAY_BE_BANKED = 'It may be banked already: see Pool Winnings.';

/** The server lets the member neither bank nor push any more. */
export const isStuck = ({ refused, place }: Pick<CrashGame, 'refused' | 'place'>): boolean =>
  refused.includes('bank') && (refused.includes('push') || place === CRASH_LADDER.length);

/** The game is over then, if nobody plays on. */
export function lastsUntil({ phase, endsAt, opensUntil }: CrashGame): number | undefined {
  if (phase === 'question') return endsAt;
  return phase === 'waiting' ? opensUntil : undefined;
}

export const isOver = (game: CrashGame): boolean =>
  (lastsUntil(game) ?? Number.POSITIVE_INFINITY) < Date.now() ||
  game.phase === 'crashed' ||
  game.phase === 'banked' ||
  isStuck(game);

/** Those that are over are kept for their pages until another game begins. */
export function dropEnded(): void {
  for (const game of crashGames.all()) {
    if (isOver(game)) void crashGames.drop(game.id);
  }
}
