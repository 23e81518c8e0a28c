import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Font, type Glyph, parse } from 'opentype.js';

/** Breaks texts into lines as Android does: with Roboto, and in whole pixels. */

export interface TextStyle {
  fontSize?: number;
  fontWeight?: string;
  fontFamily?: string;
  lineHeight?: number;
  letterSpacing?: number;
  textTransform?: string;
  allowFontScaling?: boolean;
  maxFontSizeMultiplier?: number;
  color?: number;
}

/** A part of a text with one style. */
export interface Run {
  text: string;
  style: TextStyle;
}

interface Letter {
  char: string;
  width: number;
  run: Run;
}

interface Line {
  letters: Letter[];
  height: number;
}

export interface Paragraph {
  words: string;
  lines: Line[];
  width: number;
  height: number;
  /** The first word that is wider than the text. Android breaks it anywhere. */
  brokenWord?: string;
}

/** How many pixels of the phone are as wide as one unit of the app. */
export const DENSITY = 2;
const roundUp = (size: number) => Math.ceil(size * DENSITY - 0.001) / DENSITY;

/** How far the lines of each font reach above and below the letters' base, relative to its size. */
const ROBOTO = { top: 1.0562, ascent: 0.9277, descent: 0.2441, bottom: 0.271 };
const ICONS = { top: 0.8848, ascent: 0.8867, descent: 0.1387, bottom: 0.1387 };
/** The width of an emoji, and about that of other symbols that Roboto lacks. */
const EMOJI_WIDTH = 1.245;
const SYMBOL_WIDTH = 0.95;
const EMOJI = /^(?![\0-\xff])(\p{Extended_Pictographic}|\p{Regional_Indicator})/u;

export const isIcon = ({ fontFamily = '' }: TextStyle) => /icon/i.test(fontFamily);

const WEIGHTS = [
  '100Thin',
  '200ExtraLight',
  '300Light',
  '400Regular',
  '500Medium',
  '600SemiBold',
  '700Bold',
  '800ExtraBold',
  '900Black',
];
const ROBOTO_FOLDER = join(__dirname, '../node_modules/@expo-google-fonts/roboto');
/** The font's files by weight. */
export const ROBOTO_FILES = new Map(
  WEIGHTS.map((name) => [name.slice(0, 3), join(ROBOTO_FOLDER, name, `Roboto_${name}.ttf`)]),
);

const fonts = new Map<string, { font: Font; widths: Map<string, number[]> }>();
function fontOf({ fontWeight = 'normal' }: TextStyle) {
  const weight = fontWeight.replace('normal', '400').replace('bold', '700');
  const loadedFont = fonts.get(weight);
  if (loadedFont) return loadedFont;
  const file = readFileSync(ROBOTO_FILES.get(weight) ?? '');
  const newFont = { font: parse(new Uint8Array(file).buffer), widths: new Map() };
  fonts.set(weight, newFont);
  return newFont;
}

/** An emoji of several characters is one letter. */
const segmenter = new Intl.Segmenter();
const charsOf = (text: string) => [...segmenter.segment(text)].map(({ segment }) => segment);

/** Returns the widths of a text's letters, relative to the font's size. */
function widthsOf(chars: string[], style: TextStyle): number[] {
  if (isIcon(style)) return chars.map(() => 1);
  const { font, widths } = fontOf(style);
  const text = chars.join('');
  const savedWidths = widths.get(text);
  if (savedWidths) return savedWidths;
  let previous: Glyph | undefined;
  const newWidths = chars.map((char) => {
    const glyph = font.charToGlyph(char);
    // Android measures each word on its own, so a space doesn't move the letters beside it.
    const kerning = previous && char !== ' ' ? font.getKerningValue(previous, glyph) : 0;
    previous = char === ' ' ? undefined : glyph;
    if (char === '\n') return 0;
    if (EMOJI.test(char)) return EMOJI_WIDTH;
    return glyph.index === 0 ? SYMBOL_WIDTH : (glyph.advanceWidth + kerning) / font.unitsPerEm;
  });
  widths.set(text, newWidths);
  return newWidths;
}

function lettersOf(run: Run): Letter[] {
  const { text, style } = run;
  const chars = charsOf(style.textTransform === 'uppercase' ? text.toUpperCase() : text);
  const { fontSize = 14, letterSpacing = 0 } = style;
  return widthsOf(chars, style).map((width, index) => ({
    char: chars[index] ?? '',
    width: width * fontSize + letterSpacing,
    run,
  }));
}

/** Returns the style at the size of texts in the phone's settings. */
export function enlarged(style: TextStyle, textScale: number): TextStyle {
  const { fontSize = 14, lineHeight, letterSpacing = 0, allowFontScaling = true } = style;
  const scale = allowFontScaling ? textScale : 1;
  return {
    ...style,
    // Android only limits the size of the font.
    fontSize: roundUp(fontSize * Math.min(scale, style.maxFontSizeMultiplier || Infinity)),
    lineHeight: lineHeight && lineHeight * scale,
    letterSpacing: letterSpacing * scale,
  };
}

export const textOf = (letters: Letter[]) => letters.map(({ char }) => char).join('');
const isSpace = ({ char }: Letter) => /\s/.test(char);

/** Lines can also break inside "and/or", but not inside "7/10". */
function canBreakBetween(letter: Letter, next: Letter): boolean {
  if (letter.char === '\n') return true;
  if (isSpace(next)) return false;
  return isSpace(letter) || (/[-–—/|]/.test(letter.char) && !/[-–—/|\d]/.test(next.char));
}

/** Returns the words, each with the spaces after it. */
function wordsOf(letters: Letter[]): Letter[][] {
  const words: Letter[][] = [];
  for (const [index, letter] of letters.entries()) {
    const previous = letters[index - 1];
    if (!previous || canBreakBetween(previous, letter)) words.push([]);
    words.at(-1)?.push(letter);
  }
  return words;
}

const sum = (letters: Letter[]) => letters.reduce((total, { width }) => total + width, 0);
/** Spaces at the end of a line may reach beyond it. */
export const widthOf = (letters: Letter[]) =>
  sum(letters.slice(0, letters.findLastIndex((letter) => !isSpace(letter)) + 1));

export function paragraph(runs: Run[], maxWidth = Infinity, maxLines = Infinity): Paragraph {
  const limit = maxWidth + 0.01;
  let line: Letter[] = [];
  const lines = [line];
  const startLine = () => {
    line = [];
    lines.push(line);
  };
  let brokenWord: string | undefined;
  for (const word of wordsOf(runs.flatMap(lettersOf))) {
    const isBroken = widthOf(word) > limit;
    if (isBroken) brokenWord ??= textOf(word).trim();
    if (line.length > 0 && sum(line) + widthOf(word) > limit) startLine();
    for (const letter of word) {
      if (isBroken && line.length > 0 && sum(line) + letter.width > limit) startLine();
      line.push(letter);
    }
    if (word.at(-1)?.char === '\n') startLine();
  }
  const shownLines = lines.slice(0, maxLines).map((letters, index) => ({
    // The last line contains the rest of the text, which is cut off.
    letters: index === maxLines - 1 ? lines.slice(index).flat() : letters,
    height: heightOf(
      letters.length > 0 ? letters.map(({ run }) => run) : runs.slice(-1),
      index === 0,
      index === lines.length - 1,
    ),
  }));
  return {
    words: runs.map(({ text }) => text).join(''),
    lines: shownLines,
    width: roundUp(Math.max(...lines.map(widthOf))),
    height: shownLines.reduce((total, { height }) => total + height, 0),
    brokenWord,
  };
}

/** Makes the letters smaller until the text fits, as with `adjustsFontSizeToFit`. */
export function fittedParagraph(
  runs: Run[],
  maxWidth: number,
  maxHeight: number,
  maxLines: number,
  scale = 1,
): Paragraph {
  const smallRuns = runs.map(({ text, style: { fontSize = 14, ...style } }) => ({
    text,
    style: { ...style, fontSize: fontSize * scale },
  }));
  const { lines, height } = paragraph(smallRuns, maxWidth);
  const isFitting = lines.length <= maxLines && height <= maxHeight + 0.01;
  if (isFitting || scale <= 0.5) return paragraph(smallRuns, maxWidth, maxLines);
  return fittedParagraph(runs, maxWidth, maxHeight, maxLines, scale - 0.02);
}

/** Android adds some space above the first line and below the last. */
function heightOf(runs: Run[], isFirst: boolean, isLast: boolean): number {
  let [above, below] = [0, 0];
  for (const { style } of new Set(runs)) {
    const pixels = (style.fontSize ?? 14) * DENSITY;
    const { top, ascent, descent, bottom } = isIcon(style) ? ICONS : ROBOTO;
    let [up, down] = [Math.round(ascent * pixels), Math.round(descent * pixels)];
    if (style.lineHeight) {
      const leading = Math.ceil(style.lineHeight * DENSITY) - up - down;
      [up, down] = [up + Math.ceil(leading / 2), down + Math.floor(leading / 2)];
    } else {
      if (isFirst) up = Math.ceil(top * pixels);
      if (isLast) down = Math.ceil(bottom * pixels);
    }
    [above, below] = [Math.max(above, up), Math.max(below, down)];
  }
  return (above + below) / DENSITY;
}
