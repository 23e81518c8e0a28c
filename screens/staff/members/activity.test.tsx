/*
 * Renders the whole activity screen against a fake backend and checks two paths: from the report
 * to the chart and tiles, and from a press on Export to the shared text. Only the backend, the
 * alert and the share sheet are replaced, so the code between them runs for real.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { openShareSheet } from '@/platform/share';
import { bvAlert } from '@/services/alert';
import AdminUsersActivity from './AdminUsersActivity';

jest.mock('@/api/backend', () => ({ api: { read: jest.fn() } }));
jest.mock('@/services/alert', () => ({ bvAlert: jest.fn() }));
jest.mock('@/platform/share', () => ({ openShareSheet: jest.fn() }));

test('the chart shows the last days, and sharing includes all days as text', async () => {
  // Nine days with 0 to 8 active members. The screen opens on 7 days, so the chart must leave out
  // the first two and start at 2.
  const series = Array.from({ length: 9 }, (_, index) => ({
    day: `2026-03-0${index + 1}`,
    active: index,
    new: 1,
  }));
  jest
    .mocked(api.read)
    .mockResolvedValue({ series, stats: { total_growth_pct: 0, new_change_pct: -4 } });
  render(<AdminUsersActivity onNavigate={jest.fn()} onBack={jest.fn()} />);
  expect(await screen.findByLabelText('Active members per day: 2, 3, 4, 5, 6, 7, 8')).toBeVisible();
  // The answer above has no member counts, so these labels also show that a missing count is read
  // as 0.
  expect(screen.getByLabelText('0 Total members, up 0 percent')).toBeVisible();
  expect(screen.getByLabelText('0 New members, down 4 percent')).toBeVisible();

  // The share sheet fails, so that the same presses also test the alert.
  jest.mocked(openShareSheet).mockRejectedValue(new Error('No room.'));
  // Two buttons have this name, the link above the chart and the shortcut; the first is enough, as
  // both run the same action.
  const [exportButton] = screen.getAllByRole('button', { name: 'Export' });
  // Both presses happen before the first share has finished, which is what the single call
  // expected below depends on.
  await act(async () => {
    fireEvent.press(exportButton as never);
    fireEvent.press(exportButton as never);
  });
  const [text, title] = jest.mocked(openShareSheet).mock.lastCall ?? [];
  // All nine days are in the text, though the chart shows seven.
  expect(text?.split('\n')).toEqual([
    'day,active_members,new_members',
    ...series.map(({ day, active }) => `${day},${active},1`),
  ]);
  expect(title).toBe('Brivano members by day');
  expect(openShareSheet).toHaveBeenCalledTimes(1);
  expect(bvAlert).toHaveBeenLastCalledWith('Not shared', 'Try again.');
});
