/*
 * Renders the wallet, profile and ranking screens with a faked `api.read`, and checks what a
 * member sees or a screen reader announces. Each test goes through `open`, which sets the reply,
 * renders the page and waits for it to settle. The spy is shared by the tests, so each one passes
 * its own reply.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { pause } from '@/utils/pause';
import CreatorRankingScreen from './CreatorRankingScreen';
import CreatorWalletScreen from './CreatorWalletScreen';
import PublicProfileScreen from './PublicProfileScreen';

const read = jest.spyOn(api, 'read');
/**
 * The reply has to be set before the render, because the screens start reading as they mount. The
 * pause inside `act` gives the promise and the state updates after it time to finish.
 */
const open = async (page: React.ReactElement, reply: object) => {
  read.mockResolvedValue(reply);
  render(page);
  await act(() => pause(20));
};

// In the second case, the payout's 0 must win over the balance of 5, which a fallback with `||`
// would get wrong. Without a payout, there is no 'Available' label at all.
test.each([
  [{ balance: 5 }, '$5.00', undefined],
  [{ balance: 5, payout: { available_usd: 0 } }, '$0.00', 'Available: $0.00, 0% to $100'],
  [
    { payout: { available_usd: 12.5, floor_progress: 12 } },
    '$12.50',
    'Available: $12.50, 12% to $100',
  ],
])('with %j, the wallet shows %s', async (wallet, total, available) => {
  await open(<CreatorWalletScreen onNavigate={jest.fn()} onBack={jest.fn()} />, wallet);
  expect(screen.getAllByText(total)[0]).toBeOnTheScreen();
  // `?.` turns a missing label into `undefined`, which the first case expects.
  expect(screen.queryByLabelText(/^Available/)?.props['aria-label']).toBe(available);
  expect(screen.getByText('Locked')).toBeOnTheScreen();
});

test('shows no money if the wallet can’t be loaded', async () => {
  await open(<CreatorWalletScreen onNavigate={jest.fn()} onBack={jest.fn()} />, { error: 'Down' });
  expect(screen.getByText('Could not load wallet')).toBeOnTheScreen();
  // Matches any dollar sign, so even '$0.00' would fail the test.
  expect(screen.queryByText(/\$/)).toBeNull();
});

// The second reply has no error, only no id, and must end the same way.
test.each([{ error: 'not_found' }, {}])('the reply %j shows nobody to follow', async (reply) => {
  const frame = { onNavigate: jest.fn(), onBack: jest.fn() };
  await open(<PublicProfileScreen params={{ userId: 9 }} {...frame} />, reply);
  expect(screen.getByText('Profile not found')).toBeOnTheScreen();
  expect(screen.queryByRole('button', { name: /^Follow/ })).toBeNull();
});

test('a clip on a creator’s page is theirs, even without a user id', async () => {
  const go = jest.fn();
  const page = <PublicProfileScreen params={{ userId: 9 }} onNavigate={go} onBack={jest.fn()} />;
  await open(page, { id: 9, name: 'Wanjiku', clips: [{ id: 3, caption: 'My shop' }] });
  fireEvent.press(screen.getByText('My shop'));
  expect(go).toHaveBeenCalledWith('studio-clip', {
    clip: expect.objectContaining({ id: 3, user_id: 9 }),
  });
});

// Tests both sides of the limit: 100 is the last place shown exactly.
test.each([
  [100, '100'],
  [101, '100+'],
])('shows the member’s own place %d as %s', async (rank, place) => {
  const my_rank = { rank, name: 'Wanjiku', score: 0, taskers: 7 };
  const page = <CreatorRankingScreen onNavigate={jest.fn()} onBack={jest.fn()} />;
  await open(page, { rankings: [], my_rank });
  expect(screen.getByLabelText(`${place}, You · Wanjiku, 🎯 7`)).toBeOnTheScreen();
});
