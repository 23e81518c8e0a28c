import { colors } from './colors';
import { c } from './tokens';

/** The colours of the kit's components, by purpose. */
export interface Palette {
  page: string;
  card: string;
  /** For search fields, bars, and chips without a status. */
  sunken: string;
  /** The background of a progress bar. */
  track: string;
  border: string;
  /** The border of text fields, which has to be easy to see. */
  fieldBorder: string;
  text: string;
  /** Weaker than `text`, stronger than `muted`. */
  soft: string;
  muted: string;
  /** For the main buttons, and for the selected tab. */
  fill: string;
  onFill: string;
  /** For icons, borders and texts of what is selected or good. */
  accent: string;
  accentBorder: string;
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
  fieldBorder: '#DDE2E9',
  text: c.text,
  soft: c.textSoft,
  muted: c.muted,
  fill: c.green,
  onFill: c.white,
  accent: c.green,
  accentBorder: c.green,
  good: c.greenDark,
  goodSoft: c.greenSoft,
  warn: c.goldDark,
  warnSoft: c.orangeSoft,
  // Texts in a lighter red would be hard to read on the soft red.
  bad: '#D00A04',
  badSoft: c.redSoft,
};

export const MINT: Palette = {
  page: colors.bg0,
  card: colors.bg1,
  sunken: colors.bg3,
  track: colors.track,
  border: colors.border,
  fieldBorder: '#BFDCCB',
  text: colors.text1,
  soft: colors.text2,
  muted: colors.text3,
  fill: colors.btnBg,
  onFill: colors.btnInk,
  accent: colors.greenVal,
  accentBorder: colors.green,
  good: colors.greenVal,
  goodSoft: colors.greenBg,
  warn: colors.goldVal,
  warnSoft: colors.goldBg,
  bad: colors.red,
  badSoft: colors.redBg,
};

/** A colour as it is written in both palettes. */
export type HexColor = `#${string}`;

/** Returns a light background for texts in the same colour. */
export const tintOf = (color: HexColor): HexColor => `${color}20`;

/** Returns white or near black, whichever is easier to read on a colour. */
export const inkOn = (color: HexColor): HexColor =>
  brightness(channelsOf(color)) > 0.2 ? colors.text1 : colors.btnInk;

/** Returns the same hue, dark enough for texts on white or on its own tint, even in the sun. */
export function readableInk(color: HexColor): HexColor {
  const channels = channelsOf(color);
  const tintBrightness = brightness(channels.map((channel) => 255 - (255 - channel) / 8)) + 0.05;
  let ink = channels;
  while (tintBrightness / (brightness(ink) + 0.05) < 4.5)
    ink = ink.map((channel) => Math.floor(channel * 0.95));
  return `#${ink.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}

const channelsOf = (color: HexColor): number[] =>
  [1, 3, 5].map((index) => Number.parseInt(color.slice(index, index + 2), 16));

/** Returns how bright a colour looks, from 0 for black to 1 for white. */
function brightness(channels: readonly number[]): number {
  const [red = 0, green = 0, blue = 0] = channels.map((channel) =>
    channel <= 10 ? channel / 3294.6 : ((channel / 255 + 0.055) / 1.055) ** 2.4,
  );
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
