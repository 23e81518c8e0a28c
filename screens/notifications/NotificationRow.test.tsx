import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '../../api/backend';
import { toNotification } from '../../member-frame/data/members';
import { NotificationRow } from './NotificationRow';

test('what was followed is not new any more, also on a bad line', async () => {
  const mark = jest.spyOn(api, 'markNotificationRead').mockRejectedValue(new Error('Lost.'));
  const go = jest.fn();
  const row = (read: boolean) =>
    toNotification({ id: 7, kind: 'order', title: 'Order ready', read });
  const page = render(<NotificationRow notification={row(false)} when="" onNavigate={go} />);
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  page.rerender(<NotificationRow notification={row(true)} when="" onNavigate={go} />);
  fireEvent.press(screen.getByRole('button', { name: /Order ready/ }));
  await act(async () => {});
  expect(go).toHaveBeenCalledTimes(2);
  expect(mark.mock.calls).toEqual([[7]]);
});
