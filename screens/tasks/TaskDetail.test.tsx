import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { heardAlerts } from '../../services/testing/alerts';
import TaskDetailScreen from './TaskDetail';

const alerts = heardAlerts();

const APPLY = '/api/tasks/apply';
const QUIZ = {
  success: true,
  attempt_id: 4,
  quiz: { questions: [{ id: 1, text: 'Two and two?', answers: [{ id: 1, text: 'Four' }] }] },
};

const replies: Record<string, object[]> = {};

beforeEach(() => {
  jest.useFakeTimers();
  const answer = async (path: string) => replies[path]?.shift() ?? {};
  jest.spyOn(api, 'call').mockImplementation(answer as never);
  jest.spyOn(api, 'read').mockImplementation(answer as never);
});

const go = jest.fn();

async function open(task: object, diamonds: number, more: object = {}) {
  replies['/api/tasks/detail'] = [{ task: { id: 7, name: 'Captions', ...task }, ...more }];
  replies['/api/coin/wallet'] = [{ balance_earned: diamonds }, { balance_earned: 0 }];
  const frame = { onNavigate: go, onBack() {}, onBalanceChange() {} };
  render(<TaskDetailScreen {...frame} params={{ taskId: 7 }} />);
  await act(() => jest.advanceTimersByTimeAsync(0));
}

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await act(() => jest.advanceTimersByTimeAsync(400));
}

test('a quiz that is paid for goes on without diamonds and without a word on the fee', async () => {
  replies[APPLY] = [QUIZ];
  await open({ participant_id: 9 }, 0);
  await press('Continue the quiz — already paid');
  expect(alerts).toEqual([]);
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
});

test('a microtask whose fee is paid for the day costs nothing more', async () => {
  await open({ application_cost: 2, day_paid: true, has_quiz: false }, 0);
  expect(screen.queryByText('2')).toBeNull();
  expect(screen.queryByText(/^The entry cost is spent/)).toBeNull();
});

test('an answer that says nothing leaves the way to the attempt open', async () => {
  replies[APPLY] = [{}, QUIZ];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await act(async () => alerts[0]?.buttons?.[1]?.onPress?.());
  await act(() => jest.advanceTimersByTimeAsync(400));
  expect(alerts.at(-1)?.title).toBe('No answer yet');
  await press('Try again — you pay once');
  await act(async () => alerts.at(-1)?.buttons.at(-1)?.onPress?.());
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
});

test('answers that nobody judged are not told as a failed quiz', async () => {
  replies[APPLY] = [QUIZ];
  replies['/api/tasks/quiz-complete'] = [{ success: false, error: 'This task was closed.' }];
  await open({ participant_id: 9 }, 0);
  await press('Continue the quiz — already paid');
  replies['/api/tasks/detail'] = [{ task: { id: 7, name: 'Captions' }, can_participate: false }];
  await press('A. Four');
  await act(() => jest.advanceTimersByTimeAsync(800));
  expect(alerts).toMatchObject([{ title: 'Quiz Not Counted', message: 'This task was closed.' }]);
  await act(async () => alerts[0]?.buttons?.[0]?.onPress?.());
  expect(screen.getByText('Captions')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
});

test.each([
  ['You still need this first: Open microtasks first.', 'Open microtasks', 'l0-gate'],
  ['You still need this first: Tech badge.', 'See the badges', 'badges'],
])('"%s" comes with the way there', async (gate_reason, button, page) => {
  await open({}, 20, { can_participate: false, gate_reason });
  await press(button);
  expect(go).toHaveBeenCalledWith(page);
});
