import { quizDetail, quizPlay } from './quizProps';
import type { Frame } from './row';

const go = jest.fn();
const forward = jest.fn();
const frame = (params: object) => ({ go, forward, back: () => {}, params }) as unknown as Frame;
const answers = [{ question_id: 1, answer_id: 2 }];

test.each([
  [{ quizData: { attempt_id: '7' } }, answers, { attemptId: 7, answers, seconds: 95 }],
  [{}, answers, undefined],
  [{ attemptId: 7 }, [], undefined],
])('a play with %j opens its result, which hands in what there is', (params, given, round) => {
  quizPlay(frame({ ...params, categoryName: 'Sports' })).onComplete(8, 10, given, 95, 1);
  const counted = { score: 8, open: 1, total: 10, categoryName: 'Sports', configId: undefined };
  expect(forward.mock.lastCall.slice(0, 2)).toEqual(['quiz-result', { ...counted, round }]);
});

test('without params a quiz page shows the sample, at a price that members pay', () => {
  expect(quizDetail(frame({})).config).toMatchObject({ name: 'General Knowledge', entry_fee: 0.5 });
});
