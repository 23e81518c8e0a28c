/*
 * Renders the task room with faked requests and checks what it keeps or hides when some of them
 * fail. The checklist must not lose the client's steps, and the page must not promise escrow
 * against the server's word.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { comeBack } from '@/services/testing/comeBack';
import TaskRoomScreen from './TaskRoom';

test('keeps the task’s steps in the checklist if the member comes back without a connection', async () => {
  const detail = { task: { id: 7, name: 'Captions' }, instructions: ['Watch it', 'Write it down'] };
  const read = jest
    .spyOn(api, 'read')
    .mockImplementation(async (path) => (path === '/api/tasks/detail' ? detail : {}));
  const save = jest.spyOn(api, 'call').mockResolvedValue({ success: true });
  render(<TaskRoomScreen params={{ taskId: 7 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await screen.findByText('Watch it');
  // From here on each read fails, so the steps can only come from the earlier load.
  read.mockRejectedValue(new Error('Connection lost.'));
  await comeBack();
  await act(async () => fireEvent.press(screen.getByRole('checkbox', { name: 'Watch it' })));
  // The second argument of the last save is its body. It must hold both steps, not just the one
  // that was ticked.
  expect(save.mock.lastCall?.[1]).toMatchObject({
    todos: [
      { text: 'Watch it', done: true },
      { text: 'Write it down', done: false },
    ],
  });
});

test.each([
  ['hides an empty checklist', [], false],
  ['shows a saved checklist', [{ id: 1, text: 'Watch it', done: true }], true],
])('%s if the task’s steps could not be loaded', async (_, todos, isShown) => {
  jest.spyOn(api, 'read').mockImplementation(async (path) => {
    if (path === '/api/tasks/detail') throw new Error('Connection lost.');
    return { todos };
  });
  // The task in the params lets the page open although its details fail to load.
  const params = { taskId: 7, task: { name: 'Captions', state: 'active' } };
  render(<TaskRoomScreen params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await screen.findByText('Task brief');
  expect(screen.queryByLabelText('New to-do') !== null).toBe(isShown);
});

test('says that the pay is in escrow, unless the server says that it isn’t', async () => {
  const task = { id: 7, name: 'Captions', reward: 5 };
  const read = jest.spyOn(api, 'read').mockResolvedValue({ task });
  const room = <TaskRoomScreen params={{ taskId: 7 }} onNavigate={jest.fn()} onBack={jest.fn()} />;
  render(room);
  await screen.findByText('IN ESCROW');
  screen.unmount();
  // The first reply left this field out, which counts as escrow; only an explicit `false` changes
  // the label.
  read.mockResolvedValue({ task: { ...task, is_escrow_funded: false } });
  render(room);
  await screen.findByText('REWARD');
  expect(screen.queryByText(/escrow|protected/i)).toBeNull();
});
