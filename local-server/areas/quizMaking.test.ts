/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { records, type Wire } from '@/utils/json';

/**
 * Marks the last text as the right answer: `answers('a', 'b')` makes `b` right, and a single text
 * is right by itself.
 */
const answers = (...texts: string[]) =>
  texts.map((text, index) => ({ text, is_correct: index === texts.length - 1 }));
const questions = ['One', 'Two', 'Three'].map((title) => ({ title, answers: answers('a', 'b') }));
const draft = { title: 'My town', description: 'x', category_id: 1, difficulty: 'easy', questions };

/**
 * `quizzes` reads the state again on each call, so it shows changes made after `setUp`. The filter
 * by title leaves out quizzes that the test didn't send.
 */
const setUp = () => {
  const server = quietWorld();
  const quizzes = () => server.world.state.rounds.made.filter(({ name }) => name === draft.title);
  // Changes replace entire top-level fields of the draft; they aren't merged into its questions.
  const send = (changes = {}) => server.ask(11, '/quiz/create/submit', { ...draft, ...changes });
  return { ...server, quizzes, send };
};

test('a new quiz is reviewed, and then published for everyone', () => {
  const { world, send, quizzes, pass, ask } = setUp();
  expect(send()).toMatchObject({ success: true });
  // The right answer `b` was sent last and is stored first.
  expect(quizzes()).toMatchObject([{ published: false, questions: [['One', 'b', 'a'], {}, {}] }]);
  const { title, url: page } = world.state.notifications.list.at(-1) ?? {};
  expect([title, page]).toEqual([
    'Your quiz is being reviewed',
    `/edit-quiz?configId=${quizzes()[0]?.id}`,
  ]);
  // One minute more than the review takes.
  pass(11 * 60_000);
  ask(11, '/api/my-quizzes');
  expect(quizzes()).toMatchObject([{ published: true }]);
  // Searches by member, because the newest notification of all may belong to somebody else.
  const { url = '' } = world.state.notifications.list.findLast(({ userId }) => userId === 11) ?? {};
  const category = url.split('=')[1];
  expect(records(ask(11, '/api/explore', { category }).quizzes)).toContainEqual(
    expect.objectContaining({ name: draft.title }),
  );
  expect(ask(12, '/api/challenge/detail', { config_id: quizzes()[0]?.id })).toMatchObject({
    creator: { name: 'Wanjiku Kamau', quizzes: 1, is_official: false },
  });
});

test('a quiz that a member made can be opened and played', () => {
  const { send, quizzes, pass, ask } = setUp();
  send();
  const [quiz] = quizzes();
  const open = (userId: number) => ask(userId, '/api/challenge/detail', { config_id: quiz?.id });
  const play = (userId: number, { category_code }: Wire) =>
    ask(userId, '/api/mobile/quiz/start', { category_code, entry_fee: 0 });
  // The maker can open the quiz before it is published. Its code lets member 12 try to start a
  // round, so the refusal isn't caused by a missing code.
  const { category_code } = open(11);
  expect(play(12, { category_code })).toHaveProperty('error');
  pass(11 * 60_000);
  const detail = open(12);
  expect(detail).toMatchObject({ questions: 3, attempt_count: 0 });
  const round = play(12, detail);
  expect(round.config_id).toBe(quiz?.id);
  // The order of the questions isn't part of the check, only that all three are there.
  expect(records(round.questions).map(({ text }) => text)).toEqual(
    expect.arrayContaining(['One', 'Two', 'Three']),
  );
  // Starting a round is enough to be counted, as no answers were sent. The refused start before
  // publication didn't count.
  expect(open(11)).toMatchObject({ attempt_count: 1 });
});

// Each row breaks one rule of the valid draft. The last one has two answers, which is an allowed
// number, but both are marked right.
test.each([
  ['no category', { category_id: 999 }],
  ['no questions', { questions: [] }],
  ['only one answer', { questions: [{ title: 'One', answers: answers('a') }] }],
  [
    'two right answers',
    { questions: [{ title: 'One', answers: [...answers('a'), ...answers('b')] }] },
  ],
])('a quiz with %s is refused', (_, changes) => {
  const { send, quizzes } = setUp();
  expect(send(changes)).toHaveProperty('error');
  // A refusal must leave nothing behind in the state.
  expect(quizzes()).toEqual([]);
});

test('the quiz generator writes as many questions as requested, each with one right answer', () => {
  const { ask } = setUp();
  const form = { topic: 'Rivers of Kenya', category_id: 2, num_questions: 20, difficulty: 'easy' };
  const rows = records(ask(11, '/quiz/ai-generate/run', form).questions);
  expect(rows).toHaveLength(20);
  for (const { answers } of rows)
    expect(records(answers).filter(({ is_correct }) => is_correct)).toHaveLength(1);
});
