import { AccountChanged } from '@/api/account';
import { api } from '@/api/backend';
import { SOMETHING_WRONG } from '@/api/request';
import { dice } from '@/local-server/testWorld';
import { crashGames, isStuck, keepGame, newGame } from '@/member-frame/data/crashGames';
import { Unconfirmed } from '@/utils/failure';
import type { Reply } from '@/utils/reply';
import { bankGame, pushGame, sendAnswer, startCountdown } from './moves';

/**
 * Random stories of a member who answers every question of a crash game right, on a bad connection.
 * If one goes wrong, the test prints it.
 */

const question = (questionNumber: number) => ({
  text: `Question ${questionNumber}`,
  answers: [{ id: questionNumber, text: 'Yes' }],
});

const NO: Reply = { success: false, error: 'Not possible.' };

const ENDS = ['good', 'good', 'no reply', 'never arrived', 'failed', 'the session ended'] as const;

/** Tells a story. Returns it if something goes wrong. */
async function playStory(seed: number): Promise<string | undefined> {
  const roll = dice(seed);
  const story = [`Story ${seed}`];
  const server = { place: 1, phase: 'question' };
  // Some servers call an answer wrong if the game was banked before.
  const lateReply = roll(2) ? NO : { correct: false };

  /** Makes a call whose request or reply sometimes gets lost. `act` is what the server does. */
  const call = (act: (...args: never[]) => Reply) =>
    (async (...args: never[]) => {
      const end = ENDS[roll(ENDS.length)];
      story.push(`  ${end}`);
      if (end === 'never arrived') throw new Unconfirmed();
      if (end === 'failed') throw new Error(SOMETHING_WRONG);
      const reply = act(...args);
      if (end === 'no reply') throw new Unconfirmed();
      if (end === 'the session ended') throw new AccountChanged();
      return reply;
    }) as never;
  const turn = (phase: string, reply: Reply) => {
    server.phase = phase;
    return reply;
  };
  jest.spyOn(api, 'crashAnswer').mockImplementation(
    call((_game, id) => {
      if (server.phase === 'banked' || server.phase === 'crashed') return lateReply;
      // The server takes a repeated answer for one to the next question.
      if (server.phase !== 'question' || id !== server.place)
        return turn('crashed', { correct: false });
      return turn('deciding', { correct: true, next_question: question(server.place + 1) });
    }),
  );
  jest.spyOn(api, 'crashPush').mockImplementation(
    call(() => {
      if (server.phase !== 'deciding') return NO;
      server.place += 1;
      return turn('question', { success: true });
    }),
  );
  jest
    .spyOn(api, 'crashCashout')
    .mockImplementation(
      call(() => (server.phase === 'deciding' ? turn('banked', { success: true }) : NO)),
    );

  keepGame(newGame(seed, 1, [question(1)]));
  for (let step = 0; step < 12; step += 1) {
    const game = crashGames.find(seed);
    if (!game || game.phase === 'banked' || game.phase === 'crashed' || isStuck(game)) break;
    startCountdown(game);
    const canAnswer = game.phase === 'question' && game.question;
    const move = canAnswer ? 'answer' : roll(3) ? 'push' : 'bank';
    story.push(`${move} at question ${game.place}`);
    const moving = canAnswer
      ? sendAnswer(game, game.place)
      : move === 'push'
        ? pushGame(game)
        : bankGame(game);
    await moving.catch(() => undefined);
  }
  const { phase, lost = [] } = crashGames.find(seed) ?? {};
  void crashGames.drop(seed);
  story.push(`The phone says: ${phase} ${lost}. The server says: ${server.phase}`);
  const isWrong =
    server.phase === 'crashed' ||
    (phase === 'crashed' && !lost.includes('bank')) ||
    (phase === 'banked' && server.phase !== 'banked');
  return isWrong ? story.join('\n') : undefined;
}

test('a member who answers right never loses the stake, or reads that it is lost', async () => {
  for (let seed = 1; seed <= 2_000; seed += 1) expect(await playStory(seed)).toBeUndefined();
});
