const ENTITIES: Record<string, string> = {
  '&amp;': '&',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&#39;': "'",
  '&apos;': "'",
  '&nbsp;': ' ',
  '&mdash;': '—',
  '&ndash;': '–',
};

/** Replaces entities such as "&amp;" with their characters. */
export const withoutEntities = (html: string): string =>
  html.replace(
    /&#?\w+;/g,
    (entity) => ENTITIES[entity.toLowerCase()] ?? characterOf(entity) ?? entity,
  );

/** "&#8217;" or "&#x2019;" */
function characterOf(entity: string): string | undefined {
  const [, hex, code] = /^&#(x?)([\da-f]+);$/i.exec(entity) ?? [];
  const codePoint = Number.parseInt(code ?? '', hex ? 16 : 10);
  return codePoint > 0 && codePoint <= 0x10ffff ? String.fromCodePoint(codePoint) : undefined;
}

const INLINE_TAG =
  /<\/?(?:a|abbr|b|code|em|font|i|mark|s|small|span|strong|sub|sup|u)(?:\s[^>]*)?(?:>|$)/gi;
const ANY_TAG = /<[a-z/!][^>]*(?:>|$)/gi;

/**
 * Replaces tags. The patterns also find a tag without an end, which stays as it is: otherwise they
 * would look for its end again and again, and a long text could stop the app.
 */
const replaceTags = (html: string, tags: RegExp, replacement: string): string =>
  html.replace(tags, (tag) => (tag.endsWith('>') ? replacement : tag));

/**
 * Returns a text without its HTML tags. Each block starts on a new line. A "<" before a space or a
 * digit isn't a tag, but means "less than".
 */
export const withoutMarkup = (html: string): string =>
  withoutEntities(
    replaceTags(replaceTags(html, INLINE_TAG, ''), ANY_TAG, '\n')
      .replace(/\n{3,}/g, '\n\n')
      .trim(),
  );

/**
 * Returns a text without its HTML tags, on one line. For cards, which show only the first lines:
 * empty ones would waste the space.
 */
export const inOneLine = (html: string): string => withoutMarkup(html).replace(/\s+/g, ' ');
