/*
 * Checks that only a count of 1 takes the singular, and that every underscore becomes a space.
 */
import { pluralize, withSpaces } from './pluralize';

test.each([
  [0, '0 replies'],
  [1, '1 reply'],
  [2500, '2,500 replies'],
])('%s replies are written as "%s"', (count, words) => {
  expect(pluralize(count, 'reply', 'replies')).toBe(words);
});

test('states are shown without underscores', () => {
  expect(withSpaces('waiting_for_client')).toBe('waiting for client');
});
