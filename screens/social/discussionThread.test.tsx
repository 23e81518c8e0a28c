/*
 * Renders the discussion page against a stubbed api, and checks what survives a reload and how
 * quick votes are counted. Both tests press vote buttons, then move the fake timers on with
 * settle, so that the requests and the reload they cause can finish.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import DiscussionThreadScreen from './DiscussionThread';

const read = jest.spyOn(api, 'getThread');
const vote = jest.spyOn(api, 'voteDiscussion').mockResolvedValue({ success: true });

beforeEach(() => jest.useFakeTimers());

const settle = () => act(() => jest.advanceTimersByTimeAsync(100));

test('keeps the discussion and an unsent reply if a later load fails', async () => {
  // Answers the first load only. The refusal set further down answers later ones, so the title
  // checked at the end must be what the page kept.
  read.mockResolvedValueOnce({ thread: { title: 'Which pool?' }, replies: [] });
  render(<DiscussionThreadScreen threadId={7} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await settle();
  fireEvent.changeText(screen.getByLabelText('Your reply'), 'The small one');
  read.mockResolvedValue({ success: false, error: 'Please wait a moment.' });
  fireEvent.press(screen.getByRole('button', { name: /^Vote for this discussion/ }));
  await settle();
  // Proves that the vote caused a second load. Without this, the checks below could pass with no
  // failed load at all.
  expect(read).toHaveBeenCalledTimes(2);
  screen.getByText('Which pool?');
  screen.getByDisplayValue('The small one');
});

test('counts quick votes for two replies, and a double tap only once', async () => {
  const replies = [
    { id: 1, author: 'Brian' },
    { id: 2, author: 'Amina' },
  ];
  read.mockResolvedValue({ thread: { title: 'Which pool?' }, replies });
  render(<DiscussionThreadScreen threadId={7} onNavigate={jest.fn()} onBack={jest.fn()} />);
  await settle();
  // The spy is shared with the test above, whose vote must not show up in the calls compared
  // below.
  vote.mockClear();
  for (const name of [/reply of Brian/, /reply of Brian/, /reply of Amina/]) {
    fireEvent.press(screen.getByRole('button', { name }));
  }
  await settle();
  // Three presses give two calls, as the second tap on Brian's button comes while his first vote
  // is still running.
  expect(vote.mock.calls).toEqual([
    [undefined, 1],
    [undefined, 2],
  ]);
  // The page has loaded again, and a later vote counts, too.
  fireEvent.press(screen.getByRole('button', { name: /reply of Brian/ }));
  await settle();
  expect(vote).toHaveBeenCalledTimes(3);
});
