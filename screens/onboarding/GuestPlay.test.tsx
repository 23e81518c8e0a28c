/*
 * Plays a quiz of two made-up questions under fake timers, and checks what the time limit, a
 * sleeping phone and an early exit do to the calls.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { setServerTime } from '@/utils/time';
import GuestPlayScreen from './GuestPlay';

const question = (id: number) => ({
  id,
  text: `Question ${id}`,
  answers: [
    { id: id * 10, text: 'Yes' },
    { id: id * 10 + 1, text: 'No' },
  ],
});

const check = jest.spyOn(api, 'guestCheckAnswer');
const submit = jest.spyOn(api, 'guestSubmit');
const onNavigate = jest.fn();

beforeEach(() => {
  jest.useFakeTimers();
  // Has to follow useFakeTimers, so that the server time agrees with the faked clock.
  setServerTime(new Date().toUTCString(), 0);
  jest.clearAllMocks();
  jest.spyOn(api, 'guestInit').mockResolvedValue({});
  jest.spyOn(api, 'guestGetQuestions').mockResolvedValue({ questions: [question(1), question(2)] });
  // The right answer has ten times the id of its question, which is "Yes". A timeout sends -1 and
  // is wrong.
  check.mockImplementation(async (id, answer) => ({
    correct: answer === Number(id) * 10,
    correct_id: Number(id) * 10,
  }));
  submit.mockResolvedValue({});
});

/**
 * The async form also lets promises settle between timers, so pass(0) is enough to finish loading.
 */
const pass = (seconds: number) => act(() => jest.advanceTimersByTimeAsync(seconds * 1000));

async function start() {
  const view = render(<GuestPlayScreen onNavigate={onNavigate} onBack={jest.fn()} />);
  await pass(0);
  fireEvent.press(screen.getByText('Start Challenge'));
  return view;
}

it('counts a question that runs out of time, and only the first answer to each', async () => {
  await start();
  await pass(14);
  screen.getByText('0:01');
  await pass(1);
  expect(check.mock.calls).toEqual([[1, -1]]);
  await pass(1.2);
  screen.getByText('Question 2');
  await pass(4.5);
  fireEvent.press(screen.getByText('Yes'));
  fireEvent.press(screen.getByText('No'));
  await pass(1.2);
  expect(check.mock.calls).toEqual([
    [1, -1],
    [2, 20],
  ]);
  // 15 seconds for the first question and about 4.5 for the second give 19. The pauses of 1.2
  // seconds are left out.
  expect(submit).toHaveBeenCalledWith(1, 2, 19);
  expect(onNavigate).toHaveBeenCalledWith('guest-result', { score: 1, total: 2, coins: 10 });
});

it('only the open question runs out of time while the phone sleeps', async () => {
  await start();
  // Moves the clock by ten minutes without running a timer.
  jest.setSystemTime(Date.now() + 600_000);
  setServerTime(new Date().toUTCString(), 0);
  await pass(1);
  expect(check.mock.calls).toEqual([[1, -1]]);
  await pass(1.2);
  fireEvent.press(screen.getByText('No'));
  await pass(1.2);
  // The first question counts as 15 seconds, not 600, and the second still gets its own time.
  expect(submit).toHaveBeenCalledWith(0, 2, 15);
});

it('ends when the visitor leaves the screen', async () => {
  const { unmount } = await start();
  await pass(15);
  unmount();
  await pass(30);
  expect(check).toHaveBeenCalledTimes(1);
  expect(submit).not.toHaveBeenCalled();
});
