/** Also counts characters that can't be seen. */
const EMPTY = /^[\s\p{M}\p{C}\u115F\u1160\u2800\u3164\uFFA0]*$/u;
const MOST_EMPTY = 2;
const MOST_LINES = 100;

/** No language puts this many marks on one letter. Each one is drawn above or below the last. */
const STACKED = /(\p{M}{8})\p{M}+/gu;

/**
 * Returns a text with at most two empty lines in a row, and without line breaks after its first 100
 * lines. Use it for texts of other members that are shown in full: with thousands of short lines,
 * one text would push everything else out of reach. Thousands of accents would cover it.
 */
export function withoutGaps(text = ''): string {
  let empty = 0;
  return text
    .replace(STACKED, '$1')
    .split('\n')
    .filter((line) => {
      empty = EMPTY.test(line) ? empty + 1 : 0;
      return empty <= MOST_EMPTY;
    })
    .map((line, index) => (index < MOST_LINES ? '\n' : ' ') + line)
    .join('')
    .slice(1);
}
