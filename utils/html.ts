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

/** The signs that stand for others, written out. */
export const withoutEntities = (html: string): string =>
  html.replace(
    /&#?\w+;/g,
    (entity) => ENTITIES[entity.toLowerCase()] ?? numbered(entity) ?? entity,
  );

/** "&#8217;" or "&#x2019;" */
function numbered(entity: string): string | undefined {
  const [, hex, code] = /^&#(x?)([\da-f]+);$/i.exec(entity) ?? [];
  const point = Number.parseInt(code ?? '', hex ? 16 : 10);
  return point > 0 && point <= 0x10ffff ? String.fromCodePoint(point) : undefined;
}

const INLINE = /<\/?(?:a|abbr|b|code|em|font|i|mark|s|small|span|strong|sub|sup|u)(?:\s[^>]*)?>/gi;

/**
 * The words of a text that may hold markup: what stands between two blocks stands on lines of its
 * own. A "<" before a blank or a figure begins none: it says "less than".
 */
export const withoutMarkup = (html: string): string =>
  withoutEntities(
    html
      .replace(INLINE, '')
      .replace(/<[a-z/!][^>]*>/gi, '\n')
      .replace(/\n{3,}/g, '\n\n')
      .trim(),
  );

/** The same words on one line, for a card that cuts them off: an empty one would end it early. */
export const inOneLine = (html: string): string => withoutMarkup(html).replace(/\s+/g, ' ');
