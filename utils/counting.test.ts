/*
 * Checks how counts choose between singular and plural, and how state names lose their
 * underscores.
 */
import { counting, spaced } from './counting';

test.each([
  [0, '0 replies'],
  [1, '1 reply'],
  [2500, '2,500 replies'],
])('%s is counted as "%s"', (count, words) => {
  expect(counting(count, 'reply', 'replies')).toBe(words);
});

test('no state is shown with its underlines', () => {
  expect(spaced('waiting_for_client')).toBe('waiting for client');
});
