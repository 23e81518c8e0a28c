/*
 * Checks the peer task screens against faked replies, and the rules for which actions a task
 * offers. The spies on `api.call` and `api.read` take the place of the server: a test queues
 * replies in the order the screen asks for them, then looks at the screen, the alerts and the
 * recorded requests. The clock is fake too, so work that waits for a timer moves on only when a
 * test lets time pass.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import CommunityTaskDetailScreen from './CommunityTaskDetail';
import PostCommunityTaskScreen from './PostCommunityTask';
import { rightsFor, toPeerTask } from './peerTask';

const alerts = collectAlerts();

const call = jest.spyOn(api, 'call');
const read = jest.spyOn(api, 'read');
const nothing = () => undefined;

beforeEach(() => {
  jest.useFakeTimers();
  // A reset also drops queued one-time replies, so those that a test leaves unused can't reach the
  // next one.
  call.mockReset();
  read.mockReset();
});

/**
 * Advancing the clock inside `act` lets pending promises settle and React render. `pass(0)` is
 * enough for a reply that waits for no delay.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(0);
}

test('ignores a task id from a chat card that would change the request’s path', async () => {
  const taskId = '../../community-tasks/12/approve?';
  render(<CommunityTaskDetailScreen params={{ taskId }} onBack={nothing} />);
  await pass(0);
  expect(screen.getByText('Task not found')).toBeOnTheScreen();
  // Both lists must be empty: the id has to be turned down before the first request, not because
  // of a reply.
  expect([...read.mock.calls, ...call.mock.calls]).toEqual([]);
});

test('shows the task’s new state if it can no longer be cancelled', async () => {
  const task = { id: 12, name: 'Read my letter', is_poster: true };
  // The first read offers `Cancel Task` on an open task. Later reads say `in_progress`, as if the
  // task had moved on while the member was looking at it.
  read
    .mockResolvedValueOnce({ success: true, task: { ...task, state: 'open' } })
    .mockResolvedValue({ success: true, task: { ...task, state: 'in_progress' } });
  call.mockResolvedValue({ success: false, error: 'Not now' });
  render(<CommunityTaskDetailScreen params={{ taskId: 12 }} onBack={nothing} />);
  await pass(0);
  await press('Cancel Task');
  // The confirming button is the last one in the alert, and the request goes out only from there.
  act(() => alerts[0]?.buttons.at(-1)?.onPress?.());
  await pass(0);
  expect(alerts.at(-1)).toMatchObject({ title: 'Error', message: 'Not now' });
  expect(screen.queryByRole('button', { name: 'Cancel Task' })).toBeNull();
  // For a poster, `in_progress` allows approving but not cancelling, so the change of buttons
  // shows that the new state was loaded.
  expect(screen.getByRole('button', { name: 'Approve & Pay' })).toBeEnabled();
});

test('posts and charges for a task only once if the reply is lost', async () => {
  const task = { id: 1, name: 'Read my letter' };
  // The first read is the list before posting, with id 1 only. The check after the lost reply is
  // lost as well. The next check finds id 2, which has the same name but wasn't in the first list,
  // so it counts as the posted task.
  read
    .mockResolvedValueOnce({ tasks: [task] })
    .mockRejectedValueOnce(new Unconfirmed('Connection lost.'))
    .mockResolvedValue({ tasks: [task, { ...task, id: 2 }] });
  call.mockRejectedValue(new Unconfirmed('Connection lost.'));
  render(<PostCommunityTaskScreen onNavigate={nothing} onBack={nothing} />);
  fireEvent.changeText(screen.getByLabelText('Task Title *'), ' Read my letter ');
  fireEvent.changeText(screen.getByLabelText('Description *'), 'One page');
  // Must be sent as 1200: the separator goes and the fraction is cut off, where rounding would
  // give 1201.
  fireEvent.changeText(screen.getByLabelText('Coin Reward *'), '1,200.7');
  await press('Post Task');
  await pass(3_000);
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });
  await press('Post Task');
  expect(alerts.at(-1)).toMatchObject({ title: 'Task Posted!' });
  // Compares the whole list of calls, so a second request from the second press would fail the
  // test.
  expect(call.mock.calls).toEqual([
    [
      '/community-tasks/create',
      { name: 'Read my letter', description: 'One page', task_type: 'other', coin_reward: 1200 },
    ],
  ]);
  expect(screen.getByLabelText('Task Title *').props.value).toBe('');
});

// Each row holds a state, the member's flags as the server sends them, and the actions expected,
// in the order of the keys that `rightsFor` returns. Empty flags mean a member who is neither
// poster nor helper and hasn't applied.
test.each([
  ['open', { is_poster: true }, ['canCancel']],
  ['open', {}, ['canApply']],
  ['open', { user_applied: true }, []],
  ['in_progress', { is_helper: true }, ['canDispute']],
  ['in_progress', { is_poster: true }, ['canApprove', 'canDispute']],
  ['submitted', { is_poster: true }, ['canApprove', 'canDispute']],
  ['submitted', { is_helper: true }, ['canDispute']],
  ['submitted', {}, []],
  ['disputed', { is_poster: true }, []],
])('in state %s, offers %j the actions %j', (state, role, offered) => {
  const actions = rightsFor(toPeerTask({ state, ...role }));
  expect(Object.entries(actions).flatMap(([name, isOffered]) => (isOffered ? name : []))).toEqual(
    offered,
  );
});
