import { withoutMarkup } from '@/utils/html';

interface LessonBlock {
  kind: 'heading' | 'bullet' | 'text';
  text: string;
  bold?: boolean;
}

/**
 * A piece of text is a heading if a heading in the HTML contains this many of its first letters.
 */
const MATCH_LENGTH = 20;

/** Splits the simple HTML of a lesson into headings, bullet points and paragraphs. */
export function toLessonBlocks(content: string): LessonBlock[] {
  const headings = Array.from(content.matchAll(/<h[1-4][^>]*>([^<]*)/g), ([, text = '']) =>
    withoutMarkup(text),
  );
  const blocks = content
    .replace(/<br\s*\/?>/gi, '\n')
    .replace(/<\/?(?:div|section|article)[^>]*>/gi, '')
    .split(/<\/?(?:p|h[1-4]|li|ul|ol)[^>]*>/i)
    .flatMap((piece): LessonBlock[] => {
      const text = withoutMarkup(piece);
      if (text === '') return [];
      const start = text.slice(0, MATCH_LENGTH);
      if (headings.some((heading) => heading.includes(start))) return [{ kind: 'heading', text }];
      if (/^[-•]/.test(piece.trim())) {
        return [{ kind: 'bullet', text: text.replace(/^[-•]\s*/, '') }];
      }
      return [{ kind: 'text', text, bold: /<(?:b|strong)>/i.test(piece) }];
    });
  return blocks.length > 0 ? blocks : [{ kind: 'text', text: withoutMarkup(content) }];
}
