import { api } from '../../api/backend';
import { quizDetail, quizPlay } from './quizProps';
import type { Frame } from './row';

const go = jest.fn();
const frame = (params: object) => ({ go, back: () => {}, params }) as unknown as Frame;
const submit = jest.spyOn(api, 'submitQuiz');

beforeEach(() => {
  go.mockClear();
  submit.mockReset();
  jest.spyOn(console, 'warn').mockReturnValue(undefined);
});

const won = { coins_earned: 5, kes_won: 40, jackpot_won: true, jackpot_coins: 100 };
const nothing = { coinsEarned: 0, kesWon: 0, jackpotWon: false, jackpotCoins: 0 };

test.each([
  ['accepts', () => Promise.resolve(won), { coinsEarned: 5, kesWon: 40, jackpotCoins: 100 }],
  ['refuses', () => Promise.resolve({ success: false, coins_earned: 2 }), { coinsEarned: 2 }],
  ['can not be reached', () => Promise.reject(new Error('offline')), nothing],
])('the result opens when the server %s', async (_, answer, figures) => {
  submit.mockImplementation(answer as typeof api.submitQuiz);
  const { onComplete } = quizPlay(frame({ quizData: { attempt_id: '7' }, categoryName: 'Sports' }));
  await onComplete(8, 10, ['a'], 95);
  expect(submit).toHaveBeenCalledWith(7, ['a'], 95);
  const result = { score: 8, total: 10, categoryName: 'Sports', ...figures };
  expect(go.mock.calls).toEqual([['quiz-result', expect.objectContaining(result)]]);
});

test.each([
  ['without an attempt', {}, ['a']],
  ['without answers', { attemptId: 7 }, []],
])('a play %s is not submitted', async (_, params, answers) => {
  await quizPlay(frame(params)).onComplete(0, 10, answers, 95);
  expect(submit).not.toHaveBeenCalled();
  expect(go).toHaveBeenCalledWith('quiz-result', expect.objectContaining(nothing));
});

test('without params a quiz page shows the sample, which is paid for as quiz 1', () => {
  const { config, onPlay } = quizDetail(frame({}));
  expect(config).toMatchObject({ name: 'General Knowledge', entry_fee: 50 });
  onPlay(1);
  expect(go).toHaveBeenCalledWith('pay-entry', { configId: 1, quiz: undefined });
});
