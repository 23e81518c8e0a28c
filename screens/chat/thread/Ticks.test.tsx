import { render, screen } from '@testing-library/react-native';
import { Ticks } from './Ticks';

jest.mock('../../../platform/Icon', () => ({ Icon: 'icon' }));

test.each([
  ['Sending', { id: -1, read: false }],
  ['Not delivered', { id: -1, read: false, failed: true }],
  ['Sent', { id: 5, read: false, status: 'sent' }],
  ['Delivered', { id: 5, read: false, status: 'delivered' }],
  ['Read', { id: 5, read: true }],
])('a message is heard as %s', (words, message) => {
  render(<Ticks {...message} />);
  expect(screen.getByLabelText(words)).toBeOnTheScreen();
});

test('a photo has no tick before it was sent', () => {
  const looks = [-1, 5].map((id) => {
    render(<Ticks id={id} read={false} attachment={{ id }} />);
    return screen.getByRole('img').children[0];
  });
  expect(looks).toMatchObject([
    { props: { name: 'time-outline' } },
    { props: { name: 'checkmark' } },
  ]);
});
