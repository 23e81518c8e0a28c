/*
 * Checks how typed or pasted text becomes plain text, a code, a message or an amount. Each table
 * pairs an input with the exact result.
 */
import { amountIn, codeIn, normalizeTyped, toAmountText, withPhrase } from './typed';

// The inputs contain invisible direction marks and spaces, non-breaking hyphens, and Arabic-Indic,
// Persian and full-width digits.
test.each([
  ['\u202A+254 712\u2011345\u2011678\u202C', '+254 712-345-678'],
  ['\u0660\u0667\u0661\u0662 \u06F3\u06F4\u06F5 \uFF16\uFF17\uFF18', '0712 345 678'],
  ['\u200Bmary\u2011ann@example.com\uFEFF', 'mary-ann@example.com'],
])('%j is read as "%s"', (input, text) => {
  expect(normalizeTyped(input)).toBe(text);
});

// Shorter numbers around the code, such as 12, 2026 or 10, must not end up in it.
test.each([
  ['971551', '971551'],
  ['971 551', '971551'],
  ['Your code is 971 551', '971551'],
  ['Brivano: 971551 is your code. It expires in 10 minutes.', '971551'],
  ['Order 12 of 2026: code 971-551', '971551'],
  // While the member is typing, and with one digit too many.
  ['97', '97'],
  ['9715512', '971551'],
  ['code', ''],
])('the code in "%s"', (input, code) => {
  expect(codeIn(input, 6)).toBe(code);
});

// A text that is itself one of the phrases is replaced; other text is kept and the phrase follows
// after one space.
test.each([
  ['', 'Thank you'],
  ['Enjoy!', 'Thank you'],
  ['For your birthday. ', 'For your birthday. Thank you'],
  ['Thank you!', 'Thank you!'],
])('a tap on a phrase turns "%s" into "%s"', (text, newText) => {
  expect(withPhrase(text, 'Thank you', ['Enjoy!', 'Thank you'])).toBe(newText);
});

// With 0 places, "12.5" becomes "12." and not "125", which would be ten times too much. In
// "1.2.345" the second dot goes, and two decimals remain.
test.each([
  ['1,500', 0, '1500', 1500],
  ['KSh. 1,500.00', 0, '1500.', 1500],
  ['KSh. 1,500.5', 2, '1500.5', 1500.5],
  ['12.5', 0, '12.', 12],
  ['-20', 0, '20', 20],
  ['1e5', 0, '15', 15],
  ['12.', 2, '12.', 12],
  ['1.2.345', 2, '1.23', 1.23],
  ['.5', 2, '0.5', 0.5],
  ['.', 2, '.', 0],
  ['', 2, '', 0],
])('the amount in "%s" with %i places', (input, maxDecimals, amountText, amount) => {
  expect(toAmountText(input, maxDecimals)).toBe(amountText);
  expect(amountIn(amountText)).toBe(amount);
});
