/*
 * These tests play diamond quizzes through the repository, with a fake server and a Map instead of
 * the phone's storage. An attempt lives both in memory and in one storage slot, and restart()
 * drops only the memory, so what follows it must come from storage. Attempt ids tell whether a
 * quiz was continued or started again: the fake server numbers them from 1 in each test.
 */
import { account } from '@/api/account';
import { api } from '@/api/backend';
import { storage } from '@/platform/storage';
import { quizRepository as quizzes } from './quizzes';

/**
 * Jest moves the mock factories above the imports, and lets them use outer variables only if their
 * names start with “mock”.
 */
const mockStored = new Map<string, string>();

jest.mock('@/platform/storage', () => ({
  storage: {
    get: jest.fn(async (key: string) => mockStored.get(key) ?? null),
    set: jest.fn(async (key: string, value: string) => void mockStored.set(key, value)),
    remove: jest.fn(async (key: string) => void mockStored.delete(key)),
  },
}));
jest.mock('@/api/backend', () => ({
  api: { communityQuizStart: jest.fn(), communityQuizSubmit: jest.fn() },
}));

const start = jest.mocked(api.communityQuizStart);
const submit = jest.mocked(api.communityQuizSubmit);

/**
 * Answer ids derive from the question's id: question 11 has 110 for Yes and 111 for No.
 */
const questions = [11, 12, 13].map((id) => ({
  id,
  text: `Question ${id}`,
  answers: [
    { id: id * 10, text: 'Yes' },
    { id: id * 10 + 1, text: 'No' },
  ],
}));

/** Restarts the app: only stored data is left. */
function restart(uid = 7): void {
  // The detour through another id makes this a change of member even if uid is the same, and that
  // change clears the running attempts.
  account.setMember(-1);
  account.setMember(uid);
}

beforeEach(() => {
  // Attempts start at time 0, so the system time set later is also the time that has passed.
  jest.useFakeTimers({ now: 0 });
  mockStored.clear();
  restart();
  start.mockReset();
  let attempts = 0;
  start.mockImplementation(async () => {
    attempts += 1;
    return { attempt_id: attempts, category: 'Kenya', questions };
  });
  submit.mockReset();
  submit.mockResolvedValue({ correct: 2, diamonds_awarded: 2, new_balance: 50 });
});

test('after a restart within six hours, the quiz continues at the first unanswered question', async () => {
  const { attemptId } = await quizzes.start(3);
  // The index counts from 1, so the second question has index 2.
  expect(await quizzes.answer(attemptId, 11, '110')).toMatchObject({ id: 12, index: 2, total: 3 });
  restart();
  jest.setSystemTime(6 * 3_600_000 - 1);
  expect(await quizzes.start(3)).toMatchObject({ attemptId, question: { id: 12 } });
  expect(start).toHaveBeenCalledTimes(1);
  // The limit itself is too late: an attempt is continued only while less than 21,600,000 ms have
  // passed.
  jest.setSystemTime(6 * 3_600_000);
  expect(await quizzes.start(3)).toMatchObject({ attemptId: 2, question: { id: 11 } });
});

test('only the member who started an attempt can continue it', async () => {
  const { attemptId } = await quizzes.start(3);
  // Storage still holds the attempt of member 7, but it is ignored for member 8, as its owner
  // differs.
  restart(8);
  await expect(quizzes.answer(attemptId, 11, '110')).rejects.toThrow('attempt_not_found');
  expect(await quizzes.start(3)).toMatchObject({ attemptId: 2 });
});

test('a refusal after a lost reply ends the attempt, as the server may have marked it', async () => {
  const { attemptId } = await quizzes.start(3);
  submit.mockRejectedValueOnce(new Error('Connection lost'));
  await expect(quizzes.complete(attemptId)).rejects.toThrow('Connection lost');
  // The mark that the attempt was sent is stored before the request, so it survives both the lost
  // reply and the restart. The next refusal then counts as “maybe_judged” instead of showing the
  // server's own error.
  restart();
  submit.mockResolvedValue({ success: false, error: 'Handed in already.' });
  await expect(quizzes.complete(attemptId)).rejects.toThrow('maybe_judged');
  expect(await quizzes.start(3)).toMatchObject({ attemptId: 2 });
});

test('the answers can be submitted again after too many requests', async () => {
  const { attemptId } = await quizzes.start(3);
  submit.mockRejectedValueOnce(new Error('Connection lost'));
  await expect(quizzes.complete(attemptId)).rejects.toThrow('Connection lost');
  // This error refuses only the request. The attempt stays stored and is still marked as sent,
  // although an earlier reply was lost.
  submit.mockResolvedValueOnce({ success: false, error: 'rate_limit_exceeded' });
  await expect(quizzes.complete(attemptId)).rejects.toThrow('rate_limit_exceeded');
  restart();
  await expect(quizzes.complete(attemptId)).resolves.toMatchObject({ score: 2 });
});

test('a failed submission keeps the answers for the next one', async () => {
  const { attemptId } = await quizzes.start(3);
  await quizzes.answer(attemptId, 11, '111');
  // Question 12 is skipped. The next question is the one after the answered one, not the first
  // open one, so there is none after 13.
  expect(await quizzes.answer(attemptId, 13, '130')).toBeUndefined();
  submit.mockRejectedValueOnce(new Error('Connection lost'));
  await expect(quizzes.complete(attemptId)).rejects.toThrow('Connection lost');
  restart();
  // 61.4 seconds are rounded to 61. The total of 3 comes from the attempt's questions, as the
  // reply has none.
  jest.setSystemTime(61_400);
  expect(await quizzes.complete(attemptId)).toEqual({
    score: 2,
    total: 3,
    diamondsAwarded: 2,
    newBalance: 50,
    cappedAt: undefined,
    secondsTaken: 61,
    quizName: 'Kenya',
  });
  const answers = [
    { question_id: 11, answer_id: 111 },
    { question_id: 13, answer_id: 130 },
  ];
  // Both requests have the same answers, the second time read from storage. The skipped question
  // is left out.
  expect(submit.mock.calls).toEqual([
    [attemptId, answers],
    [attemptId, answers],
  ]);
  expect(mockStored.size).toBe(0);
});

test('a new attempt starts if the server no longer knows the old one', async () => {
  const { attemptId } = await quizzes.start(3);
  // This error ends the attempt even if it was never sent before. Otherwise start would continue
  // it for up to six hours.
  submit.mockResolvedValueOnce({ success: false, error: 'attempt_not_found' });
  await expect(quizzes.complete(attemptId)).rejects.toThrow('attempt_not_found');
  expect(await quizzes.start(3)).toMatchObject({ attemptId: 2 });
});

test('submitting an older quiz keeps the one that was started later', async () => {
  const olderAttempt = await quizzes.start(3);
  // The newer attempt overwrites the older one in storage, so the older one is now only in memory.
  // Completing it must not write to or clear the slot.
  const newerAttempt = await quizzes.start(4);
  await quizzes.complete(olderAttempt.attemptId);
  restart();
  expect(await quizzes.start(4)).toMatchObject({ attemptId: newerAttempt.attemptId });
});

test('a quiz without questions fails, and the stored attempt is kept', async () => {
  const { attemptId } = await quizzes.start(3);
  // The open index of an empty list is 0 - 1 = -1, where there is no question. start throws before
  // it stores attempt 9, so attempt 1 isn't overwritten.
  start.mockResolvedValueOnce({ attempt_id: 9, questions: [] });
  await expect(quizzes.start(4)).rejects.toThrow('no_questions');
  expect(await quizzes.start(3)).toMatchObject({ attemptId });
});

test('without storage the quiz can still be played', async () => {
  // beforeEach doesn't undo these rejections, so tests added below this one would also run without
  // storage.
  jest.mocked(storage.get).mockRejectedValue(new Error('full'));
  jest.mocked(storage.set).mockRejectedValue(new Error('full'));
  const { attemptId } = await quizzes.start(3);
  await quizzes.answer(attemptId, 11, '110');
  await expect(quizzes.complete(attemptId)).resolves.toMatchObject({ score: 2 });
});
