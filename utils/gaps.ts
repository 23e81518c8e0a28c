/** Also counts characters that can't be seen. */
const EMPTY = /^[\s\u00AD\u200B-\u200F\u2060\u2800\u3164]*$/;
const MOST = 2;

/**
 * Returns a text with at most two empty lines in a row. Use it for texts of other members that are
 * shown in full: thousands of empty lines would push everything else out of reach.
 */
export function withoutGaps(text = ''): string {
  let empty = 0;
  const lines = text.split('\n').filter((line) => {
    empty = EMPTY.test(line) ? empty + 1 : 0;
    return empty <= MOST;
  });
  return lines.join('\n');
}
