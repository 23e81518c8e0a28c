/*
 * Tests the bonus pages and the summary behind them, with the backend and the image picker
 * replaced by mocks. Most tests set the replies with mockApi, then either load the summary and
 * pass it to buildCards or listPayments, or render a page with open and tap it with press. Both
 * mocked api methods are shared by the tests, so a test has to set the replies it needs before it
 * loads anything. The page tests are about timing: failed loads, late replies and a question that
 * must come before sending.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import { earnApi, loadEarnSummary } from '@/member-frame/data/earn';
import { pickImage } from '@/member-frame/kit/media';
import { pageCache } from '@/services/pageCache';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import ChatBonusPage from './ChatBonus';
import CreatorSubmitPage from './CreatorSubmit';
import EarnHub from './EarnHub';
import { buildCards, listPayments } from './programmes';

// Jest hoists these mocks above the imports, so the pages and the data layer get the fake api too.
jest.mock('@/api/backend', () => ({ api: { call: jest.fn(), read: jest.fn() } }));
jest.mock('@/member-frame/kit/media', () => ({ pickImage: jest.fn() }));

const alerts = collectAlerts();

const props = { onNavigate: jest.fn(), onBack: jest.fn(), onBalanceChange: jest.fn() };
/**
 * A role and name that match nothing make the query throw, so a missing button fails the test
 * here. The async act lets the promises that the tap starts settle before the next expectation.
 */
const press = (name: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name })));

/**
 * The empty act gives the first loads time to settle, so that a test sees the page with its data.
 */
async function open(page: ReactElement) {
  render(page);
  await act(async () => undefined);
}

/** Calls without a reply in `replies` fail. */
function mockApi(replies: { bonus?: object; earn?: object }) {
  // The path decides whether a call succeeds, but a successful reply carries both objects, each
  // under its own key.
  jest.mocked(api.read).mockImplementation(async (path) => {
    const isChat = path.includes('chat-bonus');
    if (!(isChat ? replies.bonus : replies.earn)) throw new Error('Session expired');
    return { ok: true, success: true, ...replies };
  });
}

// Each row holds the server's bonus, the expected part of the progress and the pill. In the first,
// 7 / 5 = 1.4, so the share isn't capped at 1. With 0 required the divisor is 10, so 4 friends
// give 0.4. In the third, 3 - 2 leaves one friend, in the singular.
test.each([
  [{ required: 5, friends_qualified: 7 }, { share: 1.4, label: '7 of 5 friends' }, undefined],
  [{ required: 0, friends_qualified: 4 }, { share: 0.4, label: '4 of 0 friends' }, undefined],
  [{ required: 3, friends_qualified: 2 }, { toGo: '1 friend to go' }, undefined],
  [{ state: 'paid' }, undefined, 'Paid'],
  [{ state: 'paid', paid_at: new Date().toISOString() }, undefined, 'Paid Today'],
])('shows the progress of the chat bonus: %j', async (bonus, progress, pill) => {
  mockApi({ bonus });
  // The earn call fails here, as it has no reply, yet the summary must still load with the chat
  // bonus in it.
  const [card] = buildCards(await loadEarnSummary(), jest.fn());
  if (progress) expect(card?.progress).toMatchObject(progress);
  else expect(card?.progress).toBeUndefined();
  expect(card?.pill).toBe(pill);
});

test('lists what was paid, but nothing that is still in review', async () => {
  // One entry of each kind counts as paid: the approved claim and the video with earnings. The
  // submitted claim, the video without earnings and the bonus that is ready but not paid must all
  // stay off the list.
  const claims = [
    { id: 1, state: 'approved', amount: 20 },
    { id: 2, state: 'submitted', amount: 20 },
  ];
  const videos = [
    { clip_id: 1, title: 'Nairobi', earned_kes: 1500 },
    { clip_id: 2, state: 'submitted' },
  ];
  mockApi({ bonus: { state: 'ready', amount_usd: 5 }, earn: { engagement: {}, claims, videos } });
  const payments = listPayments(await loadEarnSummary());
  expect(payments.map(({ label, amount }) => `${label} ${amount}`)).toEqual([
    'Engagement Bonus KSh 20',
    'Video: Nairobi KSh 1,500',
  ]);
});

test('doesn’t call a programme done, empty or gone because it can’t be loaded', async () => {
  // The earn call fails while the chat bonus is paid. The one programme that did load is done,
  // which must not be read as all of them being done.
  mockApi({ bonus: { state: 'paid', amount_usd: 5 } });
  await open(<EarnHub {...props} />);
  expect(screen.getByText('Some rewards could not load just now.')).toBeOnTheScreen();
  expect(screen.queryByText('You have done them all. Well done.')).toBeNull();
  // Chat is paid and engagement has used 20 of its 20 KSh, so the video card is what remains to be
  // offered after the retry.
  mockApi({ bonus: { state: 'paid' }, earn: { engagement: { cap_kes: 20, used_kes: 20 } } });
  await press('Try again');
  expect(screen.getByText('Create a video about Brivano')).toBeOnTheScreen();
  // From here both calls fail. Dropping the cache makes the page load again, and the cards it
  // already had must survive that failure.
  mockApi({});
  await act(async () => pageCache.invalidate());
  expect(screen.getByText('Create a video about Brivano')).toBeOnTheScreen();
});

test('doesn’t offer a paid chat bonus again because of an older reply', async () => {
  const readyBonus = { state: 'ready', amount_usd: 5, required: 3 };
  mockApi({ bonus: readyBonus });
  await open(<ChatBonusPage {...props} />);
  const paidReply = { ok: true, bonus: { ...readyBonus, state: 'paid' } };
  jest.mocked(api.call).mockResolvedValue(paidReply);
  // The test holds this reply back and releases it with answer, after the claim has gone through.
  const { promise: slowReply, answer } = pendingReply<object>();
  // The order matters: the next read gets the slow reply, and the reads after it get the paid one.
  jest.mocked(api.read).mockReturnValueOnce(slowReply).mockResolvedValue(paidReply);
  // The refresh has to start before the claim, so that its reply is older than the claim although
  // it arrives later.
  await act(async () => screen.UNSAFE_getByProps({ refreshing: false }).props.onRefresh());
  await press('Claim $5');
  expect(screen.getByText('Paid')).toBeOnTheScreen();
  // The late reply still says ready. If the page took it over, the claim button would come back.
  await act(async () => answer({ ok: true, bonus: readyBonus }));
  expect(screen.getByText('Paid')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Claim $5' })).toBeNull();
});

test('asks before it sends a screenshot, as one tap in the gallery can pick the wrong photo', async () => {
  const video = { clip_id: 1, state: 'approved', views_state: 'none' };
  mockApi({ earn: { engagement: {}, videos: [video] } });
  const submit = jest.spyOn(earnApi, 'submitViews').mockResolvedValue(undefined as never);
  jest.mocked(pickImage).mockResolvedValue({ data: 'photo' } as never);
  await open(<CreatorSubmitPage {...props} />);
  await press('Passed 1,000 views? Add a screenshot');
  // The picture has been chosen by now, but nothing may be sent until the alert is answered.
  expect(submit).not.toHaveBeenCalled();
  await answerAlert(alerts, 'Send');
  expect(submit).toHaveBeenCalledWith(1, 'photo');
});
