/*
 * Checks the notifications screen and the helpers behind it against a faked API. `open` sets the
 * list that a load returns, renders the screen and lets a second pass; the tests then press
 * buttons by their accessible names. Timers are faked before each test, so they run only when
 * `pass` moves the clock. The first three tests call the record helpers without a screen, and the
 * last one runs the hook for the switches by itself.
 */
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { ReadFailed } from '@/utils/failure';
import { toServerTime } from '@/utils/time';
import {
  computeDateGroup,
  filterRows,
  NO_FILTER,
  openerFor,
  toInboxNotification,
} from './inbox/records';
import { useSwitches } from './inbox/useSwitches';
import NotificationsScreen from './Notifications';

jest.mock('@/services/headerFigures', () => ({ refreshFigures: async () => {} }));

const load = jest.spyOn(api, 'getNotifications');
const markRead = jest.spyOn(api, 'markNotificationRead');
const remove = jest.spyOn(api, 'deleteNotification');
const removeRead = jest.spyOn(api, 'deleteReadNotifications');
const onNavigate = jest.fn();

/**
 * `fields` is spread last, so a test can add to the defaults or override them. Without `is_read`,
 * the item counts as unread.
 */
const news = (id: number, fields: object = {}) => ({ id, title: `News ${id}`, ...fields });
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
/**
 * The async variant also lets promises settle between timers, and `act` applies the state updates
 * that they cause.
 */
const pass = (ms = 1000) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  // The reset drops recorded calls and replies set by an earlier test, such as a refusal or a
  // promise that never settles. `load` isn't in the list because `open` sets its reply.
  for (const mock of [markRead, remove, removeRead]) {
    mock.mockReset().mockResolvedValue({ success: true });
  }
  onNavigate.mockReset();
});

async function open(...notifications: object[]) {
  load.mockResolvedValue({ notifications });
  render(<NotificationsScreen onNavigate={onNavigate} />);
  await pass();
}

// Each row has raw data and the screen key that must come out. A type decides even if there is a
// url: the order with '/' goes to the wallet. Plain objects inherit a `constructor`, so that row
// catches a lookup by type that finds inherited names. '//wallet' and '/logout' end at home, while
// '/Wallet' keeps its capital.
test.each([
  [{ notification_type: 'warn' }, 'tasks'],
  [{ type: 'order', url: '/' }, 'wallet'],
  [{ type: 'constructor' }, 'home'],
  [{ url: '/wallet/history?page=2' }, 'wallet'],
  [{ url: 'wallet' }, 'wallet'],
  [{ url: '/squad/join' }, 'squad-pools'],
  [{ url: '/?from=push' }, 'home'],
  [{ url: '//wallet' }, 'home'],
  [{ url: '/Wallet' }, 'Wallet'],
  [{ url: 'https://example.com' }, 'https:'],
  [{ url: '/logout' }, 'home'],
])('a tap on %j opens %s', (data, key) => {
  openerFor(toInboxNotification(data))(onNavigate);
  // Comparing the whole argument list also shows that no params come with the key.
  expect(onNavigate.mock.lastCall).toEqual([key]);
});

test('groups by the phone’s calendar', () => {
  // Month 2 is March, so it is half past midnight on 10 March. Calendar days count, not spans of
  // 24 hours: 9 March 00:00 is 24.5 hours ago and 'Yesterday', 8 March 23:00 is only an hour
  // earlier but already 'This Week'. 3 March, seven days back, is the last day of that group.
  // Tomorrow counts as 'Today'.
  const now = new Date(2026, 2, 10, 0, 30).getTime();
  const group = (day: number, hour = 0) =>
    computeDateGroup(toServerTime(new Date(2026, 2, day, hour).getTime()), now);
  expect([group(11), group(10), group(9), group(8, 23), group(3), group(2, 23)]).toEqual([
    'Today',
    'Today',
    'Yesterday',
    'This Week',
    'This Week',
    'Earlier',
  ]);
  expect(computeDateGroup(undefined, now)).toBe('Earlier');
  expect(computeDateGroup('soon', now)).toBe('Earlier');
});

test('searches title and message together, and ignores a blank search', () => {
  const items = [
    toInboxNotification({ id: 1, title: 'You won', body: 'Five dollars' }),
    toInboxNotification({ id: 2 }),
  ];
  const findIds = (search: string) =>
    filterRows(items, { ...NO_FILTER, search }).map(({ item }) => item.id);
  // 'won' ends the title and 'five' begins the body, so this matches only if both are joined. Case
  // and outer spaces don't matter.
  expect(findIds(' WON five ')).toEqual([1]);
  expect(findIds('  ')).toEqual([1, 2]);
});

test('“Delete read” also deletes notifications that were just marked as read', async () => {
  const markAll = jest.spyOn(api, 'markAllNotificationsRead').mockResolvedValue({ success: true });
  await open(news(1), news(2));
  press('Mark all read');
  await pass(100);
  expect(markAll).toHaveBeenCalledTimes(1);
  // The faked server list still has both as unread, so the 2 comes from the marking on the screen.
  press('Delete read (2)');
  await pass();
  expect(removeRead).toHaveBeenCalledTimes(1);
});

test('“Delete read” keeps notifications that were marked as unread', async () => {
  // The server doesn't know what was marked as unread.
  remove.mockResolvedValue({ success: true, unread_count: 1 });
  await open(news(1, { is_read: true }), news(2, { is_read: true }), news(3));
  press('Mark as unread: News 1');
  // News 3 was unread from the start, and News 1 joins it.
  screen.getByRole('tab', { name: 'All, 2' });
  press('Delete read (1)');
  await pass();
  expect(removeRead).not.toHaveBeenCalled();
  // Deleting all read ones on the server would take News 1 too, so the screen deletes by id, and
  // only News 2 goes.
  expect(remove.mock.calls).toEqual([[2]]);
  expect(screen.queryByText('News 2')).toBeNull();
  screen.getByText('News 1');
  // The reply said 1 unread, but that figure leaves out News 1, so the tab stays at 2.
  screen.getByRole('tab', { name: 'All, 2' });
});

test('several can be deleted without waiting for the replies', async () => {
  // This promise never settles, so the second delete can't have waited for the first.
  remove.mockReturnValue(new Promise(() => {}));
  await open(news(1), news(2));
  for (const name of ['Delete: News 1', 'Delete: News 2', 'Delete: News 2']) press(name);
  await pass();
  // The repeated press on News 2 sends nothing more.
  expect(remove.mock.calls).toEqual([[1], [2]]);
});

test('nothing changes if the server refuses to mark all as read or to delete', async () => {
  const refusal = { success: false, error: 'Not now.' };
  jest.spyOn(api, 'markAllNotificationsRead').mockResolvedValue(refusal);
  remove.mockResolvedValue(refusal);
  await open(news(1));
  press('Mark all read');
  press('Delete: News 1');
  await pass();
  screen.getByRole('tab', { name: 'All, 1' });
  screen.getByText('News 1');
});

test('opens immediately, even if marking it as read fails', async () => {
  markRead.mockRejectedValue(new ReadFailed('Connection lost.'));
  await open(news(1, { url: '/wallet' }));
  press('Unread. News 1');
  // Checked before any time passes, because opening must not wait for the marking.
  expect(onNavigate).toHaveBeenCalledWith('wallet');
  await pass();
  // The item stays read on the screen although the request failed.
  screen.getByRole('button', { name: 'Mark as unread: News 1' });
});

test('opens the exact quiz that a friend sent', async () => {
  await open(news(1, { url: '/friend-quiz-play?token=t0k' }));
  press('Unread. News 1');
  expect(onNavigate).toHaveBeenCalledWith('friend-quiz-play', { token: 't0k' });
  await pass();
});

test('a switch keeps the others as the server has them, and isn’t saved if they can’t be loaded', async () => {
  const save = jest.spyOn(api, 'saveNotificationPrefs').mockResolvedValue({ success: true });
  const read = jest.spyOn(api, 'getNotificationPrefs');
  read.mockResolvedValue({ success: true, push_money: false, activity: { notif_gifts: false } });
  const { result } = renderHook(useSwitches);
  await pass();
  expect([result.current.isOn('push_money'), result.current.isOn('push_task')]).toEqual([
    false,
    true,
  ]);

  // Only the next read is empty. `change` reads the preferences again before it saves, and gives
  // up here rather than overwrite the others with guesses.
  read.mockResolvedValueOnce({});
  await act(() => result.current.change('push_task', false));
  expect(save).not.toHaveBeenCalled();
  expect(result.current.isOn('push_task')).toBe(true);

  await act(async () => {
    // Not awaited, so the second change starts while the first is under way. The saves still go
    // out in order, and the first has `dnd_enabled` as false.
    void result.current.change('push_task', false);
    await result.current.change('dnd_enabled', true);
  });
  // `notif_gifts` was nested under `activity` but is saved at the top level, and `email_badge`,
  // which the server didn't mention, is saved as true.
  const switches = { push_money: false, notif_gifts: false, email_badge: true, push_task: false };
  expect(save.mock.calls).toEqual([
    [expect.objectContaining({ ...switches, dnd_enabled: false })],
    [expect.objectContaining({ dnd_enabled: true })],
  ]);
  expect(result.current.isOn('dnd_enabled')).toBe(true);
});
