/*
 * These tests feed stored values, broken ones included, to the loaders of the text settings and of
 * the PDF and video positions, and text or HTML strings to the lesson text functions. Storage is a
 * mock, so a loader test first sets what `storage.get` resolves to and then compares the loader's
 * result. The text tests need no storage.
 */
import { storage } from '@/platform/storage';
import { loadLessonPrefs } from './lessonPrefs';
import { isPlainText, toBlocks, toParagraphs } from './lessonText';
import { loadPdfPosition, loadVideoPosition } from './positions';

jest.mock('@/platform/storage', () => ({ storage: { get: jest.fn(), set: jest.fn() } }));

/**
 * Strings are passed on raw so that a row can hold broken JSON such as `{broken`. Other values are
 * serialised first.
 */
const mockStored = (value: unknown) =>
  jest.mocked(storage.get).mockResolvedValue(typeof value === 'string' ? value : json(value));
const json = (value: unknown) => JSON.stringify(value);

// Scales out of range are clamped (5 gives 1.6, -1 gives 0.9) and 1.25 becomes 1.3, while an
// unknown line spacing or mode falls back to its default.
test.each([
  [{ textScale: 5, lineSpacing: 1.35, mode: 'dark' }, [1.6, 1.35, 'dark']],
  [{ textScale: -1, lineSpacing: '1.35', mode: 'Dark' }, [0.9, 1, 'light']],
  [{ textScale: 1.25, lineSpacing: 1.5 }, [1.3, 1, 'light']],
  [{ textScale: 'abc' }, [1, 1, 'light']],
  ['null', [1, 1, 'light']],
  ['{broken', [1, 1, 'light']],
])('reads valid text settings from %j', async (value, [textScale, lineSpacing, mode]) => {
  mockStored(value);
  expect(await loadLessonPrefs()).toEqual({ textScale, lineSpacing, mode });
});

test.each([
  [
    { page: -3, zoom: 0.3 },
    { page: 1, zoom: 0.5 },
  ],
  [
    { page: 2.9, zoom: 10 },
    { page: 2, zoom: 4 },
  ],
  [
    { page: '7', zoom: 1.3 },
    { page: 7, zoom: 1.3 },
  ],
  ['no json', { page: 1, zoom: 1 }],
])('reads a valid PDF position from %j', async (value, position) => {
  mockStored(value);
  expect(await loadPdfPosition(1)).toEqual(position);
});

// A length of 602 differs from 600 by more than 1 s, so the video starts again. At 600 the limit
// is 597: 598 restarts and 596.9 continues. A length of 0 skips both checks.
test.each([
  [120, 600.5, 120],
  [120, 602, 0],
  [598, 600, 0],
  [596.9, 600, 596.9],
  [-4, 600, 0],
  [598, 0, 598],
])(
  'a 600 s video that was stopped at %d s and is now %d s long continues at %d s',
  async (seconds, length, position) => {
    mockStored({ seconds, ofDuration: 600 });
    expect(await loadVideoPosition(1, length)).toBe(position);
  },
);

test.each([
  ['', false],
  ['Line one\n\nLine two', true],
  ['Profit < cost', true],
  ['Hello <b>world</b>', false],
  ['<!-- note -->', false],
])('%j is plain text: %s', (body, plain) => expect(isPlainText(body)).toBe(plain));

test('splits paragraphs at empty lines', () => {
  expect(toParagraphs('A\r\n\r\nB\n\n\nC\nD')).toEqual(['A', 'B', 'C\nD']);
  // A line that holds a space isn't empty, so it doesn't split the text.
  expect(toParagraphs('A\n \nB')).toHaveLength(1);
});

/**
 * Builds an expected paragraph: a plain string is a normal run, a one-item array is a bold one.
 */
const p = (...runs: (string | [bold: string])[]) => ({
  kind: 'p',
  runs: runs.map((run) => (typeof run === 'string' ? { text: run } : { text: run[0], bold: true })),
});

test.each([
  [' \n ', []],
  ['Intro<P class="x">Body</p>Outro', [p('Intro'), p('Body'), p('Outro')]],
  ['<p>One <strong> two </strong> three</p>', [p('One ', ['two'], ' three')]],
  ['<p>  a<br/>b <b></b> </p>', [p('a', '\n', 'b ')]],
  ['<p>Fish &amp; chips&hellip; &amp;lt; &lt;b&gt;</p>', [p('Fish & chips&hellip; &lt; <b>')]],
  ['<pre>x</pre><p>open', [p('xopen')]],
  ['<h2>A<br>b <i>c</i></h2>', [{ kind: 'h2', text: 'A b c' }]],
  ['<blockquote><p>Q</p></blockquote>', [{ ...p('Q'), kind: 'blockquote' }]],
  ['<ol>x<li>1</li><li><b>2</b></li></ol>', [{ kind: 'ol', items: [p('1').runs, p(['2']).runs] }]],
  [
    '<table><caption>c</caption><tr><th>H</th></tr><tr><td>1&nbsp;</td></tr></table>',
    [{ kind: 'table', rows: [[{ text: 'H', isHead: true }], [{ text: '1', isHead: false }]] }],
  ],
])('%j becomes the right blocks', (html, blocks) => expect(toBlocks(html)).toEqual(blocks));
