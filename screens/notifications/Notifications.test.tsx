import { render, screen } from '@testing-library/react-native';
import { memberRepository, toNotification } from '../../member-frame/data/members';
import { comeBack } from '../../services/testing/comeBack';
import V1Notifications from './Notifications';

test('who comes back to the inbox finds what came meanwhile', async () => {
  jest.spyOn(memberRepository, 'notificationPrefs').mockResolvedValue([]);
  const read = jest.spyOn(memberRepository, 'notifications').mockResolvedValue([]);
  render(<V1Notifications onNavigate={jest.fn()} onBack={jest.fn()} />);
  await screen.findByText('Nothing here yet');
  read.mockResolvedValue([toNotification({ id: 7, kind: 'order', title: 'Order ready' })]);
  await comeBack();
  expect(await screen.findByText('Order ready')).toBeTruthy();
});
