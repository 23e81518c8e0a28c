/*
 * Splits a lesson's text into paragraphs, or its HTML into blocks that can be drawn without
 * knowing about tags. For HTML, toBlocks finds the outer elements and toBlock reads the content of
 * each by its kind, down to runs, items or cells. All text ends up in toText, which leaves no tags
 * behind.
 */
import { withoutEntities } from '@/utils/html';

/** Parses the texts of written lessons, which are plain text or simple HTML. */

const TAG = /<[a-z!/][^>]*>/i;
/**
 * A separate global copy for replacing. TAG itself has no "g" flag, because test() on a global
 * pattern remembers its position and could miss a tag in the next text.
 */
const TAGS = new RegExp(TAG, 'gi');
const BREAK = /<br\s*\/?>/gi;
const BLOCK = elementsOf('h2|h3|p|ul|ol|blockquote|table');
const BOLD = elementsOf('b|strong');
const ITEM = elementsOf('li');
const TABLE_ROW = elementsOf('tr');
const CELL = elementsOf('td|th');

export interface Run {
  /** "\n" is a line break. */
  text: string;
  bold?: boolean;
}

export type Block =
  | { kind: 'h2' | 'h3'; text: string }
  | { kind: 'p' | 'blockquote'; runs: Run[] }
  | { kind: 'ul' | 'ol'; items: Run[][] }
  | { kind: 'table'; rows: { text: string; isHead: boolean }[][] };

/**
 * Finds elements with their tag and their content. With `[\s\S]*?` for the content, phones would
 * read the rest of the lesson again for each element.
 */
function elementsOf(tags: string): RegExp {
  // The lookahead captures the content as group 2, and \2 then consumes it in one piece, so the
  // engine can't go back into it. Content ends at the first closing tag of the same name. Callers
  // rely on group 1 being the tag and group 2 the content.
  const content = String.raw`(?=([^<]*(?:<(?!/\1>)[^<]*)*))\2`;
  return new RegExp(String.raw`<(${tags})(?:\s[^>]*)?>${content}</\1>`, 'gi');
}

export const isPlainText = (body: string): boolean => body !== '' && !TAG.test(body);

export function toParagraphs(text: string): string[] {
  // Windows line ends go first, or "\r\n\r\n" would not count as an empty line. A single "\n"
  // stays inside its paragraph.
  const pieces = text.replace(/\r\n/g, '\n').split(/\n{2,}/);
  return pieces.map((piece) => piece.trim()).filter(Boolean);
}

export function toBlocks(html: string): Block[] {
  const blocks: Block[] = [];
  let end = 0;
  const addParagraph = (text: string) => {
    const line = toLine(text);
    if (line) blocks.push({ kind: 'p', runs: [{ text: line }] });
  };
  // Text between known blocks is kept as paragraphs of its own. `end` marks where the last block
  // stopped, and the call after the loop adds what follows the final one.
  for (const { index, 0: whole, 1: tag = '', 2: content = '' } of html.matchAll(BLOCK)) {
    addParagraph(html.slice(end, index));
    blocks.push(toBlock(tag.toLowerCase() as Block['kind'], content));
    end = index + whole.length;
  }
  addParagraph(html.slice(end));
  return blocks;
}

function toBlock(kind: Block['kind'], content: string): Block {
  switch (kind) {
    case 'h2':
    case 'h3':
      return { kind, text: toLine(content) };
    case 'p':
    case 'blockquote':
      return { kind, runs: toRuns(content) };
    case 'ul':
    case 'ol':
      return { kind, items: findAll(content, ITEM).map(([, item]) => toRuns(item)) };
    case 'table':
      return {
        kind,
        rows: findAll(content, TABLE_ROW).map(([, row]) =>
          findAll(row, CELL).map(([tag, cell]) => ({ text: toLine(cell), isHead: tag === 'th' })),
        ),
      };
  }
}

const findAll = (text: string, element: RegExp): [tag: string, content: string][] =>
  Array.from(text.matchAll(element), ([, tag = '', content = '']) => [tag.toLowerCase(), content]);

/**
 * Cuts the text at bold elements and line breaks. The text "a", a br tag, "b " and a bold "c" give
 * the runs "a", "\n", "b " and a bold "c".
 */
function toRuns(html: string): Run[] {
  const runs: Run[] = [];
  let end = 0;
  const addPlain = (text: string) => {
    for (const [index, piece] of text.split(BREAK).entries()) {
      if (index > 0) runs.push({ text: '\n' });
      runs.push({ text: toText(piece) });
    }
  };
  for (const { index, 0: whole, 2: content = '' } of html.matchAll(BOLD)) {
    addPlain(html.slice(end, index));
    runs.push({ text: toText(content).trim(), bold: true });
    end = index + whole.length;
  }
  addPlain(html.slice(end));
  return trimEnds(runs.filter(({ text }) => text !== ''));
}

function trimEnds(runs: Run[]): Run[] {
  const isText = ({ text }: Run) => text !== '\n';
  const first = runs.find(isText);
  if (first) first.text = first.text.trimStart();
  const last = runs.findLast(isText);
  if (last) last.text = last.text.trimEnd();
  return runs.filter(({ text }) => text !== '');
}

/**
 * Breaks become spaces before the tags are removed; otherwise "Day", a br tag and "one" would read
 * "Dayone".
 */
const toLine = (html: string): string => toText(html.replace(BREAK, ' ')).trim();

/** Removes tags, decodes entities and reduces white space to single spaces. */
const toText = (html: string): string =>
  withoutEntities(html.replace(TAGS, '')).replace(/\s+/g, ' ');
