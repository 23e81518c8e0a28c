/*
 * Drives the real posting screen through its form, with spies in place of the two API methods, so
 * that a post can fail in a chosen way. One test loses the reply to a post that did arrive, and
 * expects a second visit to find the task instead of sending it again. The other ends the session,
 * and expects a plain failure. Time is faked, so waiting happens only through `pass`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { SessionExpired } from '@/api/account';
import { api } from '@/api/backend';
import PostTaskScreen from '@/screens/employer/PostTask';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';

const alerts = collectAlerts();

const call = jest.spyOn(api, 'call');
const read = jest.spyOn(api, 'read');

beforeEach(() => jest.useFakeTimers());

/**
 * Advancing inside `act` lets React apply the state changes that timers and promises cause on the
 * way.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

async function press(name: string | RegExp) {
  fireEvent.press(screen.getByRole('button', { name }));
  await pass(1_000);
}

async function fillForm() {
  render(<PostTaskScreen onNavigate={() => undefined} onBack={() => undefined} />);
  fireEvent.changeText(screen.getByLabelText('Task title'), ' Label photos ');
  fireEvent.changeText(screen.getByLabelText('Description'), 'One word for each picture.');
  await press('Continue');
  fireEvent.changeText(screen.getByLabelText('Pay per completion ($)'), '12.50');
  fireEvent.changeText(screen.getByLabelText('Number of workers needed'), '10');
  fireEvent.press(screen.getByRole('tab', { name: 'Research' }));
  await press('Continue');
  await press('Review & Confirm');
}

test('doesn’t post a task twice if the reply was lost, even if the page is opened again', async () => {
  const tasks = [{ id: 1, name: 'Label photos' }];
  // While this is true, reads of the task list fail once a post was sent. Reads before the post
  // still work.
  let isDown = true;
  read.mockImplementation(async (path) => {
    if (path === '/api/tasks/categories') return { categories: ['Research'] };
    if (isDown && call.mock.calls.length > 0) throw new Unconfirmed('Connection lost.');
    return { tasks };
  });
  call.mockImplementation(async () => {
    // The new task has the same name as task 1, so a matching name alone doesn't prove that the
    // post arrived.
    tasks.push({ id: 2, name: 'Label photos' });
    throw new Unconfirmed('Connection lost.');
  });
  await fillForm();
  await press(/^Fund/);
  await pass(3_000);
  expect(alerts.at(-1)).toMatchObject({ title: 'Not confirmed yet' });
  isDown = false;
  screen.unmount();
  // Fills in the same task again but doesn't press "Fund": the next alert must come from the task
  // list.
  await fillForm();
  expect(alerts.at(-1)).toMatchObject({ message: 'Your task “Label photos” was posted.' });
  await act(async () => alerts.at(-1)?.buttons[0]?.onPress?.());
  expect(alerts.at(-1)).toMatchObject({
    title: 'Task Posted',
    message: '"Label photos" has been posted with $143.75 in escrow.',
  });
  expect(screen.queryByRole('button', { name: /^Fund/ })).toBeNull();
  // Exactly one call, although the form was filled in twice.
  expect(call.mock.calls).toEqual([
    [
      '/api/tasks/create',
      {
        name: 'Label photos',
        description: 'One word for each picture.',
        per_activity_amount: 12.5,
        funded_count: 10,
        gate_tier: 'L1',
      },
    ],
  ]);
});

test('says that a task was not posted if the session had ended', async () => {
  read.mockImplementation(async (path) =>
    path === '/api/tasks/categories' ? { categories: ['Research'] } : { tasks: [] },
  );
  call.mockRejectedValueOnce(new SessionExpired());
  await fillForm();
  await press(/^Fund/);
  await pass(10_000);
  expect(alerts.at(-1)).toMatchObject({ message: 'Session expired' });
});
