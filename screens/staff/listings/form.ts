/*
 * Converts a listing between its stored record and the texts typed in the staff form. valuesOf
 * fills the form, checkDetails and checkPrice report problems for its fields, and inputOf builds
 * what a save sends. figuresOf parses the typed amounts for the checks, the input and the price
 * page alike, so they agree on the numbers. Given the loaded record, inputOf compares against
 * valuesOf of it and leaves out untouched stock and offers.
 */
import type { Form, Problems } from '@/member-frame/kit/forms/useForm';
import type { AdminListingRecord, ListingInput } from '@/screens/staff/calls';
import { amountIn } from '@/utils/typed';
import { kenyanDayToUtc, utcToKenyanDay } from './days';

/** A listing as typed, in the order of the fields on the page. */
export interface ListingValues {
  name: string;
  category: string;
  unit: string;
  description: string;
  trackStock: boolean;
  /**
   * Ignored while trackStock is false: it is then neither checked nor sent.
   */
  stock: string;
  price: string;
  hasOffer: boolean;
  memberPrice: string;
  diamonds: string;
  /** Days such as "2026-10-01", or empty texts. */
  starts: string;
  ends: string;
  autoPublish: boolean;
}

export type ListingForm = Form<ListingValues>;

/**
 * Without a listing, this gives the defaults of a new one, with stock tracking, the offer and
 * automatic publishing turned on. An existing listing has the offer on only if it has one. A price
 * of 0 or untracked stock becomes an empty field. inputOf compares with this result, so a change
 * in how a field is written here also changes what counts as untouched.
 */
export function valuesOf(listing: AdminListingRecord | undefined): ListingValues {
  const offer = listing?.offer;
  return {
    name: listing?.name ?? '',
    category: listing?.category ?? '',
    unit: listing?.unit ?? '',
    description: listing?.description ?? '',
    trackStock: listing?.trackStock ?? true,
    stock: listing?.trackStock ? String(listing.stockQty) : '',
    price: listing?.price ? String(listing.price) : '',
    hasOffer: !listing || !!offer,
    memberPrice: String(offer?.offerPrice ?? ''),
    diamonds: offer ? String(offer.diamondCost) : '',
    starts: utcToKenyanDay(offer?.startsAt ?? ''),
    ends: utcToKenyanDay(offer?.endsAt ?? ''),
    autoPublish: offer?.autoPublish ?? true,
  };
}

/** Returns the typed prices as numbers, and what members save. */
export function figuresOf({ price, memberPrice, diamonds }: ListingValues) {
  // The saving is rounded to whole cents because subtraction can leave stray digits: 0.3 - 0.1
  // gives 0.19999999999999998, which becomes 0.2. It stays 0 until both prices are above 0, and is
  // negative if the member price is the higher one.
  const [regular, member] = [amountIn(price), amountIn(memberPrice)];
  return {
    regularPrice: regular,
    memberPrice: member,
    diamonds: amountIn(diamonds),
    saving: regular > 0 && member > 0 ? Math.round((regular - member) * 100) / 100 : 0,
  };
}

/**
 * A field is fine if its entry is false. Stock of "0" passes, since only text that does not start
 * with a number, such as "." or nothing, is refused.
 */
export function checkDetails(values: ListingValues): Problems<ListingValues> {
  const { name, category, trackStock, stock } = values;
  return {
    name: !name.trim() && 'Enter the product or service name.',
    category: !category && 'Choose a category.',
    stock: trackStock && Number.isNaN(Number.parseFloat(stock)) && 'Enter how many are in stock.',
  };
}

/**
 * With the offer off, only the regular price is checked. With it on, the member price must be
 * above 0 and strictly below the regular one, so 1500 against 1500 is refused.
 */
export function checkPrice(values: ListingValues): Problems<ListingValues> {
  const { regularPrice, memberPrice, diamonds } = figuresOf(values);
  const price = regularPrice <= 0 && 'Enter the regular price.';
  if (!values.hasOffer) return { price };
  const { starts, ends } = values;
  // Days written as YYYY-MM-DD sort as text in the order of the calendar, so no parsing is needed.
  // Equal days are allowed, because an offer runs to the last second of its end day.
  const isBackward = starts !== '' && ends !== '' && ends < starts;
  return {
    price,
    memberPrice:
      (memberPrice <= 0 || memberPrice >= regularPrice) &&
      'The member price must be below the regular price.',
    diamonds: diamonds <= 0 && 'Enter how many diamonds unlock it.',
    starts: starts !== '' && !kenyanDayToUtc(starts) && 'Use the form 2026-10-01.',
    ends: isBackward
      ? 'The offer cannot end before it starts.'
      : ends !== '' && !kenyanDayToUtc(ends) && 'Use the form 2026-10-31.',
  };
}

/**
 * If one of these differs from the loaded values, inputOf sends the whole offer again.
 */
const OFFER_FIELDS = [
  'price',
  'hasOffer',
  'memberPrice',
  'diamonds',
  'starts',
  'ends',
  'autoPublish',
] as const;

/**
 * An offer that is off is sent as enabled: false, because a missing offer is how inputOf says that
 * nothing changed. An empty day gives no time, and the end day is sent as its last second.
 */
function offerIn(values: ListingValues): ListingInput['offer'] {
  if (!values.hasOffer) return { enabled: false };
  const { memberPrice, diamonds } = figuresOf(values);
  return {
    enabled: true,
    offerPrice: memberPrice,
    diamondCost: diamonds,
    startsAt: kenyanDayToUtc(values.starts),
    endsAt: kenyanDayToUtc(values.ends, 'end'),
    autoPublish: values.autoPublish,
  };
}

/** Returns what a save sends, without the ids of the listing and merchant. */
export function inputOf(values: ListingValues, listing?: AdminListingRecord): ListingInput {
  const { trackStock, stock } = values;
  const loadedValues = listing && valuesOf(listing);
  // True only if there is a loaded listing and the named fields still equal its values. A new
  // listing has nothing to compare with, so its stock and offer are sent in full.
  const isUnchanged = (...names: readonly (keyof ListingValues)[]) =>
    loadedValues !== undefined && names.every((name) => values[name] === loadedValues[name]);
  return {
    name: values.name.trim(),
    category: values.category,
    unit: values.unit || undefined,
    description: values.description.trim(),
    trackStock,
    // Sending the loaded number again would undo sales since then.
    stockQty: !trackStock ? 0 : isUnchanged('trackStock', 'stock') ? undefined : amountIn(stock),
    price: figuresOf(values).regularPrice,
    // The shop may have set a start time, but this form only knows the day.
    offer: isUnchanged(...OFFER_FIELDS) ? undefined : offerIn(values),
  };
}
