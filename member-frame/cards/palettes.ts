/*
 * Turns the text of a category into colours and an icon by searching an ordered table, one for
 * events and one for offers. Both exported functions pass their table and a default to
 * `paletteFor`, which is generic so that offers keep their extra `chip` colour. The tables are
 * built once, when the module loads, so cards of the same category share one palette object and
 * must not change it.
 */
import type { IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

/**
 * The colours and icon for a category. Categories are free text, so the first row with a matching
 * word is used.
 */

export interface EventPalette {
  tint: string;
  accent: string;
  icon: IconName;
}

interface OfferPalette extends EventPalette {
  /** The background of the shop's round icon. */
  chip: string;
}

type Row<P> = readonly [words: readonly string[], palette: P];

/**
 * The tint comes last so that it can be left out: of the events below, only the travel row passes
 * its own.
 */
const eventPalette = (
  accent: string,
  icon: IconName,
  tint: string = c.greenSoft,
): EventPalette => ({
  tint,
  accent,
  icon,
});

/**
 * 'Sports Night' gets the musical notes because 'night' stands a row above 'sport'.
 */
const EVENTS: readonly Row<EventPalette>[] = [
  [['game', 'quiz'], eventPalette(c.green, 'game-controller')],
  [['social', 'night', 'party'], eventPalette(c.green, 'musical-notes')],
  [['outdoor', 'hike', 'fitness', 'sport'], eventPalette(c.greenDark, 'trail-sign')],
  [['travel', 'beach', 'trip'], eventPalette(c.blue, 'sunny', c.blueSoft)],
  [['merchant', 'community', 'meetup'], eventPalette(c.greenDark, 'storefront')],
];
const OTHER_EVENT = eventPalette(c.greenDark, 'people');

const offerPalette = (
  tint: string,
  accent: string,
  icon: IconName,
  chip: string,
): OfferPalette => ({
  tint,
  accent,
  icon,
  chip,
});

const NAVY = '#1B2A41';
const BRICK = '#A62B25';
const MINT = '#E9F7EE';
const VIOLET = '#6816BB';

/**
 * Words also match inside longer ones, so moving a row or adding a short word can change
 * categories that used to match elsewhere. Stems are useful for the same reason: 'pharmac' covers
 * both 'pharmacy' and 'pharmacist'.
 */
const OFFERS: readonly Row<OfferPalette>[] = [
  [['barber', 'cut'], offerPalette('#EAF5FD', '#1D4ED8', 'person', NAVY)],
  [['salon', 'beauty', 'hair'], offerPalette('#FBEAF6', '#9D174D', 'cut', NAVY)],
  [['restaurant', 'food', 'cafe', 'eat'], offerPalette('#FDF0E4', '#C2410C', 'restaurant', BRICK)],
  [['butcher', 'choma'], offerPalette('#FCE9E7', BRICK, 'flame', BRICK)],
  [['bakery', 'bread', 'cake'], offerPalette('#FEF6E8', '#B45309', 'cafe', '#A16207')],
  [['laundry', 'clean', 'wash'], offerPalette(MINT, c.greenDark, 'water', c.green)],
  [['cloth', 'fashion', 'mitumba', 'apparel'], offerPalette('#F0ECFE', VIOLET, 'shirt', VIOLET)],
  [['electronic', 'phone', 'gadget'], offerPalette('#E9F5FE', '#1D4ED8', 'phone-portrait', NAVY)],
  [['hardware', 'tools', 'build'], offerPalette('#FEF0E4', '#C2410C', 'hammer', BRICK)],
  [['pharmac', 'chemist', 'health'], offerPalette(MINT, c.greenDark, 'medkit', c.green)],
  [['super', 'groc', 'market'], offerPalette(MINT, c.greenDark, 'cart', c.green)],
];
const OTHER_OFFER = offerPalette(c.greenSoft, c.greenDark, 'storefront', c.green);

function paletteFor<P>(rows: readonly Row<P>[], fallback: P, category = ''): P {
  // Only the category is put in lower case, so the words in the tables must be written that way. A
  // missing or empty category contains none of them and gets the fallback.
  const name = category.toLowerCase();
  return rows.find(([words]) => words.some((word) => name.includes(word)))?.[1] ?? fallback;
}

export const eventPaletteFor = (category?: string) => paletteFor(EVENTS, OTHER_EVENT, category);
export const offerPaletteFor = (category?: string) => paletteFor(OFFERS, OTHER_OFFER, category);
