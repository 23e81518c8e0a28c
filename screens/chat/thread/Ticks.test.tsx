import { render, screen } from '@testing-library/react-native';
import { Ticks } from './Ticks';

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
