import { area, type Past } from '@/local-server/kernel/area';
import { agoSince, kenyanDay, kenyanMidnight, LOST_MS } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { idParam, numberParam } from '@/local-server/kernel/params';
import { extraFields, isPlain } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { CRASH_LADDER, CRASH_STAKES, payoutAfter, rungFor } from '@/utils/crashLadder';
import type { Wire } from '@/utils/json';
import { refuseExcluded } from './exclusion';
import { notify } from './notifications';
import { boardName, mayRank } from './people/members';
import { type AskedQuestion, drawQuestions } from './rounds/attempts';
import { CATEGORIES, type Category } from './rounds/bank';
import { addCash, cashOf, dollars, spendCash, usd } from './wallet';

const QUESTION_COUNT = CRASH_LADDER.length;
/** Extra time for a slow connection, on top of a question's time. */
const GRACE_MS = 10_000;
/**
 * Members who leave without a decision are paid what they have reached. That can be less than their
 * stake, so give them plenty of time.
 */
const DECIDING_MS = 10 * 60_000;
const LEADER_COUNT = 10;

/** Questions get harder on the way up. */
const DIFFICULTIES: readonly [Category['difficulty'], count: number][] = [
  ['easy', 4],
  ['medium', 4],
  ['hard', 6],
  ['very_hard', 6],
];

interface CrashGame {
  id: number;
  userId: number;
  /** Cents. */
  stake: number;
  /** Part of the stake was a prize, so this doesn't count as a game that the member paid for. */
  fromPrizes?: boolean;
  asked: AskedQuestion[];
  /** The number of the current question, or of the one answered last, from 1. */
  place: number;
  phase: 'question' | 'deciding' | 'banked' | 'crashed';
  /** When the phase began. */
  since: number;
  /** A repeated call has restarted the time for this question. That is possible once. */
  renewed?: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    crash: CrashGame[];
  }
}

function drawGameQuestions(): AskedQuestion[] {
  return DIFFICULTIES.flatMap(([difficulty, count]) => {
    const categories = CATEGORIES.filter((category) => category.difficulty === difficulty);
    return drawQuestions(categories.flatMap(({ questions }) => questions)).slice(0, count);
  });
}

const questionOf = ({ asked, place }: CrashGame): AskedQuestion =>
  asked[place - 1] as AskedQuestion;

/** The app sends an answer without its question, so the id says which question it belongs to. */
const answerId = (questionNumber: number, choice: number): number => questionNumber * 10 + choice;

function questionAt({ asked }: CrashGame, questionNumber: number): Wire {
  const { text, answers } = asked[questionNumber - 1] as AskedQuestion;
  return {
    text,
    answers: answers.map((answer, index) => ({
      id: answerId(questionNumber, index + 1),
      text: answer,
    })),
  };
}

const worthOf = ({ place, stake }: CrashGame): number => payoutAfter(place, stake);

const hasPhase = (...phases: CrashGame['phase'][]) => {
  return ({ phase }: CrashGame) => phases.includes(phase);
};
const isOver = hasPhase('banked', 'crashed');

export const finishedCrashGames = (world: World, userId: number): CrashGame[] =>
  world.state.crash.filter((game) => game.userId === userId && isOver(game));

function setPhase(game: CrashGame, phase: CrashGame['phase'], since: number): void {
  Object.assign(game, { phase, since, renewed: false });
}

function bankGame(world: World, game: CrashGame, at = world.now()): void {
  setPhase(game, 'banked', at);
  addCash(world, game.userId, 'pool', worthOf(game), 'Crash quiz winnings');
}

const answerMsOf = ({ place }: CrashGame): number => rungFor(place).seconds * 1000 + GRACE_MS;

/** Notifies the player, unless they have already started another game. */
function notifyOfCrash(world: World, game: CrashGame): void {
  const { userId, stake } = game;
  if (world.state.crash.findLast((one) => one.userId === userId) !== game) return;
  const words = `You ran out of time for the question, and your ${usd(stake)} is lost.`;
  notify(world, userId, 'money', 'Your crash quiz is over', words);
}

/** Ends abandoned games. */
function endAbandonedGames(world: World): void {
  for (const game of world.state.crash) {
    const waitedMs = world.now() - game.since;
    if (game.phase === 'deciding' && waitedMs >= DECIDING_MS) {
      bankGame(world, game, game.since + DECIDING_MS);
      const words = `${usd(worthOf(game))} is in your Pool Winnings.`;
      notify(world, game.userId, 'money', 'Your crash quiz was banked for you', words);
    }
    const limitMs = game.renewed ? answerMsOf(game) : LOST_MS;
    if (game.phase === 'question' && waitedMs > limitMs) {
      setPhase(game, 'crashed', world.now());
      notifyOfCrash(world, game);
    }
  }
}

/** Restarts the time for a question once, because its first reply may have been lost. */
function restartTime(world: World, game: CrashGame): void {
  if (!isPlain() && !game.renewed) Object.assign(game, { since: world.now(), renewed: true });
}

/**
 * Returns whether the phone already shows the game as crashed. The extra time for a slow connection
 * is only for answers.
 */
const hasRunOut = ({ renewed, since, place }: CrashGame, now: number): boolean =>
  renewed === true && now - since > rungFor(place).seconds * 1000;

function startGame(world: World, userId: number, stake: number): CrashGame {
  const waitingGame = world.state.crash.find(
    (game) =>
      !isPlain() &&
      game.userId === userId &&
      game.phase === 'question' &&
      game.place === 1 &&
      !hasRunOut(game, world.now()),
  );
  if (waitingGame && waitingGame.stake !== stake) {
    const stakeText = usd(waitingGame.stake);
    throw new Refusal(`You have already paid for a game at ${stakeText}. Play that one first.`);
  }
  if (waitingGame) {
    restartTime(world, waitingGame);
    return waitingGame;
  }
  refuseExcluded(world, userId, stake);
  if (cashOf(world, userId) < stake) {
    throw new Refusal(`You need ${usd(stake)} to play. Top up your wallet.`);
  }
  const parts = spendCash(world, userId, stake, 'Quiz entry: Crash quiz');
  const since = world.now();
  const game: CrashGame = {
    id: newId(world),
    userId,
    stake,
    fromPrizes: parts.some(({ pot }) => pot === 'pool'),
    asked: drawGameQuestions(),
    place: 1,
    phase: 'question',
    since,
  };
  world.state.crash.push(game);
  return game;
}

function answerQuestion(world: World, game: CrashGame, choiceId: number): void {
  if (game.phase !== 'question') {
    // Only the first answer counts. This one may be a repeated call.
    if (!isPlain()) return;
    if (isOver(game)) throw new Refusal(GAME_OVER);
    // The plain server takes this for an answer to the next question, so it is wrong.
    setPhase(game, 'crashed', world.now());
    return;
  }
  const { answers, right } = questionOf(game);
  const choice = choiceId - answerId(game.place, 0);
  if (!answers[choice - 1] && !isPlain())
    throw new Refusal('This answer belongs to another question.');
  const isLate = !isPlain() && world.now() - game.since > answerMsOf(game);
  setPhase(game, choice === right && !isLate ? 'deciding' : 'crashed', world.now());
}

const GAME_OVER = 'This game is over.';
const GAME_CRASHED = 'This game has crashed, and its stake is lost.';

function openNextQuestion(world: World, game: CrashGame): void {
  if (game.phase === 'crashed') throw new Refusal(GAME_CRASHED);
  if (game.phase === 'banked') {
    throw new Refusal('This game is banked. The money is in your Pool Winnings.');
  }
  if (game.phase === 'question') {
    if (game.place === 1 || isPlain()) throw new Refusal('Answer the question first.');
    restartTime(world, game);
    return;
  }
  if (game.place === QUESTION_COUNT)
    throw new Refusal('That was the last question. Bank your winnings.');
  game.place += 1;
  setPhase(game, 'question', world.now());
}

function cashOutGame(world: World, game: CrashGame): void {
  if (game.phase === 'crashed') throw new Refusal(GAME_CRASHED);
  if (game.phase === 'question') {
    const advice =
      game.place > 1 && !isPlain() ? 'Push again to see your question' : 'Answer the question';
    throw new Refusal(`There is nothing to bank yet. ${advice}, and bank after a right answer.`);
  }
  if (game.phase === 'deciding') bankGame(world, game);
  else if (isPlain()) throw new Refusal(GAME_OVER);
}

function gameOf({ world, caller }: MemberCall, params: Wire): CrashGame {
  const game = byId(world.state.crash, idParam(params, 'game_id'));
  if (game?.userId !== caller.id) throw new Refusal('This game was not found.');
  return game;
}

/** Tells the app whether repeating the call restarts the time for the question. */
const restartFields = ({ renewed }: CrashGame) => extraFields({ opens_again: !renewed });

const rpcRoutes: RpcRoutes = {
  '/api/crash/start': member(({ world, caller }, params) => {
    const stake = CRASH_STAKES.find((one) => one === numberParam(params, 'stake_usd'));
    if (!stake) throw new Refusal('Choose one of the stakes.');
    const game = startGame(world, caller.id, Math.round(stake * 100));
    return {
      success: true,
      game_id: game.id,
      questions: [questionAt(game, 1)],
      ...restartFields(game),
    };
  }),

  '/api/crash/answer': member((call, params) => {
    const game = gameOf(call, params);
    answerQuestion(call.world, game, idParam(params, 'answer_id'));
    if (game.phase === 'crashed') return { success: true, correct: false };
    return {
      success: true,
      correct: true,
      cashout_amount: dollars(worthOf(game)),
      // The next question can come with this reply or with the one to the push.
      ...(isPlain() &&
        game.place < QUESTION_COUNT && { next_question: questionAt(game, game.place + 1) }),
    };
  }),

  '/api/crash/push': member((call, params) => {
    const game = gameOf(call, params);
    openNextQuestion(call.world, game);
    if (isPlain()) return { success: true };
    return { success: true, question: questionAt(game, game.place), ...restartFields(game) };
  }),

  '/api/crash/cashout': member((call, params) => {
    const game = gameOf(call, params);
    cashOutGame(call.world, game);
    return { success: true, amount: dollars(worthOf(game)) };
  }),

  '/api/crash/curve': member(() => ({
    success: true,
    curve: CRASH_LADDER.map(({ multiplier }) => ({ multiplier })),
  })),

  '/api/crash/leaderboard': member(({ world, caller }) => {
    const today = kenyanDay(world.now());
    const leaders = world.state.crash
      .filter(
        (game) =>
          game.phase === 'banked' &&
          kenyanDay(game.since) === today &&
          mayRank(world, game.userId, caller.id),
      )
      .sort((a, b) => b.place - a.place || worthOf(b) - worthOf(a))
      .slice(0, LEADER_COUNT);
    return {
      success: true,
      players: leaders.map((game, index) => ({
        rank: index + 1,
        name: boardName(world, game.userId),
        mult: rungFor(game.place).multiplier,
        won: `+${usd(worthOf(game))}`,
      })),
    };
  }),
};

const SAMPLE_GAMES: [hoursAgo: number, by: number, stake: number, answers: number][] = [
  [7, 106, 25, 5],
  [3, 103, 100, 9],
  [1, 101, 50, 11],
];

/** Seeded members have always played today, so that its leaderboard is never empty. */
const past = SAMPLE_GAMES.map(
  ([hours, userId, stake, answers]): Past => [
    (world) => agoSince(kenyanMidnight(kenyanDay(world.now())), world.now(), hours),
    (world) => {
      addCash(world, userId, 'deposit', stake, 'M-Pesa top-up');
      const game = startGame(world, userId, stake);
      for (let questionNumber = 1; questionNumber <= answers; questionNumber += 1) {
        if (questionNumber > 1) openNextQuestion(world, game);
        answerQuestion(world, game, answerId(game.place, questionOf(game).right));
      }
      cashOutGame(world, game);
    },
  ],
);

export default area({
  seed: () => ({ crash: [] }),
  past,
  rpcRoutes,
  catchUp: endAbandonedGames,
});
