import { plainArticle, withoutMarkup } from './html';

it.each([
  ['<p>One</p><p>Two</p>', 'One\n\nTwo'],
  ['<h2>One</h2>\n<p>Two</p>', 'One\n\nTwo'],
  ['<p>Win <b class="x">big</b> &amp; <a href="https://b.example">fast</a></p>', 'Win big & fast'],
  ['<p>5 &lt; 6</p><br/>', '5 < 6'],
  ['Plain', 'Plain'],
])('%s reads %s', (html, words) => expect(plainArticle(html)).toBe(words));

it.each([
  ['<p class="x">Ten <b>tags</b></p><!-- a note --><br/>', 'Ten tags'],
  ['Only where price < 50 and seats > 10', 'Only where price < 50 and seats > 10'],
])('%s says %s', (html, words) => expect(withoutMarkup(html)).toBe(words));
