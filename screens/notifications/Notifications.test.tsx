import { act, render, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { memberRepository, toNotification } from '../../member-frame/data/members';
import V1Notifications from './Notifications';

test('who comes back to the inbox finds what came meanwhile', async () => {
  jest.spyOn(memberRepository, 'notificationPrefs').mockResolvedValue([]);
  const read = jest.spyOn(memberRepository, 'notifications').mockResolvedValue([]);
  render(<V1Notifications onNavigate={jest.fn()} onBack={jest.fn()} />);
  await screen.findByText('Nothing here yet');
  read.mockResolvedValue([toNotification({ id: 7, kind: 'order', title: 'Order ready' })]);
  act(() => {
    for (const [, heard] of jest.mocked(AppState.addEventListener).mock.calls) heard('active');
  });
  expect(await screen.findByText('Order ready')).toBeTruthy();
});
