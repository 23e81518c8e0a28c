/*
 * Checks what a finished round hands to the result page, and what the detail page shows without
 * params.
 */
import type { ScreenProps } from '@/utils/routes';
import { quizDetail, quizPlay } from './quizProps';

const onForward = jest.fn();
/**
 * Holds just the props that the tested functions use in these cases.
 */
const propsWith = (params: object) => ({ onForward, params }) as unknown as ScreenProps;
const answers = [{ question_id: 1, answer_id: 2 }];

// A round needs both an attempt and answers. The id '7' inside `quizData` becomes the number 7,
// while a missing id or an empty list leaves `round` undefined.
test.each([
  [
    { quizData: { attempt_id: '7' }, entryFee: 1 },
    answers,
    { attemptId: 7, answers, seconds: 95, entryFee: 1 },
  ],
  [{}, answers, undefined],
  [{ attemptId: 7 }, [], undefined],
])('opens the result for %j, which submits the answers that there are', (params, picks, round) => {
  quizPlay(propsWith({ ...params, categoryName: 'Sports' })).onComplete(8, 10, picks, 95, 1);
  const counted = { score: 8, open: 1, total: 10, categoryName: 'Sports', configId: undefined };
  expect(onForward).toHaveBeenLastCalledWith('quiz-result', { ...counted, round });
});

test('shows the sample quiz with a real price if there are no params', () => {
  expect(quizDetail(propsWith({})).config).toMatchObject({
    name: 'General Knowledge',
    entry_fee: 0.5,
  });
});
