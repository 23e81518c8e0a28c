import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { leavePage } from '../../member-frame/kit/forms/useLeave';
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
  for (const path of Object.keys(replies)) delete replies[path];
  const answer = async (path: string) => replies[path]?.shift() ?? {};
  jest.spyOn(api, 'call').mockImplementation(answer as never);
  jest.spyOn(api, 'read').mockImplementation(answer as never);
});

const go = jest.fn();

async function open(task: object, diamonds: number, more: object = {}) {
  await openWith({ task: { id: 7, name: 'Captions', ...task }, ...more }, diamonds);
}

async function openWith(detail: object, diamonds: number) {
  replies['/api/tasks/detail'] = [detail];
  replies['/api/coin/wallet'] = [{ balance_earned: diamonds }, { balance_earned: 0 }];
  const frame = { onNavigate: go, onBack() {}, onBalanceChange() {} };
  render(<TaskDetailScreen {...frame} params={{ taskId: 7 }} />);
  await act(() => jest.advanceTimersByTimeAsync(0));
}

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await act(() => jest.advanceTimersByTimeAsync(400));
}

const BEGUN = { tasks: [{ id: 9, task_id: 7, state: 'qualifying' }] };

/** Presses the second button of the question, which names the fee. */
async function pay() {
  await act(async () => alerts.at(-1)?.buttons?.[1]?.onPress?.());
  await act(() => jest.advanceTimersByTimeAsync(400));
}

test('who has begun the quiz can apply again, and reads what that may cost', async () => {
  replies[APPLY] = [QUIZ];
  replies['/api/tasks/my-tasks'] = [BEGUN];
  await open({}, 0, { already_joined: true, can_participate: false });
  await press('Apply — 20 diamonds');
  expect(alerts.at(-1)?.message).toMatch(/fee: 20 Diamonds\s+You may have paid already/);
  await pay();
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
});

test('a quiz that was paid for is given up only after a question, until it is handed in', async () => {
  replies[APPLY] = [QUIZ];
  let judge = (_: object) => {};
  replies['/api/tasks/quiz-complete'] = [new Promise<object>((done) => (judge = done))];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  const loss = /Leaving gives up this quiz and the 20 diamonds\./;
  expect(alerts.at(-1)?.message).toMatch(loss);
  await pay();
  const away = jest.fn();
  leavePage(away, false);
  expect(alerts.at(-1)?.message).toMatch(loss);
  expect(away).not.toHaveBeenCalled();
  await press('A. Four');
  await act(() => jest.advanceTimersByTimeAsync(800));
  leavePage(away, false);
  expect(away).toHaveBeenCalled();
  judge({ success: true, passed: true });
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(screen.getByText("You're in!")).toBeOnTheScreen();
});

test('the clock of a question goes with it', async () => {
  const [question] = QUIZ.quiz.questions;
  replies[APPLY] = [{ ...QUIZ, quiz: { questions: [question, { ...question, id: 2 }] } }];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await pay();
  await press('A. Four');
  await act(() => jest.advanceTimersByTimeAsync(800));
  expect(screen.getByText(/^Q2\/2/)).toBeOnTheScreen();
  // Queries don't find what has lost its component and is drawn all the same.
  expect(JSON.stringify(screen.toJSON()).match(/"timer"/g)).toHaveLength(1);
});

test('a microtask whose fee is paid for the day costs nothing more', async () => {
  await open({ application_cost: 2, day_paid: true, has_quiz: false }, 0);
  expect(screen.queryByText('2')).toBeNull();
  expect(screen.queryByText(/^The entry cost is spent/)).toBeNull();
});

test('after a lost answer only a press that names the fee applies again', async () => {
  replies[APPLY] = [{}, QUIZ];
  await open({}, 20);
  replies['/api/tasks/my-tasks'] = Array(9).fill(BEGUN);
  await press('Apply — 20 diamonds');
  expect(alerts.at(-1)?.message).not.toMatch(/paid already/);
  await pay();
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  expect(alerts.at(-1)?.title).toBe('Not confirmed yet');
  await press('Apply — 20 diamonds');
  expect(alerts.at(-1)?.message).toMatch(/fee: 20 Diamonds\s+You may have paid already/);
  await pay();
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
});

test('a quiz that came after its page was left is begun without another application', async () => {
  let answer = (_: object) => {};
  replies[APPLY] = [new Promise<object>((done) => (answer = done))];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await pay();
  screen.unmount();
  answer(QUIZ);
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(alerts.at(-1)).toMatchObject({ title: 'Done', buttons: [{ text: 'Later' }, {}] });

  replies['/api/tasks/my-tasks'] = [BEGUN, BEGUN];
  await open({}, 0);
  expect(screen.getByText('Paid')).toBeOnTheScreen();
  await press('Start the quiz — already paid');
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
  screen.unmount();
  await open({}, 0);
  expect(screen.queryByText(/^Start the quiz/)).toBeNull();
});

test('answers that nobody judged are not told as a failed quiz', async () => {
  replies[APPLY] = [QUIZ];
  replies['/api/tasks/quiz-complete'] = [{ success: false, error: 'This task was closed.' }];
  replies['/api/tasks/my-tasks'] = Array(9).fill({ tasks: [] });
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await pay();
  alerts.length = 0;
  const closed = { task: { id: 7, name: 'Captions' }, can_participate: false };
  replies['/api/tasks/detail'] = Array(9).fill(closed);
  await press('A. Four');
  await act(() => jest.advanceTimersByTimeAsync(800));
  const message = 'This task was closed.\n\nYou have no place on this task.';
  expect(alerts).toMatchObject([{ title: 'Quiz Not Counted', message }]);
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

test('a task that comes alone says itself what the member still needs', async () => {
  replies['/api/tasks/my-tasks'] = [{ tasks: [] }];
  const locked = { gate_status: 'locked', gate_missing: ['Tech badge'] };
  await openWith({ id: 7, name: 'Captions', ...locked }, 50);
  expect(screen.getByText('Tech badge')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
});

test.each([
  ['a place on it', { tasks: [{ task_id: 7, state: 'active' }] }, "You're in!"],
  ['a place that was lost', { tasks: [{ task_id: 7, state: 'rejected' }] }, 'Captions'],
  ['no list of their tasks', {}, 'Try again'],
])('nobody with %s is offered to pay when the task comes alone', async (_, mine, shown) => {
  replies['/api/tasks/my-tasks'] = [mine];
  await openWith({ id: 7, name: 'Captions' }, 50);
  expect(screen.getByText(shown)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
});
