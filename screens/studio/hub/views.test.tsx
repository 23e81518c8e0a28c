/*
 * Tests the hub through the real `CreatorStudioScreen`, plus a few pure functions directly. Only
 * the backend and the clipboard are replaced: a test puts replies into `replies` by path, opens a
 * view through its tab and checks the texts on screen. A path without a reply fails like a lost
 * connection, so each test sets up just the data it is about, and the other parts of the screen
 * have to cope with failure.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { RefreshControl } from 'react-native';
import { api } from '@/api/backend';
import { toClip } from '@/member-frame/data/clips';
import * as clipboard from '@/platform/clipboard';
import CreatorStudioScreen from '@/screens/studio/CreatorStudioScreen';
import { figures } from '@/services/headerFigures';
import { tierProgress } from '@/utils/creatorTiers';
import { pause } from '@/utils/pause';
import { clipsFor, fmtNum } from './Feed';
import { currentRungIndex } from './Tiers';

jest.mock('@/platform/clipboard');

const go = jest.fn();
/**
 * The replies are looked up at the time of each request, so a test can change them between two
 * loads.
 */
const replies: Record<string, unknown> = {};

beforeEach(() => {
  go.mockReset();
  // Empties the object in place, because it is a constant that all tests share.
  for (const path of Object.keys(replies)) delete replies[path];
  const answer = async (path: string) => {
    // Stands for a request that never got through, in contrast to a reply with `success: false`,
    // which arrives but refuses.
    if (replies[path] === undefined) throw new Error('No connection');
    return replies[path] as never;
  };
  jest.spyOn(api, 'read').mockImplementation(answer);
  jest.spyOn(api, 'call').mockImplementation(answer);
});

/**
 * Gives pending replies time to arrive and lets React apply the resulting updates inside `act`.
 */
const settle = () => act(async () => pause(20));

async function open(view: RegExp) {
  render(<CreatorStudioScreen onNavigate={go} />);
  await settle();
  await show(view);
}

/**
 * Presses a tab of the screen that is already open, so what has been loaded stays, unlike with
 * `open`.
 */
async function show(view: RegExp) {
  fireEvent.press(screen.getByRole('tab', { name: view }));
  await settle();
}

/**
 * Accepts a text that occurs more than once, since the same amount can stand in several places.
 */
const expectTexts = (...texts: (string | RegExp)[]) => {
  for (const text of texts) expect(screen.queryAllByText(text)).not.toHaveLength(0);
};

// Goes by taskers alone, unlike the ladder rungs below. A negative or unreadable number falls back
// to the lowest tier.
test.each([
  [-1, 'Rookie'],
  [Number.NaN, 'Rookie'],
  [2, 'Rookie'],
  [3, 'Hustler'],
  [10, 'Pro'],
  [49, 'Boss'],
  [500, 'Legend'],
])('a creator with %d taskers is a %s', (taskers, name) =>
  expect(tierProgress(taskers).name).toBe(name),
);

// One count below its threshold holds the creator back: 49 views miss the 50 for rung 1, and 9,999
// views miss the 10,000 for rung 4 although clips and referrals suffice.
test.each([
  [3, 49, 0, 0],
  [12, 600, 2, 1],
  [50, 9_999, 25, 3],
  [50, 10_000, 25, 4],
])('%d clips, %d views and %d referrals are enough for rung %d', (clips, views, referrals, rung) =>
  expect(currentRungIndex({ clips, views, referrals })).toBe(rung),
);

test('sorts the best clips of the week by likes, without those that the server leaves out', () => {
  const clips = [
    { id: 1, likes: 5 },
    { id: 2, likes: 9, is_top: false },
    { id: 3, likes: 7 },
  ].map((clip) => toClip(clip));
  // Clip 2 has the most likes but is dropped for `is_top: false`. Clips without the flag stay,
  // which leaves 7 likes before 5.
  expect(clipsFor('top', clips).map(({ id }) => id)).toEqual([3, 1]);
  // Thousands are cut to one decimal, and a whole number loses it: 2,000 becomes "2k", not "2.0k".
  expect([999, 1_500, 2_000, 12_345].map(fmtNum)).toEqual(['999', '1.5k', '2k', '12.3k']);
});

test('shows the announced reward for each action of a friend, or the one from the server', async () => {
  const funnel = { funnel_signups: 7, funnel_pools_joined: 3, funnel_task_applications: 5 };
  replies['/api/studio/stats'] = { taskers: 1, ...funnel };
  await open(/^Rewards/);
  expectTexts('0 gold', '70 gold', '$0.06', '$0.50');
  // The second `open` renders a new screen, which then loads the changed stats.
  screen.unmount();
  // The 7 signups showed as 70 gold before, 10 for each. Now the server's 60 takes precedence.
  replies['/api/studio/stats'] = { taskers: 1, ...funnel, funnel_paid: { signups: 60 } };
  await open(/^Rewards/);
  expectTexts('60 gold', '$0.00');
});

test('shows cash as cleared only if the wallet does, and keeps it if the next load fails', async () => {
  replies['/api/studio/stats'] = { earnings: 10, referral_code: 'JAMBO1' };
  await open(/^Rewards/);
  // The stats alone give the earned $10.00. Without a wallet reply, none of it may be called
  // cleared.
  expectTexts('$10.00', '$10.00 / $100.00', 'Could not load your cleared cash.');
  expect(screen.queryByText('CLEARED')).toBeNull();

  replies['/api/studio/wallet'] = { payout: { available_usd: 4, pending_usd: 6 } };
  fireEvent.press(screen.getByText('Try again'));
  await settle();
  expectTexts('$4.00', '$6.00');

  // Turns each earlier success into a refusal, so the amounts checked afterwards can only come
  // from the previous load.
  for (const path of Object.keys(replies)) replies[path] = { success: false, error: 'Not now' };
  // Calls the handler directly in place of a pull gesture.
  act(() => screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  await settle();
  expectTexts('$10.00', '$4.00', '$6.00', 'Could not load your cleared cash.');
});

test('an empty reply doesn’t show $0.00', async () => {
  replies['/api/studio/stats'] = {};
  await open(/^Studio/);
  expectTexts('Could not load your figures.');
  expect(screen.queryByText('$0.00')).toBeNull();
});

test('shows the usual prizes of a contest if the server leaves them out, and highlights only the member', async () => {
  replies['/api/studio/contests'] = {
    contests: [
      {
        name: 'March run',
        state: 'active',
        leaderboard: [
          { name: 'Yousuf', taskers: 4, prize: 12.5 },
          { name: 'You', prize: 0 },
        ],
      },
    ],
  };
  await open(/^Studio/);
  // The reply names neither a pool nor a number of winners, so these are the app's own defaults.
  expectTexts('March run', /^\$500 prize pool split across 10 winners/);
  // The reply has no end date either, so no remaining days may appear.
  expect(screen.queryByText(/d left/)).toBeNull();
  await show(/^Contest/);
  expectTexts('LIVE', 'March run -- $500 across 10 winners', '$12.50', '--');
  // Searches the serialised style for the weight 800, which works however deeply the styles are
  // nested.
  const bold = (name: string) => JSON.stringify(screen.getByText(name).props.style).includes('800');
  expect([bold('Yousuf'), bold('You')]).toEqual([false, true]);
});

test('a topic opens its page or the recorder, and shows the same reward everywhere', async () => {
  const topic = { id: 4, name: 'First withdrawal', reward_amount: 120 };
  replies['/api/studio/todays-hand'] = { items: [topic] };
  await open(/^Challenges/);
  fireEvent.press(screen.getByText('120 Gold'));
  fireEvent.press(screen.getByText('Record this'));
  // Compares only the fields given here, so the topic may gain others when it is read.
  const challenge = expect.objectContaining(topic);
  expect(go.mock.calls).toEqual([
    ['studio-challenge-detail', { challenge }],
    ['studio-record', { challenge }],
  ]);
});

test('shows a like only if the server has accepted it', async () => {
  replies['/api/studio/feed'] = { clips: [{ id: 7, likes: 999, topic_name: 'My shop' }] };
  await open(/^Creator feed/);
  // The refusal must leave the count at 999. Once the server accepts, its own count of 1,000 is
  // shown.
  replies['/api/studio/like'] = { success: false, error: 'Not now' };
  fireEvent.press(screen.getByText('999 likes'));
  await settle();
  expectTexts('999 likes');
  replies['/api/studio/like'] = { success: true, liked: true, likes: 1_000 };
  await act(async () => pause(600));
  fireEvent.press(screen.getByText('999 likes'));
  await settle();
  expectTexts('1,000 liked');
});

test('copies a link, because only people who open it count', async () => {
  await open(/^Studio/);
  expect(screen.queryByText('Copy link')).toBeNull();
  // `figures` is shared by the whole module and isn't reset in `beforeEach`, so the code remains
  // set after this test.
  act(() => figures.set({ ...figures.get(), referralCode: 'JAMBO1' }));
  fireEvent.press(screen.getByText('Copy link'));
  await settle();
  expect(clipboard.copyToClipboard).toHaveBeenCalledWith(
    expect.stringMatching(/^https?:.*\?ref=JAMBO1$/),
  );
  expectTexts('Copied');
});
