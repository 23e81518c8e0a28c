/*
 * Runs the whole inbox screen against replaced loads: the notifications, the older inbox and the
 * preferences. The tests cover the reload when the member returns, the choice of page from the
 * older inbox, and the messages after "Mark all read". The spies and the alert list are shared by
 * the file, so each test sets the answers it needs before it renders.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { memberRepository, toNotification } from '@/member-frame/data/members';
import { collectAlerts } from '@/services/testing/alerts';
import { comeBack } from '@/services/testing/comeBack';
import V1Notifications from './Notifications';

const alerts = collectAlerts();
const go = jest.fn();
/**
 * The older inbox is empty unless a test gives another answer.
 */
const readOlder = jest.spyOn(api, 'getNotifications').mockResolvedValue({ notifications: [] });
const read = jest.spyOn(memberRepository, 'notifications');
jest.spyOn(memberRepository, 'notificationPrefs').mockResolvedValue([]);

beforeEach(() => jest.useFakeTimers());

test('shows new notifications when the member comes back to the inbox', async () => {
  read.mockResolvedValue([]);
  render(<V1Notifications onNavigate={go} onBack={jest.fn()} />);
  await screen.findByText('Nothing here yet');
  // The new answer must be in place before comeBack, which makes the screen load again.
  read.mockResolvedValue([toNotification({ id: 7, kind: 'order', title: 'Order ready' })]);
  await comeBack();
  expect(await screen.findByText('Order ready')).toBeTruthy();
});

// The first title matches, so the older url is used. The second has the same id, 7, but another
// title, and the third stands for a failed load, so both fall back to the page for quizzes.
test.each([
  ['Otis challenged you', 'friend-quiz-play', { token: 't0k' }],
  ['Another notice under that number', 'community-quizzes', undefined],
  [undefined, 'community-quizzes', undefined],
])('opens the right page if the older inbox has the title %s: %s', async (title, ...route) => {
  const notice = { id: 7, kind: 'quiz', title: 'Otis challenged you' };
  read.mockResolvedValue([toNotification(notice)]);
  const url = '/friend-quiz-play?token=t0k';
  if (title) readOlder.mockResolvedValue({ notifications: [{ id: 7, title, url }] });
  else readOlder.mockRejectedValue(new Error('Connection lost.'));
  render(<V1Notifications onNavigate={go} onBack={jest.fn()} />);
  await act(async () => {});
  fireEvent.press(await screen.findByRole('button', { name: /Otis challenged you/ }));
  // Drops the undefined parameters of a route: ['community-quizzes', undefined] becomes
  // ['community-quizzes'], which equals a call with one argument.
  expect(go.mock.lastCall).toEqual(route.filter(Boolean));
});

test('says that “Mark all read” worked if only the reload fails, and why it failed otherwise', async () => {
  const markAllRead = jest.spyOn(api, 'communityNotificationsReadAll');
  const notice = { id: 7, kind: 'order', title: 'Order ready', read: false };
  read.mockResolvedValue([toNotification(notice)]);
  render(<V1Notifications onNavigate={go} onBack={jest.fn()} />);
  const press = async () => {
    fireEvent.press(await screen.findByText('Mark all read'));
    await act(async () => {});
  };
  markAllRead.mockRejectedValueOnce(new Error('Not now.'));
  await press();
  // The message is the error's own, not the general text that the screen supplies.
  expect(alerts).toMatchObject([{ title: 'Could not update', message: 'Not now.' }]);
  // From here on the notifications can't be loaded, while the next mark request succeeds. That
  // separates a failed reload from a failed action.
  read.mockRejectedValue(new Error('Connection lost.'));
  markAllRead.mockResolvedValueOnce({ success: true, notifications: [] } as never);
  await press();
  screen.getByText('That worked. Pull down to see it.');
  // Still just the alert from the first press.
  expect(alerts).toHaveLength(1);
});
