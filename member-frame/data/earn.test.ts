/*
 * Checks how replies about the chat bonus and the earn programmes become post counts, statuses,
 * totals and error messages. Nothing reaches a server: `api.read` is mocked for loading and
 * `callWithFiles` for sending forms, so each test sets the reply first and then calls the real
 * functions.
 */
import { api } from '@/api/backend';
import { callWithFiles } from '@/api/files';
import { FileContent } from '@/utils/callBody';
import { earnApi, engagementPosts, loadEarnSummary } from './earn';

jest.mock('@/api/backend', () => ({ api: { call: jest.fn(), read: jest.fn() } }));
jest.mock('@/api/files');

const read = jest.mocked(api.read);
const send = jest.mocked(callWithFiles);
const picture = new FileContent('picked.jpg');

/**
 * A part that is left out makes its read reject, which `loadEarnSummary` turns into an undefined
 * part, as these tests pass no earlier summary.
 */
function mockReplies({ bonus, earn }: { bonus?: object; earn?: object }) {
  read.mockImplementation(async (path) => {
    const part = path.includes('chat-bonus') ? bonus : earn;
    if (!part) throw new Error('Session expired');
    return path.includes('chat-bonus') ? { ok: true, bonus } : { earn };
  });
}

const engagement = { per_post_kes: 20, cap_kes: 200, used_kes: 30 };
const claims = [{ state: 'submitted' }];

// With 20 a post, 30 used is 1.5 posts and rounds to 2. A price of 0 counts as 1. A cap of 5
// rounds to 0 posts, which gives "active" even though a claim is submitted.
test.each([
  [{ per_post_kes: 0, cap_kes: 200, used_kes: 40 }, { done: 40, cap: 200 }, 'review'],
  [engagement, { done: 2, cap: 10 }, 'review'],
  [{ ...engagement, used_kes: 200 }, { done: 10, cap: 10 }, 'done'],
  [{ ...engagement, cap_kes: 5 }, { done: 2, cap: 0 }, 'active'],
  [{ ...engagement, cap_kes: 0 }, { done: 2, cap: 0 }, 'active'],
])('counts engagement in posts: %j', async (data, posts, status) => {
  mockReplies({ earn: { engagement: data, claims } });
  expect(engagementPosts(await earnApi.get())).toEqual(posts);
  expect((await loadEarnSummary()).engagementStatus).toBe(status);
});

test('the video bonus is done when one video has passed both reviews, even if others are under review', async () => {
  const halfReviewed = { state: 'approved', views_state: 'submitted' };
  mockReplies({ earn: { engagement, videos: [halfReviewed] } });
  expect((await loadEarnSummary()).videoStatus).toBe('review');
  mockReplies({
    earn: { engagement, videos: [halfReviewed, { state: 'approved', views_state: 'approved' }] },
  });
  expect((await loadEarnSummary()).videoStatus).toBe('done');
});

test('the summary counts only programmes that could be loaded', async () => {
  mockReplies({ bonus: { state: 'ready', amount_usd: 5, amount_local: 650 } });
  expect(await loadEarnSummary()).toMatchObject({ activeCount: 1, readyUsd: 5, readyLocal: 650 });
  // A paid bonus counts as done, so the two are engagement and videos, which both come from the
  // one `earn` reply.
  mockReplies({ bonus: { state: 'paid', amount_usd: 5 }, earn: { engagement } });
  expect(await loadEarnSummary()).toMatchObject({ activeCount: 2, readyUsd: 0 });
  mockReplies({});
  expect(await loadEarnSummary()).toMatchObject({ activeCount: 0, bonus: undefined });
});

test('a refusal shows the server’s message, or a general one', async () => {
  send.mockResolvedValueOnce({ error: 'closed', message: 'The programme is closed.' });
  await expect(earnApi.submitEngagement('x', picture)).rejects.toThrow('The programme is closed.');
  send.mockResolvedValueOnce({ error: 'closed' });
  await expect(earnApi.submitEngagement('x', picture)).rejects.toThrow('That could not be done.');
  // No reply at all isn't a refusal, so the message is about the connection.
  send.mockResolvedValueOnce(undefined as never);
  await expect(earnApi.submitViews(1, picture)).rejects.toThrow(
    'Check your connection and try again.',
  );
});
