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

export const CURRENT: Palette = {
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
  bad: c.red,
  badSoft: c.redSoft,
};

export const OLDER: Palette = {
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
export function inkOn(color: Hex): Hex {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(color.slice(at, at + 2), 16) / 255;
    return part <= 0.04 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > 0.2 ? colors.text1 : colors.btnInk;
}
