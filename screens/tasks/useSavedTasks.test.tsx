/*
 * Runs useSavedTasks against a mocked api.saveTask, first with a normal reply and then with a lost
 * one, and collects alert titles to check what the member is told.
 */
import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { onAlert } from '@/services/alert';
import { Unconfirmed } from '@/utils/failure';
import { useSavedTasks } from './useSavedTasks';

jest.mock('@/api/backend', () => ({ api: { saveTask: jest.fn() } }));

test('after a lost reply, shows a task as saved only if the page’s next load says so', async () => {
  const titles: string[] = [];
  onAlert(({ title }) => titles.push(title));
  const saveTask = jest.mocked(api.saveTask);
  const { result } = renderHook(useSavedTasks);
  const toggle = () => act(async () => result.current.toggleSaved({ id: 7, saved: false }));

  saveTask.mockResolvedValueOnce({ success: true, saved: true });
  await toggle();
  expect(result.current.isSaved({ id: 7, saved: false })).toBe(true);

  // The task passed in still says false, so getting false below proves that the remembered true
  // was dropped.
  saveTask.mockRejectedValueOnce(new Unconfirmed('Look whether it was done.'));
  await toggle();
  expect(titles).toEqual(['Not confirmed yet']);
  expect(result.current.isSaved({ id: 7, saved: false })).toBe(false);
});
