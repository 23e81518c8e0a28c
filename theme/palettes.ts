import { colors } from './colors';
import { c } from './tokens';

/** What the pieces of the kit are painted with, by what a colour is for. */
export interface Palette {
  page: string;
  card: string;
  /** Fields to search in, bars, and chips without a state. */
  sunken: string;
  /** Under a bar that fills. */
  track: string;
  border: string;
  /** Around what is written in: it has to be seen. */
  edge: string;
  text: string;
  /** Second to `text`, before `muted`. */
  soft: string;
  muted: string;
  /** Buttons that lead on, and what is chosen in a row of tabs. */
  fill: string;
  onFill: string;
  /** Signs, rims and words of what is chosen or well. */
  sign: string;
  rim: string;
  good: string;
  goodSoft: string;
  warn: string;
  warnSoft: string;
  bad: string;
  badSoft: string;
}

export const WHITE: Palette = {
  page: c.white,
  card: c.white,
  sunken: c.chip,
  track: c.surface,
  border: c.border,
  edge: '#DDE2E9',
  text: c.text,
  soft: c.textSoft,
  muted: c.muted,
  fill: c.green,
  onFill: c.white,
  sign: c.green,
  rim: c.green,
  good: c.greenDark,
  goodSoft: c.greenSoft,
  warn: c.goldDark,
  warnSoft: c.orangeSoft,
  // Any lighter, and words on the soft red would be hard to read.
  bad: '#D00A04',
  badSoft: c.redSoft,
};

export const MINT: Palette = {
  page: colors.bg0,
  card: colors.bg1,
  sunken: colors.bg3,
  track: colors.track,
  border: colors.border,
  edge: '#BFDCCB',
  text: colors.text1,
  soft: colors.text2,
  muted: colors.text3,
  fill: colors.btnBg,
  onFill: colors.btnInk,
  sign: colors.greenVal,
  rim: colors.green,
  good: colors.greenVal,
  goodSoft: colors.greenBg,
  warn: colors.goldVal,
  warnSoft: colors.goldBg,
  bad: colors.red,
  badSoft: colors.redBg,
};

/** A colour written as in both tables. */
export type Hex = `#${string}`;

/** The same colour as a light ground for words in it. */
export const tinted = (color: Hex): Hex => `${color}20`;

/** White or near black, whichever is easier to read on a colour. */
export const inkOn = (color: Hex): Hex =>
  brightness(partsOf(color)) > 0.2 ? colors.text1 : colors.btnInk;

/** The same hue, as dark as words on white or on its own tint need it in the sun. */
export function readable(color: Hex): Hex {
  const parts = partsOf(color);
  const ground = brightness(parts.map((part) => 255 - (255 - part) / 8)) + 0.05;
  let ink = parts;
  while (ground / (brightness(ink) + 0.05) < 4.5) ink = ink.map((part) => Math.floor(part * 0.95));
  return `#${ink.map((part) => part.toString(16).padStart(2, '0')).join('')}`;
}

const partsOf = (color: Hex): number[] =>
  [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));

/** From 0 for black to 1 for white, as eyes see it. */
function brightness(parts: readonly number[]): number {
  const [red = 0, green = 0, blue = 0] = parts.map((part) =>
    part <= 10 ? part / 3294.6 : ((part / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
