import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import DiscussionThreadScreen from './DiscussionThread';

const read = jest.spyOn(api, 'getThread');
jest.spyOn(api, 'voteDiscussion').mockResolvedValue({ success: true });

const settle = () => act(async () => {});

test('keeps the discussion and an unsent reply if a later load fails', async () => {
  read.mockResolvedValueOnce({ thread: { title: 'Which pool?' }, replies: [] });
  render(<DiscussionThreadScreen threadId={7} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await settle();
  fireEvent.changeText(screen.getByLabelText('Your reply'), 'The small one');
  read.mockResolvedValue({ success: false, error: 'Please wait a moment.' });
  fireEvent.press(screen.getByRole('button', { name: /^Vote for this discussion/ }));
  await settle();
  expect(read).toHaveBeenCalledTimes(2);
  screen.getByText('Which pool?');
  screen.getByDisplayValue('The small one');
});
