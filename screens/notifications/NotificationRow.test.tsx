import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { toNotification } from '../../member-frame/data/members';
import { NotificationRow } from './NotificationRow';

test('what was followed is not new any more, also on a bad line', async () => {
  const mark = jest.spyOn(api, 'markNotificationRead').mockRejectedValue(new Error('Lost.'));
  const go = jest.fn();
  const row = (read: boolean) =>
    toNotification({ id: 7, kind: 'order', title: 'Order ready', read });
  const older = { id: 7, title: 'Order ready', url: '/community-order?orderId=3' };
  const page = render(
    <NotificationRow notification={row(false)} older={older} when="" onNavigate={go} />,
  );
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  page.rerender(<NotificationRow notification={row(true)} older={older} when="" onNavigate={go} />);
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  await act(async () => {});
  expect(go).toHaveBeenCalledTimes(2);
  expect(go).toHaveBeenLastCalledWith('community-order', { orderId: 3 });
  expect(mark.mock.calls).toEqual([[7]]);
});

test('a number that only the inbox knows marks nothing, for it may be that of another notice', async () => {
  const mark = jest.spyOn(api, 'markNotificationRead').mockResolvedValue({ success: true });
  mark.mockClear();
  const notification = toNotification({ id: 7, kind: 'order', title: 'Order ready' });
  const go = jest.fn();
  render(<NotificationRow notification={notification} older={undefined} when="" onNavigate={go} />);
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  expect(go).toHaveBeenCalledTimes(1);
  expect(mark).not.toHaveBeenCalled();
});
