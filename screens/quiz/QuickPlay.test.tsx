/*
 * Tests the way from a random category to a round: the spin asks for questions, falls back to
 * general knowledge, and hands over to the ready room, which counts down to play. Fake timers and
 * a fixed random number make the outcome the same on each run.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { onAlert } from '@/services/alert';
import QuickPlayScreen from './QuickPlay';
import ReadyRoomScreen from './ReadyRoom';

const start = jest.spyOn(api, 'startQuiz');
const onNavigate = jest.fn();
const titles: string[] = [];
const stop = onAlert(({ title }) => titles.push(title));
afterAll(stop);

beforeEach(() => {
  jest.useFakeTimers();
  start.mockReset();
  onNavigate.mockReset();
  titles.length = 0;
  jest.spyOn(Math, 'random').mockReturnValue(0.55);
});

/**
 * Moves time in steps, 4.7 seconds in total, so timers set after one step exist before the next.
 */
async function spin() {
  render(<QuickPlayScreen onNavigate={onNavigate} onBack={() => {}} />);
  fireEvent.press(screen.getByRole('button', { name: '⚡ Surprise me — Play' }));
  for (const ms of [2000, 900, 900, 900]) await act(() => jest.advanceTimersByTimeAsync(ms));
}

const round = { success: true, config_id: 4, questions: [{ id: 1 }] };

test('opens the ready room with the random category', async () => {
  start.mockResolvedValue(round);
  await spin();
  expect(start.mock.calls).toEqual([['kenya', 0]]);
  const params = { quizData: round, categoryName: 'Kenya', configId: 4 };
  expect(onNavigate.mock.calls).toEqual([['ready-room', params]]);
});

// In the second half both categories report success but hold no questions, which must count as a
// failure: one alert appears and the button is back.
test('uses general knowledge if the category has no questions, and says so if that has none either', async () => {
  start.mockResolvedValueOnce({ success: false, error: 'None here.' }).mockResolvedValueOnce(round);
  await spin();
  expect(start.mock.calls).toEqual([
    ['kenya', 0],
    ['general', 0],
  ]);
  expect(onNavigate.mock.calls[0]?.[1]).toMatchObject({ categoryName: 'General Knowledge' });
  screen.unmount();
  start.mockResolvedValue({ success: true, questions: [] });
  await spin();
  expect(titles).toEqual(['Could not start quiz']);
  screen.getByRole('button', { name: '⚡ Surprise me — Play' });
});

// A round that counts gets 6 seconds instead of 3. The loop checks before each second that play
// hasn't opened early.
test.each([
  [false, 3],
  [true, 6],
])('the ready room leaves time to read that a round counts: %j', async (is_awaited, from) => {
  const quizData = { ...round, is_awaited };
  const props = { configId: 4, categoryName: 'Kenya', entryFee: 0, quizData };
  render(<ReadyRoomScreen {...props} onNavigate={onNavigate} onBack={() => {}} />);
  expect(Boolean(screen.queryByText(/^This isn’t practice/))).toBe(is_awaited);
  for (let left = from; left > 0; left -= 1) {
    expect(onNavigate).not.toHaveBeenCalled();
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
  expect(onNavigate.mock.lastCall?.[0]).toBe('quiz-play');
});
