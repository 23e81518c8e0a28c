/*
 * Renders the task page on a faked backend and a fake clock, and checks what it shows and asks
 * while a member applies for a task. A test queues replies by path, opens the page and presses
 * buttons by their accessible names; `api.call` and `api.read` draw from the same queues. Replies
 * for the first load must be queued before the page opens, and those for a reload after it, or the
 * first load would take them. Alerts gather in one shared list, which tests read from the end or
 * empty first.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { leavePage } from '@/member-frame/kit/forms/useLeave';
import { collectAlerts } from '@/services/testing/alerts';
import { ReadFailed } from '@/utils/failure';
import TaskDetailScreen from './TaskDetail';

const alerts = collectAlerts();

const APPLY = '/api/tasks/apply';
const QUIZ = {
  success: true,
  attempt_id: 4,
  quiz: { questions: [{ id: 1, text: 'Two and two?', answers: [{ id: 1, text: 'Four' }] }] },
};

/**
 * Replies that wait for each path, oldest first. A request takes one away, so a path that is asked
 * twice needs two entries.
 */
const replies: Record<string, object[]> = {};

beforeEach(() => {
  jest.useFakeTimers();
  // The object lives as long as the module, so replies that one test left over would answer
  // requests in the next.
  for (const path of Object.keys(replies)) delete replies[path];
  // A path without a waiting reply answers `{}`, which is an empty reply and not a failure. An
  // entry may also be a promise: the async function waits for it, so a test can hold a reply back
  // or reject it.
  const answer = async (path: string) => replies[path]?.shift() ?? {};
  jest.spyOn(api, 'call').mockImplementation(answer as never);
  jest.spyOn(api, 'read').mockImplementation(answer as never);
});

const go = jest.fn();

/**
 * `task` goes inside the reply's task and can replace its id or name, while `fields` go next to
 * it, where the reply says whether the member joined or can apply.
 */
async function open(task: object, diamonds: number, fields: object = {}) {
  await openWith({ task: { id: 7, name: 'Captions', ...task }, ...fields }, diamonds);
}

/**
 * Takes the whole reply, so a test can also send a bare task without the object around it.
 */
async function openWith(detail: object, diamonds: number) {
  replies['/api/tasks/detail'] = [detail];
  // The first request for the wallet gets the diamonds, the second gets zero, and later ones get
  // `{}`.
  replies['/api/coin/wallet'] = [{ balance_earned: diamonds }, { balance_earned: 0 }];
  const frame = { onNavigate: go, onBack() {}, onBalanceChange() {} };
  render(<TaskDetailScreen {...frame} params={{ taskId: 7 }} />);
  // Advancing by 0 ms lets waiting promises settle inside `act`, so the loaded page is rendered
  // before the test goes on.
  await act(() => jest.advanceTimersByTimeAsync(0));
}

async function press(name: string) {
  // `getByRole` throws if no button has exactly this name, so a press also checks the button's
  // title.
  fireEvent.press(screen.getByRole('button', { name }));
  await act(() => jest.advanceTimersByTimeAsync(400));
}

/**
 * The entry's own id, 9, differs from the task's id, 7, so the two can't be mixed up unnoticed.
 */
const BEGUN = { tasks: [{ id: 9, task_id: 7, state: 'qualifying' }] };

/** Confirms the question about the fee. */
async function pay() {
  // The second button is the one that confirms. Without an alert nothing is pressed, and the test
  // fails at its next expectation.
  await act(async () => alerts.at(-1)?.buttons?.[1]?.onPress?.());
  await act(() => jest.advanceTimersByTimeAsync(400));
}

test('lets a member who started the quiz apply again, and says what it may cost', async () => {
  replies[APPLY] = [QUIZ];
  replies['/api/tasks/my-tasks'] = [BEGUN];
  // With 0 diamonds and a fee of 20 the bar would offer to earn diamonds. A fee that may be paid
  // already keeps the button to apply.
  await open({}, 0, { already_joined: true, can_participate: false });
  await press('Apply — 20 diamonds');
  expect(alerts.at(-1)?.message).toMatch(/fee: 20 Diamonds\s+You may have paid already/);
  await pay();
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
});

test('asks before the member leaves a paid quiz, until the answers are submitted', async () => {
  replies[APPLY] = [QUIZ];
  let judge = (_: object) => {};
  // The promise runs its function at once, so `judge` is already the resolver here. Until it is
  // called, the page stays between sent answers and their result.
  replies['/api/tasks/quiz-complete'] = [new Promise<object>((done) => (judge = done))];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  const loss = /you can’t come back to it, and you lose the 20 diamonds\./;
  expect(alerts.at(-1)?.message).toMatch(loss);
  await pay();
  const onLeave = jest.fn();
  leavePage(onLeave, false);
  expect(alerts.at(-1)?.message).toMatch(loss);
  expect(onLeave).not.toHaveBeenCalled();
  await press('A. Four');
  // With the 400 ms from `press`, this gets past the only question and sends the answers. Leaving
  // is then free, although the result is still held back.
  await act(() => jest.advanceTimersByTimeAsync(800));
  leavePage(onLeave, false);
  expect(onLeave).toHaveBeenCalled();
  judge({ success: true, passed: true });
  await act(() => jest.advanceTimersByTimeAsync(0));
  expect(screen.getByText("You're in!")).toBeOnTheScreen();
});

test('doesn’t say that diamonds are missing if they could not be loaded', async () => {
  replies['/api/tasks/detail'] = [{ task: { id: 7, name: 'Captions' } }];
  // A failed load leaves the diamonds undefined, which must not be treated like a balance of 0.
  replies['/api/coin/wallet'] = [Promise.reject(new ReadFailed())];
  render(
    <TaskDetailScreen onNavigate={go} onBack={go} onBalanceChange={go} params={{ taskId: 7 }} />,
  );
  await act(() => jest.advanceTimersByTimeAsync(0));
  screen.getByRole('button', { name: 'Apply — 20 diamonds' });
  expect(screen.queryByText(/^Need/)).toBeNull();
});

test('removes the timer of a question together with it', async () => {
  const [question] = QUIZ.quiz.questions;
  replies[APPLY] = [{ ...QUIZ, quiz: { questions: [question, { ...question, id: 2 }] } }];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await pay();
  await press('A. Four');
  await act(() => jest.advanceTimersByTimeAsync(800));
  expect(screen.getByText(/^Q2\/2/)).toBeOnTheScreen();
  // Queries can't find elements that stay on the page after their component is gone.
  expect(JSON.stringify(screen.toJSON()).match(/"timer"/g)).toHaveLength(1);
});

test('charges nothing for a microtask if today’s fee has been paid', async () => {
  await open({ application_cost: 2, day_paid: true, has_quiz: false }, 0);
  // A string matches only an element's whole text, so this looks for the cost standing alone.
  expect(screen.queryByText('2')).toBeNull();
  expect(screen.queryByText(/^The entry cost is spent/)).toBeNull();
});

test('names the fee again before it repeats an application after a lost reply', async () => {
  // The first reply says neither success nor failure, so the page can't know whether the fee was
  // taken. The second one answers the repeated application.
  replies[APPLY] = [{}, QUIZ];
  await open({}, 20);
  // Queued after opening, so the first load can't use them. Nine copies leave enough for repeated
  // look-ups.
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

test('starts a quiz that arrived after the member left, without another application', async () => {
  let answer = (_: object) => {};
  replies[APPLY] = [new Promise<object>((done) => (answer = done))];
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await pay();
  // The application is still waiting for its reply here, so the quiz arrives when no page is
  // mounted.
  screen.unmount();
  answer(QUIZ);
  await act(() => jest.advanceTimersByTimeAsync(0));
  // `toMatchObject` compares the length of arrays, so there must be exactly two buttons; `{}`
  // accepts whatever the second one holds.
  expect(alerts.at(-1)).toMatchObject({ title: 'Done', buttons: [{ text: 'Later' }, {}] });

  // No reply to an application is queued any more. Another one would get `{}`, so the quiz below
  // can only be the one that was kept.
  replies['/api/tasks/my-tasks'] = [BEGUN, BEGUN];
  await open({}, 0);
  expect(screen.getByText('Paid')).toBeOnTheScreen();
  await press('Start the quiz — already paid');
  expect(screen.getByText('Two and two?')).toBeOnTheScreen();
  // Once the kept quiz has been started, leaving uses it up, and the next visit must not offer it
  // again.
  screen.unmount();
  await open({}, 0);
  expect(screen.queryByText(/^Start the quiz/)).toBeNull();
});

test('shows why the server refused the answers, and loads the task again', async () => {
  replies[APPLY] = [QUIZ];
  replies['/api/tasks/quiz-complete'] = [{ success: false, error: 'This task was closed.' }];
  replies['/api/tasks/my-tasks'] = Array(9).fill({ tasks: [] });
  await open({}, 20);
  await press('Apply — 20 diamonds');
  await pay();
  // Emptied in place, because the collector keeps adding to this same array. Without the question
  // about the fee, the check below can demand exactly one alert.
  alerts.length = 0;
  const closed = { task: { id: 7, name: 'Captions' }, can_participate: false };
  // The first load allowed applying. The button can only disappear if the page asks for the task
  // again.
  replies['/api/tasks/detail'] = Array(9).fill(closed);
  await press('A. Four');
  await act(() => jest.advanceTimersByTimeAsync(800));
  expect(alerts).toMatchObject([{ title: 'Quiz Not Passed', message: 'This task was closed.' }]);
  expect(screen.getByText('Captions')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
});

// The wording of the reason decides which button appears and where it leads.
test.each([
  ['You still need this first: Open microtasks first.', 'Open microtasks', 'l0-gate'],
  ['You still need this first: Tech badge.', 'See the badges', 'badges'],
])('“%s” comes with a button that helps', async (gate_reason, button, page) => {
  await open({}, 20, { can_participate: false, gate_reason });
  await press(button);
  expect(go).toHaveBeenCalledWith(page);
});

test('shows what the member still needs if the reply is only the task', async () => {
  replies['/api/tasks/my-tasks'] = [{ tasks: [] }];
  const locked = { gate_status: 'locked', gate_missing: ['Tech badge'] };
  // 50 diamonds cover the fee of 20, so only the missing badge can hide the button.
  await openWith({ id: 7, name: 'Captions', ...locked }, 50);
  expect(screen.getByText('Tech badge')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
});

// The last row has no list at all, so the page can't tell whether the member has applied, and
// offers a retry instead of a payment.
test.each([
  ['a place on it', { tasks: [{ task_id: 7, state: 'active' }] }, "You're in!"],
  ['a place that was lost', { tasks: [{ task_id: 7, state: 'rejected' }] }, 'Captions'],
  ['no list of their tasks', {}, 'Try again'],
])('doesn’t ask a member with %s to pay if the reply is only the task', async (_, mine, text) => {
  replies['/api/tasks/my-tasks'] = [mine];
  await openWith({ id: 7, name: 'Captions' }, 50);
  expect(screen.getByText(text)).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Apply/ })).toBeNull();
});

test.each([
  [{}, 'Auto-verified', 'Platform task · auto-verified'],
  [{ is_escrow_funded: true }, 'Escrow funded', 'Reviewed by the client'],
])('says who checks and pays for the work: %j', async (task, funds, reviewer) => {
  await open(task, 0);
  // `getByText` throws if the text is missing, so these two calls are the checks.
  screen.getByText(funds);
  screen.getByText(reviewer);
});

test('loads the task again if the reply has neither a quiz nor a place', async () => {
  // Success alone isn't enough: without a quiz or a place the page reports an error, and the
  // reload then finds the place.
  replies[APPLY] = [{ success: true }];
  await open({}, 20);
  alerts.length = 0;
  replies['/api/tasks/detail'] = [{ task: { id: 7, name: 'Captions' }, already_joined: true }];
  replies['/api/tasks/my-tasks'] = [{ tasks: [{ task_id: 7, state: 'active' }] }];
  await press('Apply — 20 diamonds');
  await pay();
  expect(alerts.at(-1)).toMatchObject({ title: 'Error', message: 'Could not apply' });
  screen.getByText("You're in!");
});
