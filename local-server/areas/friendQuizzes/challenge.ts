import { addDiamonds } from '@/local-server/areas/diamonds';
import { isExcluded } from '@/local-server/areas/exclusion';
import { notify, quoted } from '@/local-server/areas/notifications';
import { limitChallenges, nameFor, reachableMember } from '@/local-server/areas/people/members';
import { payWinner, prizeOf, requireCash } from '@/local-server/areas/pools/pot';
import { allows } from '@/local-server/areas/preferences/switches';
import { drawQuestions } from '@/local-server/areas/rounds/attempts';
import { usd } from '@/local-server/areas/wallet';
import { HOUR, kenyanDay } from '@/local-server/kernel/days';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { text, type Wire } from '@/utils/json';
import { addQuiz, type Duel, type FriendQuiz, type Question } from './quiz';
import { amountDueFrom, payStake, stakeFrom } from './stake';
import { TOPICS } from './topics';

const CHALLENGE_MS = 48 * HOUR;
const REWARD = 5;

/**
 * Shuffles the questions and their answers for each challenge. Otherwise, a player who remembers
 * their positions would win the stake.
 */
function questionsAbout(topic: string): Question[] {
  const topicQuestions = TOPICS.get(topic.toLowerCase());
  if (!topicQuestions) throw new Refusal('There are no questions about this topic.');
  return drawQuestions(topicQuestions).map(({ text: question, answers: options, right }) => {
    return { question, options, correct: right - 1 };
  });
}

/** Makes a quiz about a topic for one friend, and holds the maker's stake. */
export function challengeFriend(
  world: World,
  maker: Account,
  title: string,
  params: Wire,
): FriendQuiz {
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
  const topic = text(params.topic);
  const questions = questionsAbout(topic);
  requireCash(world, 'Challenge', maker.id, stake);
  limitChallenges(world, maker.id, friend.id);
  const endsAt = world.now() + CHALLENGE_MS;
  const duel: Duel = { friendId: friend.id, topic, endsAt, stake, paidBy: [] };
  const quiz = addQuiz(world, { makerId: maker.id, title, questions, duel });
  payStake(world, quiz, maker.id);
  const prize = stake ? `${usd(prizeOf(duel))}. It costs ${usd(stake)}` : `${REWARD} diamonds`;
  const words = `${quoted(title)}. You have 48 hours, and the better score wins ${prize}.`;
  notify(world, friend.id, 'quiz', `${maker.name} challenged you`, words, {
    url: `/friend-quiz-play?token=${quiz.token}`,
    switchNames: ['notif_battles'],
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
    const players =
      duel && [makerId, duel.friendId].filter((id) => scoreOf(quiz, id) !== undefined);
    return duel?.paidBy.includes(userId) && players?.length === 2;
  });

/**
 * Gives the winner their diamonds. Returns false if these two friends have already won some today:
 * otherwise, they could earn any number together.
 */
function payReward(world: World, quiz: FriendQuiz, duel: Duel, winnerId: number): boolean {
  const pair = ({ makerId }: FriendQuiz, { friendId }: Duel) =>
    [makerId, friendId].sort((a, b) => a - b).join();
  const isToday = (at: number | undefined) =>
    at !== undefined && kenyanDay(at) === kenyanDay(world.now());
  const wasRewarded = world.state.friendQuizzes.some(
    (other) =>
      other.duel && isToday(other.duel.rewardedAt) && pair(other, other.duel) === pair(quiz, duel),
  );
  if (wasRewarded) return false;
  duel.rewardedAt = world.now();
  addDiamonds(world, winnerId, REWARD, `Won: ${quiz.title}`, { type: 'earn_quiz' });
  return true;
}

/** Notifies the maker that it is their turn. They may not know that they have to play too. */
function notifyMaker(world: World, { makerId, title, token }: FriendQuiz, duel: Duel): void {
  if (duel.isMakerCalled) return;
  duel.isMakerCalled = true;
  const name = nameFor(world, duel.friendId, makerId, 'Your friend');
  notify(world, makerId, 'quiz', `${name} has played. Now it’s your turn`, quoted(title), {
    url: `/friend-quiz-play?token=${token}`,
    // Members who have paid are notified even if they have turned such notifications off.
    switchNames: duel.stake ? [] : ['notif_battles'],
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
  if (isKeptOut && amountDueFrom(quiz, duel.friendId) > 0) quiz.isClosed = true;
  const [makerScore, friendScore] = [scoreOf(quiz, makerId), scoreOf(quiz, duel.friendId)];
  const isPlayed = makerScore !== undefined && friendScore !== undefined;
  const isTimeOver = world.now() >= duel.endsAt;
  if (!isPlayed && !isTimeOver && !quiz.isClosed) {
    if (friendScore !== undefined) notifyMaker(world, quiz, duel);
    return;
  }
  duel.isOver = true;
  quiz.isClosed = true;
  const notifyPlayer = (userId: number, heading: string, words: string) =>
    notify(world, userId, 'quiz', heading, `${quoted(title)}: ${words}`, {
      url: `/friend-quiz-results?token=${token}`,
      // Members who have paid are always notified.
      ...(duel.paidBy.includes(userId) && { switchNames: [] }),
    });
  const refundText = (userId: number) =>
    duel.paidBy.includes(userId) ? ` Your ${usd(duel.stake)} was refunded.` : '';
  const betterId = isPlayed && makerScore > friendScore ? makerId : duel.friendId;
  const winnerId = isPlayed && makerScore !== friendScore ? betterId : undefined;
  const game = { id: quiz.id, name: title, stake: duel.stake };
  payWinner(world, 'Challenge', game, duel.paidBy, winnerId);
  if (!isPlayed) {
    const reason = isTimeOver
      ? 'you did not both play within 48 hours.'
      : 'it was closed before both of you had played.';
    for (const id of players) notifyPlayer(id, 'A challenge is over', reason + refundText(id));
    return;
  }
  let rewardText = '. No diamonds this time: you and this friend can only win them once a day.';
  if (duel.stake) rewardText = `. You get ${usd(prizeOf(duel))}.`;
  else if (winnerId && payReward(world, quiz, duel, winnerId))
    rewardText = `. You get ${REWARD} diamonds.`;
  for (const id of players) {
    const [ownScore, otherScore] =
      id === makerId ? [makerScore, friendScore] : [friendScore, makerScore];
    const result = `${ownScore} to ${otherScore}`;
    if (ownScore === otherScore) notifyPlayer(id, 'A draw', `${result}.${refundText(id)}`);
    else if (ownScore > otherScore) notifyPlayer(id, 'You won the challenge', result + rewardText);
    else notifyPlayer(id, 'Your friend won the challenge', `${result}.`);
  }
}

/** Returns how the list of a member's quizzes shows a challenge. */
export function duelFieldsFor(world: World, quiz: FriendQuiz, userId: number): Wire {
  const { duel, makerId } = quiz;
  if (!duel) return {};
  const isMaker = userId === makerId;
  const otherName = nameFor(world, isMaker ? duel.friendId : makerId, userId, 'your friend');
  const hasPlayed = scoreOf(quiz, userId) !== undefined;
  const hours = Math.ceil((duel.endsAt - world.now()) / HOUR);
  const turnText = isMaker ? 'your turn' : `from ${otherName}`;
  const nextStep = hasPlayed ? `waiting for ${otherName}` : turnText;
  const price = duel.stake ? `${usd(duel.stake)} each` : 'free';
  return {
    kind: duel.isOver ? 'done' : hasPlayed ? 'wait' : 'act',
    line: [duel.topic, price, duel.isOver ? 'over' : nextStep].join(' · '),
    prize: duel.stake ? usd(prizeOf(duel)) : `◇ ${REWARD}`,
    expiry: duel.isOver ? '' : `${hours}h left`,
  };
}
