import { text, type Wire } from '../../../utils/json';
import { HOUR, kenyanDay } from '../../kernel/days';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { addDiamonds } from '../diamonds';
import { isExcluded } from '../exclusion';
import { notify, quoted } from '../notifications';
import { countChallenge, nameFor, reachableMember } from '../people/members';
import { payWinner, prizeOf, requireCash } from '../pools/pot';
import { allows } from '../preferences/switches';
import { drawQuestions } from '../rounds/attempts';
import { usd } from '../wallet';
import { addQuiz, type Duel, type FriendQuiz, type Question } from './quiz';
import { dueFrom, payStake, stakeFrom } from './stake';
import { TOPICS } from './topics';

const LASTS = 48 * HOUR;
const REWARD = 5;

/**
 * Shuffles the questions and their answers for each challenge. Otherwise, a player who remembers
 * their positions would win the stake.
 */
function questionsAbout(topic: string): Question[] {
  const bank = TOPICS.get(topic.toLowerCase());
  if (!bank) throw new Refusal('There are no questions about this topic.');
  return drawQuestions(bank).map(({ text: question, answers: options, right }) => {
    return { question, options, correct: right - 1 };
  });
}

/** Makes a quiz about a topic for one friend, and holds the maker's stake. */
export function challenge(world: World, maker: Account, title: string, params: Wire): FriendQuiz {
  const stake = stakeFrom(text(params.stake));
  const name = text(params.friend).trim();
  const friend = world.state.people.follows
    .filter(({ by }) => by === maker.id)
    .map(({ who }) => reachableMember(world, who, maker.id))
    .find((one) => one?.name === name);
  if (!friend) throw new Refusal('Choose a friend you follow.');
  const isKeptOut = stake > 0 && isExcluded(world, friend.id);
  if (isKeptOut || !allows(world, friend.id, 'challenge_invites')) {
    throw new Refusal(`${friend.name} doesn’t accept challenges.`);
  }
  countChallenge(world, maker.id, friend.id);
  const topic = text(params.topic);
  const questions = questionsAbout(topic);
  requireCash(world, 'Challenge', maker.id, stake);
  const endsAt = world.now() + LASTS;
  const duel: Duel = { friendId: friend.id, topic, endsAt, stake, paidBy: [] };
  const quiz = addQuiz(world, { makerId: maker.id, title, questions, duel });
  payStake(world, quiz, maker.id);
  const prize = stake ? `${usd(prizeOf(duel))}. It costs ${usd(stake)}` : `${REWARD} diamonds`;
  const words = `${quoted(title)}. You have 48 hours, and the better score wins ${prize}.`;
  notify(world, friend.id, 'quiz', `${maker.name} challenged you`, words, {
    url: `/friend-quiz-play?token=${quiz.token}`,
    by: ['notif_battles'],
  });
  return quiz;
}

/** Returns the score of a player's first round. In later rounds, they know the answers. */
const scoreOf = ({ plays }: FriendQuiz, userId: number) =>
  plays.find((one) => one.userId === userId)?.score;

/** Returns the challenges that a member has paid for and that both friends have played. */
export const paidDuels = (world: World, userId: number): FriendQuiz[] =>
  world.state.friendQuizzes.filter((quiz) => {
    const { makerId, duel } = quiz;
    const played = duel && [makerId, duel.friendId].filter((id) => scoreOf(quiz, id) !== undefined);
    return duel?.paidBy.includes(userId) && played?.length === 2;
  });

/**
 * Gives the winner their diamonds. Returns false if these two friends have already won some today:
 * otherwise, they could earn any number together.
 */
function payReward(world: World, quiz: FriendQuiz, duel: Duel, winnerId: number): boolean {
  const two = ({ makerId }: FriendQuiz, { friendId }: Duel) =>
    [makerId, friendId].sort((a, b) => a - b).join();
  const isToday = (at: number | undefined) =>
    at !== undefined && kenyanDay(at) === kenyanDay(world.now());
  const wasRewarded = world.state.friendQuizzes.some(
    (other) =>
      other.duel && isToday(other.duel.rewardedAt) && two(other, other.duel) === two(quiz, duel),
  );
  if (wasRewarded) return false;
  duel.rewardedAt = world.now();
  addDiamonds(world, winnerId, REWARD, `Won: ${quiz.title}`, { type: 'earn_quiz' });
  return true;
}

/** Notifies the maker that it is their turn. They may not know that they have to play too. */
function callMaker(world: World, { makerId, title, token }: FriendQuiz, duel: Duel): void {
  if (duel.isMakerCalled) return;
  duel.isMakerCalled = true;
  const name = nameFor(world, duel.friendId, makerId, 'Your friend');
  notify(world, makerId, 'quiz', `${name} has played. Now it’s your turn`, title, {
    url: `/friend-quiz-play?token=${token}`,
    // Members who have paid are notified even if they have turned such notifications off.
    by: duel.stake ? [] : ['notif_battles'],
  });
}

/**
 * Ends challenges that both have played, or that can't be played any more. Notifies both players.
 */
export function endChallenges(world: World): void {
  for (const quiz of world.state.friendQuizzes) {
    if (quiz.duel && !quiz.duel.isOver) endIfOver(world, quiz, quiz.duel);
  }
}

function endIfOver(world: World, quiz: FriendQuiz, duel: Duel): void {
  const { makerId, title, token } = quiz;
  const players = [makerId, duel.friendId];
  // Close a challenge for money if one of the two is excluded from paid games. Otherwise, the
  // friend would play it and then be refused, or the maker's stake would stay in it.
  const isKeptOut = players.some((id) => isExcluded(world, id));
  if (isKeptOut && dueFrom(quiz, duel.friendId) > 0) quiz.isClosed = true;
  const [makerScore, friendScore] = [scoreOf(quiz, makerId), scoreOf(quiz, duel.friendId)];
  const isPlayed = makerScore !== undefined && friendScore !== undefined;
  const isTimeOver = world.now() >= duel.endsAt;
  if (!isPlayed && !isTimeOver && !quiz.isClosed) {
    if (friendScore !== undefined) callMaker(world, quiz, duel);
    return;
  }
  duel.isOver = true;
  quiz.isClosed = true;
  const notifyPlayer = (userId: number, head: string, words: string) =>
    notify(world, userId, 'quiz', head, `${title}: ${words}`, {
      url: `/friend-quiz-results?token=${token}`,
      // Members who have paid are always notified.
      ...(duel.paidBy.includes(userId) && { by: [] }),
    });
  const backTo = (userId: number) =>
    duel.paidBy.includes(userId) ? ` Your ${usd(duel.stake)} was refunded.` : '';
  const better = isPlayed && makerScore > friendScore ? makerId : duel.friendId;
  const winnerId = isPlayed && makerScore !== friendScore ? better : undefined;
  const played = { id: quiz.id, name: title, stake: duel.stake };
  payWinner(world, 'Challenge', played, duel.paidBy, winnerId);
  if (!isPlayed) {
    const why = isTimeOver
      ? 'you did not both play within 48 hours.'
      : 'it was closed before both of you had played.';
    for (const id of players) notifyPlayer(id, 'A challenge is over', why + backTo(id));
    return;
  }
  let won = '. No diamonds this time: you and this friend can only win them once a day.';
  if (duel.stake) won = `. You get ${usd(prizeOf(duel))}.`;
  else if (winnerId && payReward(world, quiz, duel, winnerId))
    won = `. You get ${REWARD} diamonds.`;
  for (const id of players) {
    const [own, other] = id === makerId ? [makerScore, friendScore] : [friendScore, makerScore];
    const result = `${own} to ${other}`;
    if (own === other) notifyPlayer(id, 'A draw', `${result}.${backTo(id)}`);
    else if (own > other) notifyPlayer(id, 'You won the challenge', result + won);
    else notifyPlayer(id, 'Your friend won the challenge', `${result}.`);
  }
}

/** Returns how the list of a member's quizzes shows a challenge. */
export function standingOf(world: World, quiz: FriendQuiz, userId: number): Wire {
  const { duel, makerId } = quiz;
  if (!duel) return {};
  const isMaker = userId === makerId;
  const other = nameFor(world, isMaker ? duel.friendId : makerId, userId, 'your friend');
  const hasPlayed = scoreOf(quiz, userId) !== undefined;
  const hours = Math.ceil((duel.endsAt - world.now()) / HOUR);
  const turn = isMaker ? 'your turn' : `from ${other}`;
  const waits = hasPlayed ? `waiting for ${other}` : turn;
  const price = duel.stake ? `${usd(duel.stake)} each` : 'free';
  return {
    kind: duel.isOver ? 'done' : hasPlayed ? 'wait' : 'act',
    line: [duel.topic, price, duel.isOver ? 'over' : waits].join(' · '),
    prize: duel.stake ? usd(prizeOf(duel)) : `◇ ${REWARD}`,
    expiry: duel.isOver ? '' : `${hours}h left`,
  };
}
