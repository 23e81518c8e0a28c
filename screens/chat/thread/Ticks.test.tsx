/*
 * Checks how `Ticks` turns the fields of a message into a spoken label and an icon. Negative ids
 * stand for messages that the server hasn't numbered yet.
 */
import { render, screen } from '@testing-library/react-native';
import { Ticks } from './Ticks';

// A plain host element keeps its props, so the last test can read the icon's `name` from the
// rendered tree.
jest.mock('@/platform/Icon', () => ({ Icon: 'icon' }));

test.each([
  ['Sending', { id: -1, read: false }],
  ['Not delivered', { id: -1, read: false, failed: true }],
  ['Not confirmed yet', { id: -1, read: false, failed: true, mayFollow: 4 }],
  ['Sent', { id: 5, read: false, status: 'sent' }],
  ['Delivered', { id: 5, read: false, status: 'delivered' }],
  ['Read', { id: 5, read: true }],
])('reads out “%s” for %j', (words, message) => {
  render(<Ticks {...message} />);
  expect(screen.getByLabelText(words)).toBeOnTheScreen();
});

// Only the photo with a negative id gets the clock; failure takes precedence over it.
test.each([
  ['a photo that is being sent', { id: -1, attachment: { id: -1 } }, 'time-outline'],
  ['a message that was not sent', { id: -1, failed: true }, 'alert-circle-outline'],
  ['a photo that was sent', { id: 5, attachment: { id: 5 } }, 'checkmark'],
])('shows the right icon for %s', (_, message, icon) => {
  render(<Ticks {...message} read={false} />);
  expect(screen.getByRole('img').children[0]).toMatchObject({ props: { name: icon } });
});
