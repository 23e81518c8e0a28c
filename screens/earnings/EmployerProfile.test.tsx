/*
 * Checks how the employer profile reports failed loads and missing statistics, with api.read
 * replaced by canned answers.
 */
import { act, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import EmployerProfileScreen from './EmployerProfile';

test.each([
  ['a lost connection', () => Promise.reject(new Error('Connection lost.')), 'Connection lost.'],
  ['a refusal', async () => ({ success: false, error: 'not_found' }), 'Employer not found'],
])('shows the right message for %s', async (_, answer, words) => {
  // The cast lets one mock accept both a rejected promise and a plain reply.
  jest.spyOn(api, 'read').mockImplementation(answer as never);
  const params = { employerId: 7 };
  render(<EmployerProfileScreen params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
  // Lets the pending answer settle before the assertions run.
  await act(async () => undefined);
  expect(screen.getByText(words)).toBeOnTheScreen();
  // The expected count comes from the message itself: 1 for "Employer not found", 0 for
  // "Connection lost."
  expect(screen.queryAllByText('Employer not found')).toHaveLength(Number(words.startsWith('E')));
});

test('shows no hire rate or rating for an employer who hasn’t reviewed any work', async () => {
  const employer = { success: true, name: 'Duka', tasks_posted: 1, total_paid: 0, rating: 0 };
  jest.spyOn(api, 'read').mockResolvedValue(employer as never);
  const params = { employerId: 8 };
  render(<EmployerProfileScreen params={params} onNavigate={jest.fn()} onBack={jest.fn()} />);
  // The dashes are hire rate, which is absent, and rating, which is 0. A total_paid of 0 is a real
  // amount and gets none.
  expect(await screen.findAllByText('—')).toHaveLength(2);
  expect(screen.queryByText(/%|★/)).toBeNull();
});
