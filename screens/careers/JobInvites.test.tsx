/*
 * Tests how the job invites and squads screens act on replies that are lost, plain or
 * unsuccessful. The api methods are spied on one by one, and each test renders its screen after
 * setting them.
 */
import { act, render, screen, userEvent } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';
import JobInvites from './JobInvites';
import JobSquads from './JobSquads';

const alerts = collectAlerts();

beforeEach(() => jest.useFakeTimers());

test('doesn’t ask again about an invite if the response arrived but its reply was lost', async () => {
  // Plays the server's memory: the response changes it, and later loads of the invites read it.
  let state = 'pending';
  jest
    .spyOn(api, 'getJobInvites')
    .mockImplementation(async () => ({ invites: [{ id: 1, job_title: 'Driver', state }] }));
  jest.spyOn(api, 'respondToJobInvite').mockImplementation(async () => {
    // Set before the throw, so the server has the answer although the app gets an error. The
    // screen must then show the stored state and not offer the button again.
    state = 'applied';
    throw new Unconfirmed('Connection lost.');
  });
  render(<JobInvites onBack={jest.fn()} />);
  await act(async () => undefined);
  await userEvent.press(screen.getByRole('button', { name: 'Apply' }));
  expect(await screen.findByText('APPLIED')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: 'Apply' })).toBeNull();
});

test('declines a job with one tap', async () => {
  const invite = { id: 1, job_title: 'Driver', state: 'pending' };
  jest.spyOn(api, 'getJobInvites').mockResolvedValue({ invites: [invite] });
  // Spying twice on a method returns the same spy, so the reset drops the calls and the behaviour
  // left by the test above. The exact list of calls below depends on that.
  const respond = jest.spyOn(api, 'respondToJobInvite').mockReset();
  respond.mockResolvedValue({ success: true });
  render(<JobInvites onBack={jest.fn()} />);
  await userEvent.press(await screen.findByRole('button', { name: 'Decline' }));
  expect(respond.mock.calls).toEqual([[1, 'decline']]);
  expect(alerts).toMatchObject([{ title: 'Declined', message: 'Response recorded.' }]);
});

// Neither reply says that the list is empty, so the screen must offer a retry instead.
test.each([[null], [{ success: false }]])(
  'says that there are no squads only if there are none: %j',
  async (reply) => {
    jest.spyOn(api, 'getJobSquads').mockResolvedValue(reply);
    render(<JobSquads />);
    expect(await screen.findByRole('button', { name: /Try again/i })).toBeOnTheScreen();
    expect(screen.queryByText('No squads available')).toBeNull();
  },
);
