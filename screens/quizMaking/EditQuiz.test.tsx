/*
 * Tests the edit screen through its buttons, fields and alerts, with the calls to the server
 * replaced by spies. The cases cover saving and the delete button, a reply without a quiz, and a
 * deletion whose reply is lost.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { type AlertRequest, onAlert } from '@/services/alert';
import { Unconfirmed } from '@/utils/failure';
import EditQuiz from './EditQuiz';

test('saves a quiz with a trimmed title, and doesn’t let members delete a published one', async () => {
  jest.useFakeTimers();
  const alerts: AlertRequest[] = [];
  const stopListening = onAlert((alert) => alerts.push(alert));
  const frame = { onNavigate: jest.fn(), onBack: jest.fn() };
  // Advancing the fake clock by 0 ms lets waiting promises finish, so the page shows the result of
  // a mocked reply.
  const settle = () => act(() => jest.advanceTimersByTimeAsync(0));
  const press = async (name: string) => {
    fireEvent.press(screen.getByRole('button', { name }));
    await settle();
  };
  jest.spyOn(api, 'getCategories').mockResolvedValue({ categories: [{ id: 6, code: 'kenya' }] });
  const quiz = { success: true, name: 'Matatus', category_id: 6, difficulty: 'hard' };
  const read = jest.spyOn(api, 'getQuizDetail').mockResolvedValue(quiz);
  const edit = jest.spyOn(api, 'editQuiz').mockResolvedValue({ success: true });
  // This page gets its id as config_id and the second one as configId, so both spellings are
  // covered.
  const page = render(<EditQuiz params={{ config_id: 9 }} {...frame} />);
  await settle();
  screen.getByRole('button', { name: 'Delete' });
  const title = screen.getByLabelText('Title');
  // Only spaces, which must count as a missing title.
  fireEvent.changeText(title, '  ');
  await press('Save Changes');
  screen.getByText('Title is required');
  fireEvent.changeText(title, ' Boda bodas ');
  // The description was changed on another phone.
  read.mockResolvedValue({ ...quiz, description: 'All about them' });
  await press('Save Changes');
  const savedQuiz = { title: 'Boda bodas', description: 'All about them', category_id: 6 };
  // One call in all proves that the try with the blank title sent nothing. The title comes from
  // the form, and the description from the second reading.
  expect(edit.mock.calls).toEqual([[9, { ...savedQuiz, difficulty: 'hard' }]]);
  expect(alerts.at(-1)).toMatchObject({ title: 'Saved', message: 'Quiz updated' });
  // Otherwise the queries below would also find the elements of the first page.
  page.unmount();

  read.mockResolvedValue({ ...quiz, active: true });
  render(<EditQuiz params={{ configId: 9 }} {...frame} />);
  await settle();
  screen.getByText('Published');
  expect(screen.queryByRole('button', { name: 'Delete' })).toBeNull();
  stopListening();
  jest.useRealTimers();
});

test('a reply without the quiz is shown as a failure, not as an empty quiz', async () => {
  jest.spyOn(api, 'getCategories').mockResolvedValue({ categories: [] });
  jest.spyOn(api, 'getQuizDetail').mockResolvedValue({});
  render(<EditQuiz params={{ configId: 9 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await screen.findByText('Could not load quiz');
  expect(screen.queryByLabelText('Title')).toBeNull();
});

test('after a lost reply, a quiz that is gone was deleted', async () => {
  jest.useFakeTimers();
  const titles: string[] = [];
  // Stands in for the member, who confirms the deletion as soon as an alert offers it.
  const stopListening = onAlert(({ title, buttons }) => {
    titles.push(title);
    buttons.find(({ text }) => text === 'Delete')?.onPress?.();
  });
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  jest.spyOn(api, 'getCategories').mockResolvedValue({ categories: [] });
  const read = jest.spyOn(api, 'getQuizDetail').mockResolvedValue({ success: true, name: 'Boda' });
  jest.spyOn(api, 'deleteQuiz').mockRejectedValue(new Unconfirmed('Lost'));
  render(<EditQuiz params={{ configId: 9 }} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await pass(0);
  // From now on the server no longer knows the quiz, which is how the screen can tell that the
  // deletion worked.
  read.mockResolvedValue({ success: false, error: 'This quiz was not found.' });
  fireEvent.press(screen.getByRole('button', { name: 'Delete' }));
  // Leaves time for the check that follows the lost reply.
  await pass(3000);
  // Compares the whole list, so an extra alert about an error would fail the test.
  expect(titles).toEqual(['Delete Quiz?', 'Deleted']);
  stopListening();
  jest.useRealTimers();
});
