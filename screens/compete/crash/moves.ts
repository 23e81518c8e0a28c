import type { Id } from '../../../api/methods/row';
import {
  type CrashGame,
  crashGames,
  isStuck,
  keepGame,
  MAY_BE_BANKED,
  type Move,
  mayBeEnded,
} from '../../../member-frame/data/crashGames';
import type { RoundQuestion } from '../../../member-frame/data/rounds';
import { leftOnPhone } from '../../../services/leftOnPhone';
import { underWay } from '../../../services/underWay';
import { rungOf } from '../../../utils/crashLadder';
import { mayBeDone, messageOf, Unanswered } from '../../../utils/failure';
import { Refused } from '../../../utils/reply';
import { serverNow } from '../../../utils/time';
import { answerCrash, cashOutCrash, pushCrash } from './game';
import { worthAt } from './look';

/**
 * The steps of a game. Each is sent once: a server that has judged an answer may take the same one
 * for the next question. What it replies counts also when the member has left the page.
 */

/** Names the game's calls; one is under way at a time. */
export const sendingAs = (game: CrashGame): string => `crash game ${game.id}`;

const alone = (game: CrashGame, work: () => Promise<void>): Promise<void> =>
  underWay.send(leftOnPhone.wishOf(sendingAs(game)), work);

function change({ id }: CrashGame, some: Partial<CrashGame>): void {
  const now = crashGames.find(id);
  if (now) keepGame({ ...now, ...(some.phase && { since: serverNow() }), ...some });
}

/** Its time begins when it is shown, unless the server has said when it ends. */
const asked = (question: RoundQuestion | undefined, place: number, endsAt?: number) => ({
  phase: 'question' as const,
  question,
  place,
  endsAt: endsAt ?? Date.now() + rungOf(place).seconds * 1000,
  next: undefined,
  chosen: undefined,
  refused: [],
  lost: [],
});

export function begin(game: CrashGame): void {
  const { phase, question, place, endsAt, refused } = game;
  // One that the server has had already goes on without a clock.
  const isNew = phase === 'question' && !endsAt && refused.length === 0;
  if (isNew && question) keepGame({ ...game, ...asked(question, place) });
}

export const runOut = (game: CrashGame): void =>
  change(game, {
    phase: game.place === 1 && Date.now() < game.opensUntil ? 'waiting' : 'crashed',
  });

export const answer = (game: CrashGame, chosen: Id): Promise<void> =>
  alone(game, async () => {
    const { id, place, stake, refused } = game;
    change(game, { phase: 'answered', chosen, endsAt: undefined, refused: [] });
    try {
      const { correct, worth, next } = await answerCrash(id, chosen);
      if (!correct) change(game, { phase: 'crashed' });
      else change(game, { phase: 'deciding', worth: worth || worthAt(place, stake), next });
    } catch (error) {
      // The page says so, and offers what tells how the game stands.
      if (mayBeDone(error)) return;
      // The server takes nothing for this game any more.
      if (refused.length > 0) change(game, { phase: 'crashed' });
      else {
        const isRefused = error instanceof Refused;
        change(game, {
          phase: 'question',
          chosen: undefined,
          refused: isRefused ? ['answer'] : [],
        });
        throw error;
      }
    }
  });

export const push = (game: CrashGame): Promise<void> =>
  alone(game, async () => {
    const { id, place, phase, question, lost } = game;
    const next = game.next ?? game.questions[place];
    try {
      const sent = await pushCrash(id, place + 1);
      // Without one there is none to show: an answer to the old one would be taken for the next one's.
      const up = sent.question ?? next;
      // The answer that was lost has never arrived.
      const isSame = phase === 'answered' && up !== undefined && up.text === question?.text;
      change(game, asked(up, isSame ? place : place + 1, sent.endsAt));
    } catch (error) {
      if (mayBeDone(error)) {
        change(game, { lost: [...lost, 'push'] });
        throw new Unanswered('Your question didn’t come in time. Push again to see it.');
      }
      // The first push has arrived, and its question is here already.
      if (lost.includes('push') && next) change(game, asked(next, place + 1));
      else refuse(game, 'push', error);
    }
  });

export const bank = (game: CrashGame): Promise<void> =>
  alone(game, async () => {
    const { id, lost } = game;
    try {
      change(game, { phase: 'banked', worth: await cashOutCrash(id) });
    } catch (error) {
      if (mayBeDone(error)) {
        change(game, { lost: [...lost, 'bank'] });
        throw new Unanswered(`The connection was lost. ${MAY_BE_BANKED}`);
      }
      const isPerhaps = error instanceof Refused && (lost.includes('bank') || mayBeEnded(game));
      const why = isPerhaps ? new Refused('', `${messageOf(error)} ${MAY_BE_BANKED}`) : error;
      refuse(game, 'bank', why);
    }
  });

function refuse(game: CrashGame, move: Move, error: unknown): never {
  const { phase, place, lost } = game;
  // A game that was left so long is over once it can't be banked.
  const isLeft = move === 'bank' && mayBeEnded(game);
  const refused: Move[] = [...game.refused, ...(isLeft ? (['bank', 'push'] as const) : [move])];
  // The answer may never have arrived: without a verdict neither is possible.
  const opensAgain =
    phase === 'answered' && isStuck({ refused, place }) && !isLeft && !lost.includes('bank');
  change(game, { refused, ...(opensAgain && { phase: 'question', chosen: undefined }) });
  throw error;
}
