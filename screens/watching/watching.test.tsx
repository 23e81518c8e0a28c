/*
 * Tests the video page and the category switch of the learn hub, with the API calls replaced and
 * the clock faked. `open` brings the page to the point where the seconds are being counted, and
 * `waitSeconds` then moves the count. What the server would answer is set by each test, before the
 * time at which the page asks for it.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pendingReply } from '@/api/fakeFetch';
import * as tapRule from '@/platform/tapRule';
import { Unconfirmed } from '@/utils/failure';
import LearnScreen from './Learn';
import VideoDetailScreen from './LearnVideo';

/**
 * Jest moves `jest.mock` above the imports and lets its factory use outer variables only if their
 * names begin with `mock`.
 */
const mockAwake = new Set<string>();
jest.mock('expo-keep-awake', () => ({
  activateKeepAwakeAsync: async (name: string) => mockAwake.add(name),
  deactivateKeepAwake: async (name: string) => mockAwake.delete(name),
}));

const detail = jest.spyOn(api, 'getLearnVideoDetail');
const start = jest.spyOn(api, 'startLearnVideo');
const complete = jest.spyOn(api, 'completeLearnVideo');

beforeEach(() => {
  // Drops the answers along with the recorded calls, so no test inherits a reply from the one
  // before.
  for (const call of [detail, start, complete]) call.mockReset();
  jest.useFakeTimers();
});

const press = async (name: string) => {
  await act(async () => jest.advanceTimersByTime(600));
  await act(async () => fireEvent.press(screen.getByText(name)));
};
/**
 * Steps one second at a time, because `Watching` sets its next timer only after the last second
 * has rendered. A single long jump would not count them all.
 */
const waitSeconds = async (count: number) => {
  for (let index = 0; index < count; index += 1)
    await act(async () => jest.advanceTimersByTime(1000));
};

async function open(video_duration: number, videoFields: object = {}) {
  detail.mockResolvedValue({
    success: true,
    potential_reward: 15,
    is_first_watch: true,
    video: { id: 'v-4', name: 'Tomatoes', video_duration, ...videoFields },
  });
  start.mockResolvedValue({ success: true, watch_id: 'w-77' });
  render(
    <VideoDetailScreen params={{ videoId: 'v-4' }} onNavigate={jest.fn()} onBack={jest.fn()} />,
  );
  // Lets the mocked detail arrive, without which there is no button to press.
  await act(async () => {});
  await press('Start Watching');
}

// 54 of 60 is exactly 90%, and 179 of 200 is 89.5%, which rounds up to it. Without a length, the
// first second counts as 100%.
it.each([
  [60, 54],
  [200, 179],
  [10, 9],
  [0, 1],
])('for a video of %i seconds, %i are enough', async (length, enoughSeconds) => {
  // With 0 coins in the reply, the page falls back to the `potential_reward` of 15.
  complete.mockResolvedValue({ success: true, coins_earned: 0 });
  await open(length);
  await waitSeconds(enoughSeconds - 1);
  expect(complete).not.toHaveBeenCalled();
  // One second reaches the limit; the other shows that the completion isn't sent twice.
  await waitSeconds(2);
  expect(start).toHaveBeenCalledWith('v-4');
  expect(complete.mock.calls).toEqual([['w-77', enoughSeconds]]);
  screen.getByText('+15 Coins Earned!');
});

it.each([
  [5, 1],
  [0, 0],
])('with a first-watch bonus of %i, mentions it %i times', async (first_watch_bonus, times) => {
  complete.mockResolvedValue({ success: true });
  await open(10, { first_watch_bonus });
  expect(screen.queryAllByText(/^Includes .+ first-time bonus!$/)).toHaveLength(times);
  await waitSeconds(10);
  expect(screen.queryAllByText('Includes first-watch bonus!')).toHaveLength(times);
});

it('keeps the screen on while the member watches', async () => {
  complete.mockResolvedValue({ success: true });
  await open(10);
  expect(mockAwake.size).toBe(1);
  await waitSeconds(10);
  expect(mockAwake.size).toBe(0);
});

it('requests the reward even if a finger is on the screen', async () => {
  complete.mockResolvedValue({ success: true });
  await open(10);
  // Set only after `open`, which has to press a button itself. The completion that follows is
  // started by a timer, not by a tap.
  const isBlindTap = jest.spyOn(tapRule, 'isBlindTap').mockReturnValue(true);
  await waitSeconds(10);
  screen.getByText('+15 Coins Earned!');
  isBlindTap.mockRestore();
});

it('shows a reward whose reply was lost', async () => {
  await open(10);
  // The server has paid, but the answer gets lost: from now on the detail says so, and the page
  // must find out by reading it.
  complete.mockImplementationOnce(async () => {
    detail.mockResolvedValue({ success: true, already_watched_today: true });
    throw new Unconfirmed('Connection lost.');
  });
  await waitSeconds(13);
  screen.getByText('+15 Coins Earned!');
  expect(complete).toHaveBeenCalledTimes(1);
});

it('keeps the watched time until it is paid, and starts again after a refusal', async () => {
  await open(10);
  complete.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  await waitSeconds(16);
  screen.getByText('The reward for this video wasn’t paid.');
  screen.getByText('Watched 0:09 / 0:10');
  // A refusal drops the watch, so the button goes from "Try again" back to "Start Watching".
  complete.mockResolvedValueOnce({ success: false, error: 'Too short.' });
  await press('Try again');
  expect(complete.mock.calls).toEqual([
    ['w-77', 9],
    ['w-77', 9],
  ]);
  screen.getByText('Too short.');
  screen.getByText('Start Watching');
});

it('keeps the videos until those of another category are loaded', async () => {
  const hub = (name: string) => ({
    success: true,
    categories: [{ id: 'farm', name: 'Farming' }],
    videos: [{ id: 4, name }],
  });
  // Holds the second reply back, so the test can look at the page while it is loading.
  const { promise, answer } = pendingReply<unknown>();
  const stats = jest.spyOn(api, 'getLearnStats').mockResolvedValueOnce(hub('Budget') as never);
  render(<LearnScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(async () => {});
  stats.mockReturnValueOnce(promise as never);
  await press('Farming');
  expect(stats).toHaveBeenLastCalledWith('farm');
  screen.getByText('Budget');
  screen.getByText('Farming');
  await act(async () => answer(hub('Tomatoes')));
  screen.getByText('Tomatoes');
  expect(screen.queryByText('Budget')).toBeNull();
});

it('says so if the link contains no video', async () => {
  render(<VideoDetailScreen params={{}} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await act(async () => {});
  screen.getByText('No video ID');
  expect(detail).not.toHaveBeenCalled();
});
