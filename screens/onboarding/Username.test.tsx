/*
 * Drives the username page with fake timers and mocked replies to pin down when it asks the server
 * about a name. The tests cover the suggested name, the pause after typing, replies that arrive
 * too late and retries after a lost connection. Each one starts with open, then moves time on with
 * pass.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import type { Reply } from '@/utils/reply';
import V1Username from './Username';

const suggest = jest.spyOn(api, 'usernameSuggest');
const check = jest.spyOn(api, 'usernameCheck');
const set = jest.spyOn(api, 'usernameSet');
const onDone = jest.fn();

beforeEach(() => {
  // Drops the replies and recorded calls of the previous test, so each test has to set the replies
  // it needs.
  jest.resetAllMocks();
  jest.useFakeTimers();
});

/**
 * The async act also lets settled promises update the page, so pass(0) is enough to deliver a
 * mocked reply.
 */
const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const type = (typed: string) => fireEvent.changeText(screen.getByLabelText('Username'), typed);
const value = () => screen.getByLabelText('Username').props.value;

async function open(suggestion = '') {
  suggest.mockResolvedValue({ username: suggestion });
  render(<V1Username onDone={onDone} onSkip={jest.fn()} />);
  await pass(0);
}

it('accepts the suggested name without a check', async () => {
  await open('amina');
  set.mockResolvedValue({ success: true });
  await act(async () => fireEvent.press(screen.getByText('Continue')));
  expect(check).not.toHaveBeenCalled();
  expect(onDone).toHaveBeenCalledWith('amina');
  expect(screen.queryByText('Set this up later')).toBeNull();
});

it('checks a name once typing has paused, and only if it is long enough', async () => {
  await open();
  check.mockResolvedValue({ available: true });
  for (const typed of ['@@a', '@@am', '@@am ina']) type(typed);
  expect(value()).toBe('amina');
  await pass(350);
  expect(check.mock.calls).toEqual([['amina']]);
  // Two letters are too few, so the count stays at one after the same pause.
  type('am');
  await pass(350);
  expect(check).toHaveBeenCalledTimes(1);
});

it('ignores replies about a name that has been replaced since', async () => {
  await open();
  // Holds the resolver of each check, which lets the test choose when each reply arrives.
  const answers: ((reply: Reply) => void)[] = [];
  check.mockImplementation(() => new Promise((done) => answers.push(done)));
  type('amina');
  await pass(350);
  type('brian');
  await pass(350);
  // This reply is about 'amina', but the field already holds 'brian', so it must not count.
  await act(async () => answers[0]?.({ available: true }));
  await act(async () => answers[1]?.({ error: 'Taken.', suggestion: 'brian2' }));
  screen.getByText('Taken.');

  type('brian3');
  // Pressed before the pause is over, so 'brian3' is never checked. The suggestion itself needs no
  // check either, and the count stays at two.
  fireEvent.press(screen.getByText('Use @brian2'));
  await pass(350);
  expect(check).toHaveBeenCalledTimes(2);
  expect(value()).toBe('brian2');
});

it('checks again automatically if there was no connection', async () => {
  await open();
  check.mockRejectedValue(new Error('Connection lost.'));
  type('amina');
  await pass(350);
  expect(check).toHaveBeenCalledTimes(1);
  await pass(2_000);
  expect(check).toHaveBeenCalledTimes(2);
  check.mockResolvedValue({ available: true });
  // The second retry is given 4 seconds, after 2 for the first.
  await pass(4_000);
  expect(check).toHaveBeenCalledTimes(3);
  // A reply ends the retries: another minute brings no further check.
  await pass(60_000);
  expect(check).toHaveBeenCalledTimes(3);
  expect(screen.getByRole('button', { name: 'Continue' })).toBeEnabled();
});
