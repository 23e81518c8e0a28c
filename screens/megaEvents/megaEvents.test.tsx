/*
 * Renders the three event screens against mocked backend calls and a fake clock, and checks what a
 * member sees as time passes. Each test first sets the replies, then renders a screen, then moves
 * the clock with `wait` and looks at the text or at the calls made. Replies queued with a `Once`
 * method are used up in order before the standing reply applies, so the order of the set-up lines
 * is the order of the requests. The mocks are shared by all tests.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pause } from '@/utils/pause';
import { setServerTime } from '@/utils/time';
import EventLeaderboardScreen from './EventLeaderboard';
import EventsScreen from './Events';
import FlashChallengeScreen from './FlashChallenge';

/**
 * Until a test gives these three spies a reply, they call the real method, so a reply has to be
 * set before the render.
 */
const status = jest.spyOn(api, 'getMegaEventStatus');
const flashStatus = jest.spyOn(api, 'getFlashStatus');
const spots = jest.spyOn(api, 'getFlashSpots');
/**
 * `clearAllMocks` forgets the recorded calls but not the replies, so these defaults last until a
 * test replaces them.
 */
const board = jest.spyOn(api, 'getMegaEventLeaderboard').mockResolvedValue({ success: true });
const flashBoard = jest.spyOn(api, 'getFlashLeaderboard').mockResolvedValue({});

beforeEach(() => {
  jest.clearAllMocks();
  jest.useFakeTimers();
  // Has to follow `useFakeTimers`, so that the server's time is taken from the same mocked clock
  // that the tests move.
  setServerTime(new Date().toUTCString(), 0);
});

/**
 * The async `act` also lets promises settle after the timers have run. `wait(0)` therefore shows
 * the replies that come at once.
 */
const wait = (seconds: number) => act(async () => jest.advanceTimersByTime(seconds * 1000));
const frame = { onNavigate: jest.fn(), onBack: jest.fn() };

it('continues if the server, a second behind, still sends an event that has ended', async () => {
  // Builds the same event each time with another number of seconds left.
  const event = (total_seconds: number) => ({
    success: true,
    event_type: 'active',
    event: { id: 5, code: 'SAFARI', multiplier: 2, countdown: { total_seconds }, stats: {} },
  });
  flashStatus.mockResolvedValue({});
  // 90,061 seconds are 86,400 + 3,600 + 60 + 1, so each unit of the countdown shows 1. The second
  // reply still has one second to go.
  status.mockResolvedValueOnce(event(90_061)).mockResolvedValueOnce(event(1));
  status.mockResolvedValue({ success: true });
  render(<EventsScreen {...frame} />);
  await wait(0);
  screen.getByLabelText('Event ends in: 1 DAYS, 1 HRS, 1 MIN, 1 SEC');
  // A phone that was asleep has run no timers, so only the clock counts.
  jest.setSystemTime(Date.now() + 90_050_000);
  // 90,061 − 90,050 leaves 11 seconds, which the next wait uses up.
  setServerTime(new Date().toUTCString(), 0);
  await wait(11);
  // The end of the countdown caused the second request, whose reply starts another countdown of
  // one second.
  expect(status).toHaveBeenCalledTimes(2);
  await wait(2);
  expect(status).toHaveBeenCalledTimes(3);
  screen.getByText('No Active Events');
  await wait(60);
  // Without an event there is no countdown, so a whole minute passes without a request.
  expect(status).toHaveBeenCalledTimes(3);
});

it('includes the seconds that the other requests of the page took', async () => {
  const event = { id: 5, code: 'SAFARI', countdown: { total_seconds: 60 } };
  status.mockResolvedValue({ success: true, event_type: 'active', event });
  // The flash reply takes five seconds while the event's reply is there at once: 60 − 5 leaves the
  // 55 expected below.
  flashStatus.mockImplementation(() => pause(5_000).then(() => ({})));
  render(<EventsScreen {...frame} />);
  await wait(0);
  await wait(5);
  screen.getByLabelText('Event ends in: 0 DAYS, 0 HRS, 0 MIN, 55 SEC');
});

it('closes a flash challenge as soon as its spots are taken, and opens it again', async () => {
  // With 50 spots, each one is 2 percent: 49 claimed gives 98, and 50 gives 100 and a full
  // challenge.
  const spotsOf = (claimed: number) => ({
    max_spots: 50,
    spots_claimed: claimed,
    fill_percentage: claimed * 2,
    is_full: claimed === 50,
  });
  flashStatus.mockResolvedValue({
    active: true,
    flash: { id: 9, name: 'Evening', time_remaining_seconds: 108_000, spots: spotsOf(49) },
  });
  flashBoard.mockResolvedValueOnce({ leaders: [{ rank: 1, name: 'Amina', payout: 24 }] });
  render(<FlashChallengeScreen {...frame} />);
  await wait(0);
  screen.getByText('🏆 Flash Leaderboard');
  // 108,000 seconds are 30 hours. Without a box for days, the hours go past 24.
  screen.getByLabelText('Ends in: 30 HRS, 0 MIN, 0 SEC');
  screen.getByText('⚡ Play Now');
  spots.mockResolvedValueOnce(spotsOf(50));
  await wait(10);
  screen.getByText('50/50 — FULL');
  screen.getByText('All Spots Taken');
  // A failed request for the spots must leave the last known numbers in place.
  spots.mockRejectedValueOnce(new Error('Connection lost.'));
  await wait(10);
  screen.getByText('50/50 — FULL');
  spots.mockResolvedValueOnce(spotsOf(48));
  await wait(10);
  screen.getByText('⚡ Play Now');
});

it('loads a flash challenge again when it starts, and not before', async () => {
  // Not a whole number of seconds, so a countdown that rounds down would ask too early.
  const start = Date.now() + 2_700;
  const start_time = new Date(start).toISOString();
  flashStatus.mockResolvedValueOnce({ upcoming: { id: 9, name: 'Evening', start_time } });
  let askedAt = 0;
  flashStatus.mockImplementation(async () => {
    askedAt = Date.now();
    return {};
  });
  render(<FlashChallengeScreen {...frame} />);
  await wait(0);
  await wait(4);
  // Also fails if there was no second request, as `askedAt` would still be 0.
  expect(askedAt).toBeGreaterThanOrEqual(start);
});

it('keeps a leaderboard that can’t be loaded again, and removes it when its event is over', async () => {
  const leaders = [{ rank: 1, name: 'Amina', payout: 24 }];
  // The standing reply for mega events. The rejection queued next comes before it, so both boards
  // fail at first.
  board.mockResolvedValue({ success: false, error: 'No event runs.' });
  board.mockRejectedValueOnce(new Error('Connection lost.'));
  flashBoard.mockRejectedValueOnce(new Error('Connection lost.'));
  flashBoard.mockResolvedValueOnce({ leaders });
  render(<EventLeaderboardScreen onBack={jest.fn()} />);
  await wait(0);
  screen.getByText('Something went wrong');
  await wait(30);
  screen.getByText('Amina');
  // A mega event begins, but the member stays on the leaderboard they are reading.
  board.mockResolvedValueOnce({ success: true, leaderboard: [{ rank: 1, name: 'Brian' }] });
  flashBoard.mockRejectedValueOnce(new Error('Connection lost.'));
  await wait(30);
  screen.getByText('Amina');
  // An empty list is an answer, unlike the rejection before it, so the old leaders have to go.
  flashBoard.mockResolvedValueOnce({ leaders: [] });
  await wait(30);
  screen.getByText('No Active Event');
});
