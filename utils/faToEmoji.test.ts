import { faToEmoji } from './faToEmoji';

test.each([
  ['fa-trophy', '🏆'],
  ['  fas fa-trophy ', '🏆'],
  ['fa-plane', '✈️'],
  ['🎯', '🎯'],
  ['Fashion', 'Fashion'],
  // Only the first name is used, and it must match completely.
  ['fa-star-o', '?'],
  ['fa-solid fa-trophy', '?'],
  ['fa-Trophy', '?'],
  ['fashion', '?'],
  ['', '?'],
  [undefined, '?'],
])('%p shows as %s', (icon, emoji) => {
  expect(faToEmoji(icon, '?')).toBe(emoji);
});
