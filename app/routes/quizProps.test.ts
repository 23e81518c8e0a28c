/*
 * Tests the quiz props functions without rendering a screen: each case builds a small frame, calls
 * quizPlay or quizDetail and looks at what comes back or what the mocks received. The submission
 * is a spy on the api object, so a case can choose the server's answer. The mocks are shared by
 * the whole module and are emptied before each case.
 */
import { api } from '../../api/backend';
import { Unanswered } from '../../utils/failure';
import { quizDetail, quizPlay } from './quizProps';
import type { Frame } from './row';

const go = jest.fn();
const forward = jest.fn();
/**
 * Holds just the members these tests need; the double cast lets it pass as a Frame.
 */
const frame = (params: object) => ({ go, forward, back: () => {}, params }) as unknown as Frame;
const answers = [{ question_id: 1, answer_id: 2 }];
const submit = jest.spyOn(api, 'submitQuiz');

beforeEach(() => {
  go.mockClear();
  forward.mockClear();
  // A reset also drops the answer set by the previous case, which mockClear would keep.
  submit.mockReset();
  // Keeps the warnings of failed submissions out of the test output.
  jest.spyOn(console, 'warn').mockReturnValue(undefined);
});

const won = { coins_earned: 5, kes_won: 40, jackpot_won: true, jackpot_coins: 100 };
const nothing = { coinsEarned: 0, kesWon: 0, jackpotWon: false, jackpotCoins: 0 };

const round = { attemptId: 7, answers, seconds: 95 };

test.each([
  [
    'accepts, by its own count',
    () => Promise.resolve({ ...won, score: 9 }),
    { score: 9, coinsEarned: 5, kesWon: 40, jackpotCoins: 100 },
  ],
  [
    'refuses',
    () => Promise.resolve({ success: false, error: 'Too late.', coins_earned: 2 }),
    { score: 8, refused: 'Too late.' },
  ],
  ['can not be reached', () => Promise.reject(new Unanswered()), { score: 8, unsure: round }],
])('the result opens when the server %s', async (_, answer, told) => {
  submit.mockImplementation(answer as typeof api.submitQuiz);
  // The attempt id is text inside quizData, while the submission is expected to carry the number
  // 7, so this also covers the conversion.
  const { onComplete } = quizPlay(frame({ quizData: { attempt_id: '7' }, categoryName: 'Sports' }));
  await onComplete(8, 10, answers, 95);
  expect(submit).toHaveBeenCalledWith(7, answers, 95);
  const [key, params] = forward.mock.lastCall;
  expect(key).toBe('quiz-result');
  expect(params).toMatchObject({ total: 10, categoryName: 'Sports', ...told });
  if (!('coinsEarned' in told)) expect(params.coinsEarned).toBeUndefined();
});

// Each row breaks one half of the condition for submitting: the first has answers but no attempt,
// the second an attempt but no answers.
test.each([
  ['without an attempt', {}, answers],
  ['without answers', { attemptId: 7 }, []],
])('a play %s is not submitted', async (_, params, given) => {
  await quizPlay(frame(params)).onComplete(0, 10, given, 95);
  expect(submit).not.toHaveBeenCalled();
  expect(forward.mock.lastCall[1]).toMatchObject(nothing);
});

test('without params a quiz page shows the sample, at a price that members pay', () => {
  expect(quizDetail(frame({})).config).toMatchObject({ name: 'General Knowledge', entry_fee: 0.5 });
});
