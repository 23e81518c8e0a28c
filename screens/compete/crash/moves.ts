import { isResultUnknown, SessionExpired } from '@/api/account';
import type { Id } from '@/api/methods/route';
import { SOMETHING_WRONG } from '@/api/request';
import {
  type CrashGame,
  crashGames,
  isStuck,
  keepGame,
  MAY_BE_BANKED,
  type Move,
  mayBeEnded,
} from '@/member-frame/data/crashGames';
import type { RoundQuestion } from '@/member-frame/data/rounds';
import { inFlight } from '@/services/inFlight';
import { unfinishedWork } from '@/services/unfinishedWork';
import { rungFor } from '@/utils/crashLadder';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { Refused } from '@/utils/reply';
import { serverNow } from '@/utils/time';
import { answerCrash, cashOutCrash, pushCrash } from './game';
import { worthAt } from './look';

/**
 * The moves of a game. Each is sent only once: the server could take a repeated answer as the
 * answer to the next question. The game changes with the reply even if the member has left the
 * page.
 */

/** Returns the name under which the game's requests are sent, one at a time. */
export const requestNameOf = (game: CrashGame): string => `crash game ${game.id}`;

const runAlone = (game: CrashGame, work: () => Promise<void>): Promise<void> =>
  inFlight.send(unfinishedWork.requestName(requestNameOf(game)), work);

function changeGame({ id }: CrashGame, changes: Partial<CrashGame>): void {
  const latest = crashGames.find(id);
  if (latest) keepGame({ ...latest, ...(changes.phase && { since: serverNow() }), ...changes });
}

/** A server that has failed, or has ended the session, says nothing about the game. */
const isRefusal = (error: unknown): boolean =>
  !(error instanceof SessionExpired) && messageOf(error) !== SOMETHING_WRONG;

/**
 * Returns the changes that show a question. Its time starts now, unless the server has said when it
 * ends.
 */
const changesFor = (
  question: RoundQuestion | undefined,
  questionNumber: number,
  endsAt?: number,
) => ({
  phase: 'question' as const,
  question,
  place: questionNumber,
  endsAt: endsAt ?? serverNow() + rungFor(questionNumber).seconds * 1000,
  next: undefined,
  chosen: undefined,
  refused: [],
});

export function startCountdown(game: CrashGame): void {
  const { phase, question, place: questionNumber, endsAt, refused } = game;
  // A question that was opened again after a refusal has no countdown.
  const isNew = phase === 'question' && !endsAt && refused.length === 0;
  if (isNew && question) keepGame({ ...game, ...changesFor(question, questionNumber) });
}

export async function runOutOfTime(game: CrashGame): Promise<void> {
  // The member may have continued the game in another tab.
  await crashGames.read();
  const latest = crashGames.find(game.id);
  // It ended there, and may have been banked. Another game has begun since.
  if (!latest) keepGame({ ...game, phase: 'crashed', lost: ['bank'] });
  if (latest?.phase !== game.phase || latest.place !== game.place) return;
  changeGame(game, {
    phase: game.place === 1 && serverNow() < game.opensUntil ? 'waiting' : 'crashed',
  });
}

export const sendAnswer = (game: CrashGame, answerId: Id): Promise<void> =>
  runAlone(game, async () => {
    const { id, place: questionNumber, stake, refused } = game;
    changeGame(game, { phase: 'answered', chosen: answerId, endsAt: undefined, refused: [] });
    try {
      const { isCorrect, worth, next } = await answerCrash(id, answerId);
      // A wrong answer doesn't show whether the game was banked before.
      if (!isCorrect) return changeGame(game, { phase: 'crashed' });
      changeGame(game, {
        phase: 'deciding',
        worth: worth || worthAt(questionNumber, stake),
        next,
        lost: [],
      });
    } catch (error) {
      // The page then says “Connection lost”, and its buttons find out whether the answer was
      // right.
      if (isResultUnknown(error)) return;
      const isRefused = isRefusal(error);
      // After a second refusal in a row, the game is over.
      if (isRefused && refused.length > 0) changeGame(game, { phase: 'crashed' });
      else {
        changeGame(game, {
          phase: 'question',
          chosen: undefined,
          refused: isRefused ? ['answer'] : refused,
        });
        throw error;
      }
    }
  });

export const pushGame = (game: CrashGame): Promise<void> =>
  runAlone(game, async () => {
    const { id, place: questionNumber, phase, question, lost } = game;
    const next = game.next ?? game.questions[questionNumber];
    try {
      const reply = await pushCrash(id, questionNumber + 1);
      // If the next question didn't come, show none: the server would take an answer to the old one
      // as the answer to the next.
      const latest = reply.question ?? next;
      // If the same question comes again, the lost answer never arrived.
      const isSame = phase === 'answered' && latest !== undefined && latest.text === question?.text;
      changeGame(game, {
        ...changesFor(latest, isSame ? questionNumber : questionNumber + 1, reply.endsAt),
        lost: [],
      });
    } catch (error) {
      if (isResultUnknown(error)) {
        changeGame(game, { lost: [...lost, 'push'] });
        throw new Unconfirmed('Your question didn’t come in time. Push again to see it.');
      }
      // An earlier push arrived, and the phone already has its question. Or the game was banked.
      if (isRefusal(error) && lost.includes('push') && next) {
        changeGame(game, {
          ...changesFor(next, questionNumber + 1),
          lost: lost.filter((move) => move === 'bank'),
        });
      } else handleRefusal(game, 'push', error);
    }
  });

export const bankGame = (game: CrashGame): Promise<void> =>
  runAlone(game, async () => {
    const { id, lost } = game;
    try {
      changeGame(game, { phase: 'banked', worth: await cashOutCrash(id) });
    } catch (error) {
      if (isResultUnknown(error)) {
        changeGame(game, { lost: [...lost, 'bank'] });
        throw new Unconfirmed(`The connection was lost. ${MAY_BE_BANKED}`);
      }
      const mayBeBanked = error instanceof Refused && (lost.includes('bank') || mayBeEnded(game));
      const reason = mayBeBanked ? new Refused('', `${messageOf(error)} ${MAY_BE_BANKED}`) : error;
      handleRefusal(game, 'bank', reason);
    }
  });

function handleRefusal(game: CrashGame, move: Move, error: unknown): never {
  if (!isRefusal(error)) throw error;
  const { phase, place, lost } = game;
  // If the member was away for long and can't bank the game, it is over.
  const isOver = move === 'bank' && mayBeEnded(game);
  // After a right answer, the game still holds the money, so the member can try again.
  if (phase === 'deciding' && lost.length === 0 && !isOver) throw error;
  const refused: Move[] = [...game.refused, ...(isOver ? (['bank', 'push'] as const) : [move])];
  // If neither move is possible, the answer may never have arrived, so the member can choose again.
  const canReopen =
    phase === 'answered' && isStuck({ refused, place }) && !isOver && !lost.includes('bank');
  changeGame(game, { refused, ...(canReopen && { phase: 'question', chosen: undefined }) });
  throw error;
}
