import { text, type Wire } from '../../../utils/json';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { notify } from '../notifications';
import { reachable } from '../people/members';
import { allows } from '../preferences/switches';
import { addQuiz, type FriendQuiz, type Question } from './quiz';
import { TOPICS } from './topics';

const QUESTIONS = 10;

function questionsAbout(topic: string): Question[] {
  const known = TOPICS.get(topic.toLowerCase());
  if (!known) throw new Refusal('There are no questions about this topic.');
  return known.slice(0, QUESTIONS).map(([question, ...answers], place) => {
    const correct = place % answers.length;
    const [right = '', ...wrong] = answers;
    return {
      question,
      correct,
      options: [...wrong.slice(0, correct), right, ...wrong.slice(correct)],
    };
  });
}

/** A quiz about a topic for one friend. Only free ones: nothing would hold a stake. */
export function challenge(world: World, maker: Account, title: string, asked: Wire): FriendQuiz {
  if (!/^free\b/i.test(text(asked.stake))) {
    throw new Refusal('Only free challenges can be sent for now.');
  }
  const name = text(asked.friend).trim();
  const friend = world.state.people.follows
    .filter(({ by }) => by === maker.id)
    .map(({ who }) => reachable(world, who, maker.id))
    .find((one) => one?.name === name);
  if (!friend) throw new Refusal('Choose a friend whom you follow.');
  if (!allows(world, friend.id, 'challenge_invites')) {
    throw new Refusal(`${friend.name} takes no challenges.`);
  }
  const questions = questionsAbout(text(asked.topic));
  const quiz = addQuiz(world, { makerId: maker.id, title, questions });
  notify(world, friend.id, 'quiz', `${maker.name} challenged you`, title, {
    url: `/friend-quiz-play?token=${quiz.token}`,
    by: ['notif_battles'],
  });
  return quiz;
}
