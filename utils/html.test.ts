/*
 * Checks that markup becomes plain text with its paragraphs and line breaks, while signs such as
 * "<" in ordinary sentences stay.
 */
import { inOneLine, withoutMarkup } from './html';

it.each([
  ['<p>One</p><p>Two</p>', 'One\n\nTwo'],
  ['<h2>One</h2>\n<p>Two</p>', 'One\n\nTwo'],
  ['<p>Win <b class="x">big</b> &amp; <a href="https://b.example">fast</a></p>', 'Win big & fast'],
  ['<p>https://b.example/?a=1&amp;b=2<br>Next</p>', 'https://b.example/?a=1&b=2\nNext'],
  ['<p>5 &lt; 6</p><!-- a note --><br/>', '5 < 6'],
  ['Only where price < 50 and seats > 10', 'Only where price < 50 and seats > 10'],
])('%s reads %s', (html, words) => expect(withoutMarkup(html)).toBe(words));

it('puts the paragraphs on one line for a card', () =>
  expect(inOneLine('<p>One</p><p>Two</p>')).toBe('One Two'));

// With 200,000 openings and no ">" after them, searching to the end of the text from each one
// would take very long.
it('keeps tags without an end, however many a text has', () => {
  const unfinished = '<a <p '.repeat(100_000).trim();
  expect(withoutMarkup(`<p>${unfinished}`)).toBe(unfinished);
});
