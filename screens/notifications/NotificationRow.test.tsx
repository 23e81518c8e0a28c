/*
 * Checks what a press on a row does: it opens a page and, for an unread row with a matching older
 * notice, sends that notice's id to the backend. Both tests render the row alone, with a spy in
 * place of the backend call and a mock as the navigator, so they can count the calls.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { toNotification } from '@/member-frame/data/members';
import { NotificationRow } from './NotificationRow';

test('opens a notification and marks it as read, even if the connection is bad', async () => {
  const mark = jest.spyOn(api, 'markNotificationRead').mockRejectedValue(new Error('Lost.'));
  const go = jest.fn();
  const notification = (read: boolean) =>
    toNotification({ id: 7, kind: 'order', title: 'Order ready', read });
  const olderNotice = { id: 7, title: 'Order ready', url: '/community-order?orderId=3' };
  const page = render(
    <NotificationRow
      notification={notification(false)}
      olderNotice={olderNotice}
      age=""
      onNavigate={go}
    />,
  );
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  // The same row as after a reload: with read set to true, the second press must open the page
  // again but send no request.
  page.rerender(
    <NotificationRow
      notification={notification(true)}
      olderNotice={olderNotice}
      age=""
      onNavigate={go}
    />,
  );
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  // Lets the rejected request settle inside act before the expectations run.
  await act(async () => {});
  expect(go).toHaveBeenCalledTimes(2);
  // The notification has no url, so the page comes from the older notice, and 3 arrives as a
  // number.
  expect(go).toHaveBeenLastCalledWith('community-order', { orderId: 3 });
  expect(mark.mock.calls).toEqual([[7]]);
});

test('doesn’t mark an id as read that only the inbox knows, as it may belong to another notification', async () => {
  const mark = jest.spyOn(api, 'markNotificationRead').mockResolvedValue({ success: true });
  // Spying again on a method that is still spied on returns the same mock, with its earlier calls,
  // so they must be cleared before their absence can be tested.
  mark.mockClear();
  const notification = toNotification({ id: 7, kind: 'order', title: 'Order ready' });
  const go = jest.fn();
  render(
    <NotificationRow notification={notification} olderNotice={undefined} age="" onNavigate={go} />,
  );
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  expect(go).toHaveBeenCalledTimes(1);
  expect(mark).not.toHaveBeenCalled();
});
