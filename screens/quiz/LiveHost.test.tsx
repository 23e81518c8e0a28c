/*
 * Checks that a second press on "Next Question →" doesn't skip a question after a lost reply, and
 * that a refusal reaches the host as an alert. The screen polls the faked status, so the test
 * moves the quiz on by changing that reply.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { bvAlert } from '@/services/alert';
import { Unconfirmed } from '@/utils/failure';
import LiveHostScreen from './LiveHost';

jest.mock('@/services/alert');

const readStatus = jest.spyOn(api, 'getLiveQuizStatus');
const next = jest.spyOn(api, 'nextLiveQuestion');

beforeEach(() => jest.useFakeTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
/**
 * The eight leaders have no names: the screen must show five of them, each as "Member".
 */
const momentAt = (questionIndex: number) => ({
  state: 'live',
  current_question_index: questionIndex,
  total_questions: 10,
  leaderboard: Array.from({ length: 8 }, (_, rank) => ({ rank: rank + 1, score: 0 })),
});

test('skips no question after a lost reply', async () => {
  readStatus.mockResolvedValue(momentAt(0));
  next.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  render(<LiveHostScreen params={{ quizId: 5 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass(0);
  expect(screen.getAllByText('Member')).toHaveLength(5);
  fireEvent.press(screen.getByText('Next Question →'));
  await pass(1000);
  // The lost request did reach the server: the index is now 1, above the 0 of the first press. The
  // second press must notice this and send nothing, so the count of requests stays at one.
  readStatus.mockResolvedValue(momentAt(1));
  fireEvent.press(screen.getByText('Next Question →'));
  await pass(3000);
  screen.getByText('Q2/10');
  expect(next).toHaveBeenCalledTimes(1);
  expect(bvAlert).not.toHaveBeenCalled();

  next.mockResolvedValue({ error: 'That was the last question.' });
  await pass(1000);
  fireEvent.press(screen.getByText('Next Question →'));
  await pass(0);
  expect(bvAlert).toHaveBeenCalledWith('Error', 'That was the last question.');
});
