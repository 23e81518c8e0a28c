/** Also counts characters that can't be seen. */
const EMPTY_LINE = /^[\s\p{M}\p{C}\u115F\u1160\u2800\u3164\uFFA0]*$/u;
const MAX_EMPTY_LINES = 2;
const MAX_LINES = 250;

/** No language puts this many marks on one letter. Each one is drawn above or below the last. */
const STACKED_MARKS = /(\p{M}{8})\p{M}+/gu;

/**
 * Returns a text with at most two empty lines in a row, and without line breaks after its first 250
 * lines. Use it for texts of other members that are shown in full: with thousands of short lines,
 * one text would push everything else out of reach. Thousands of accents would cover it.
 */
export function withoutGaps(text = ''): string {
  let emptyCount = 0;
  return text
    .replace(STACKED_MARKS, '$1')
    .split('\n')
    .filter((line) => {
      emptyCount = EMPTY_LINE.test(line) ? emptyCount + 1 : 0;
      return emptyCount <= MAX_EMPTY_LINES;
    })
    .map((line, index) => (index < MAX_LINES ? '\n' : ' ') + line)
    .join('')
    .slice(1);
}
