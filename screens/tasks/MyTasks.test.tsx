/*
 * Checks the potential reward on the page against a mocked reply with tasks in three states.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import MyTasksScreen from './MyTasks';

jest.mock('../../platform/secureStorage', () => ({ secureStorage: {} }));
jest.mock('../../platform/storage', () => ({ storage: {} }));

test('what can still be earned counts the microtasks too', async () => {
  // The first two both count as active, so 12.40 + 0.10 = 12.50 is expected. Adding the paid task
  // as well would give 18.50.
  const tasks = [
    { id: 1, task_name: 'Receipts', state: 'active', reward: 12.4 },
    { id: 2, task_name: 'Photos', state: 'in_progress', reward: 0.1 },
    { id: 3, task_name: 'Letters', state: 'paid', reward: 6 },
  ];
  jest.spyOn(api, 'getMyTasks').mockResolvedValue({ tasks, total_active: 2 });
  render(<MyTasksScreen onNavigate={jest.fn()} />);
  await act(async () => {});
  expect(screen.getByText('$12.50')).toBeOnTheScreen();
});
