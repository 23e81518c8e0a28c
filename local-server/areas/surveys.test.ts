/** @jest-environment node */

import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { bucketBalance } from './diamonds';

const ANNE = 11;

test('a survey is paid once, if every question has a valid answer', () => {
  const { world, ask } = quietWorld();
  const gold = () => bucketBalance(world, ANNE, 'promo');
  const before = gold();
  // One survey has this type, so the first entry is the one with a reward of 20.
  const [survey] = records(ask(ANNE, '/api/surveys', { type: 'product' }).surveys);
  const id = String(survey?.id);
  const form = record(ask(ANNE, '/api/surveys/:id', {}, { id }).survey);
  const submit = (answers: object) => ask(ANNE, '/surveys/:id/submit', { answers }, { id });
  // Picks the first option of each question, under the question's id.
  const answers = Object.fromEntries(
    records(form.questions).map(({ id: key, options }) => [key, [options].flat()[0]]),
  );

  // The first case answers nothing. The second changes one answer to a text that isn't among the
  // options.
  for (const wrongAnswers of [{}, { ...answers, 1: 'Gold' }]) {
    expect(submit(wrongAnswers)).toHaveProperty('error');
  }
  expect(gold()).toBe(before);
  // The second round repeats the call: it succeeds as well, but the balance below grows by one
  // reward.
  for (const _ of [1, 2]) expect(submit(answers)).toEqual({ success: true });
  expect(gold()).toBe(before + Number(survey?.reward_amount));
  const answered = records(ask(ANNE, '/api/surveys').surveys).filter(({ completed }) => completed);
  expect(answered.map((one) => String(one.id))).toEqual([id]);
});
