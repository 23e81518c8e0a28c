import { plainArticle } from './html';

it.each([
  ['<p>One</p><p>Two</p>', 'One\n\nTwo'],
  ['<h2>One</h2>\n<p>Two</p>', 'One\n\nTwo'],
  ['<p>Win <b class="x">big</b> &amp; <a href="https://b.example">fast</a></p>', 'Win big & fast'],
  ['<p>5 &lt; 6</p><br/>', '5 < 6'],
  ['Plain', 'Plain'],
])('%s reads %s', (html, words) => expect(plainArticle(html)).toBe(words));
