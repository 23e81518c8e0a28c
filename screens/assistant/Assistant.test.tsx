/*
 * Drives the assistant page through its visible labels, with a spy on `api.call` in place of the
 * server. Replies are queued one by one, so each test must queue them in the order in which the
 * page asks: first the status, then one for each question.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import V1Assistant from './Assistant';

const STARTER = 'How do I earn diamonds?';
const call = jest.spyOn(api, 'call');
/**
 * The status request goes through the same spy, so the questions are picked out by their path.
 */
const requests = () => call.mock.calls.filter(([path]) => path.endsWith('/ask'));

/**
 * The reset drops queued replies and recorded calls of an earlier test. The empty `act` lets the
 * status reply arrive, without which the question field is not there yet.
 */
async function open(status: object = { available: true }) {
  call.mockReset().mockResolvedValueOnce(status);
  render(<V1Assistant onBack={() => {}} />);
  await act(async () => {});
}

async function ask(question: string) {
  fireEvent.changeText(screen.getByLabelText('Your question'), question);
  await act(async () => fireEvent.press(screen.getByLabelText('Send question')));
}

test('sends the earlier conversation with each question, without failed answers', async () => {
  await open();
  call.mockResolvedValueOnce({ ok: true, answer: 'Play quizzes.' });
  fireEvent.changeText(screen.getByLabelText('Your question'), 'half a thought');
  await act(async () => {
    fireEvent.press(screen.getByText(STARTER));
    // The second press comes before the page has rendered again and must not send a second
    // request; the count of three below depends on it.
    fireEvent.press(screen.getByText(STARTER));
  });
  expect(screen.queryByText('Try one of these:')).toBeNull();
  expect(screen.getByLabelText('Your question')).toHaveProp('value', '');
  call.mockRejectedValueOnce(new Error('offline'));
  await ask('How many?');
  expect(screen.getByText('Check your connection and try again.')).toBeTruthy();
  call.mockResolvedValueOnce({ ok: false });
  await ask(' And now? ');
  expect(screen.getByText('Ask Brivano could not answer just now.')).toBeTruthy();
  await ask('   ');
  expect(requests()).toHaveLength(3);
  // The failed answer to "How many?" is left out, but the question itself stays in the history.
  expect(requests().at(-1)?.[1]).toEqual({
    question: 'And now?',
    history: [
      { role: 'user', content: STARTER },
      { role: 'assistant', content: 'Play quizzes.' },
      { role: 'user', content: 'How many?' },
    ],
  });
});

test('says that it is not available if it is turned off, before or during a conversation', async () => {
  await open({});
  expect(screen.getByText('Ask Brivano is not available yet')).toBeTruthy();
  screen.unmount();
  await open();
  call.mockResolvedValueOnce({ ok: false, error: 'not_available' });
  await ask('Hello?');
  expect(screen.getByText('Ask Brivano is not available yet')).toBeTruthy();
  expect(screen.queryByLabelText('Your question')).toBeNull();
  expect(screen.queryByText('Hello?')).toBeNull();
});
