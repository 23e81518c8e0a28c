import { act, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import EventsScreen from './Events';
import FlashChallengeScreen from './FlashChallenge';

const status = jest.spyOn(api, 'getMegaEventStatus');
const flashStatus = jest.spyOn(api, 'getFlashStatus');
const spots = jest.spyOn(api, 'getFlashSpots');
jest.spyOn(api, 'getMegaEventLeaderboard').mockResolvedValue({ success: true });
jest.spyOn(api, 'getFlashLeaderboard').mockResolvedValue({});

beforeEach(() => {
  jest.clearAllMocks();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const wait = (seconds: number) => act(async () => jest.advanceTimersByTime(seconds * 1000));
const pages = { onNavigate: jest.fn(), onBack: jest.fn() };

it('counts on when the server, a second behind, still reports the event that has ended', async () => {
  const event = (total_seconds: number) => ({
    success: true,
    event_type: 'active',
    event: { id: 5, code: 'SAFARI', multiplier: 2, countdown: { total_seconds }, stats: {} },
  });
  flashStatus.mockResolvedValue({});
  status.mockResolvedValueOnce(event(90_061)).mockResolvedValueOnce(event(1));
  status.mockResolvedValue({ success: true });
  render(<EventsScreen {...pages} />);
  await wait(0);
  screen.getByLabelText('Event ends in: 1 DAYS, 1 HRS, 1 MIN, 1 SEC');
  // The clock is read, not the ticks: a phone that slept has counted nothing.
  jest.setSystemTime(Date.now() + 90_050_000);
  await wait(11);
  expect(status).toHaveBeenCalledTimes(2);
  await wait(2);
  expect(status).toHaveBeenCalledTimes(3);
  screen.getByText('No Active Events');
  await wait(60);
  expect(status).toHaveBeenCalledTimes(3);
});

it('closes a flash as soon as its places are taken, and opens it again', async () => {
  const places = (claimed: number) => ({
    max_spots: 50,
    spots_claimed: claimed,
    fill_percentage: claimed * 2,
    is_full: claimed === 50,
  });
  flashStatus.mockResolvedValue({
    active: true,
    flash: { id: 9, name: 'Evening', time_remaining_seconds: 108_000, spots: places(49) },
  });
  render(<FlashChallengeScreen {...pages} />);
  await wait(0);
  screen.getByLabelText('Ends in: 30 HRS, 0 MIN, 0 SEC');
  screen.getByText('⚡ Play Now');
  spots.mockResolvedValueOnce(places(50));
  await wait(10);
  screen.getByText('50/50 — FULL');
  screen.getByText('All Spots Taken');
  spots.mockRejectedValueOnce(new Error('Connection lost.'));
  await wait(10);
  screen.getByText('50/50 — FULL');
  spots.mockResolvedValueOnce(places(48));
  await wait(10);
  screen.getByText('⚡ Play Now');
});
