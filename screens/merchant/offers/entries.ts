import type { Listing, MerchantOffer, OfferDraft } from '@/screens/merchant/calls';
import { dayIn, isDay, isMoment } from '@/screens/merchant/moments';
import { kenyanTime, serverTime } from '@/utils/time';

/** The values of the first step, as typed. */
export interface Entries {
  itemId: number;
  type: OfferDraft['discountType'];
  discount: string;
  /** How often the offer can be used. */
  most: string;
  isLater: boolean;
  /** Dates and times in Kenya. */
  startDay: string;
  startTime: string;
  endDay: string;
}

/** Splits a stored time into the date and time that were typed. */
function splitTime(time = ''): { day: string; clock: string } {
  const [day = '', clock = ''] = kenyanTime(serverTime(time)).split('T');
  return { day, clock };
}

export function createEntries(
  offer: MerchantOffer | undefined,
  listings: readonly Listing[],
  initialItemId: number,
): Entries {
  const start = splitTime(offer?.startsAt);
  return {
    itemId: offer?.item.id ?? (initialItemId || (listings[0]?.id ?? 0)),
    type: offer?.discountType === 'pct' ? 'pct' : 'kes',
    discount: offer ? String(Math.round(offer.discountValue)) : '',
    most: String(offer?.maxRedemptions || ''),
    isLater: Boolean(offer?.startsAt),
    startDay: start.day || dayIn(1),
    startTime: start.clock || '08:00',
    endDay: splitTime(offer?.endsAt).day,
  };
}

/** Whether everything is entered. The server checks that the dates exist and are in the future. */
export const isComplete = (entries: Entries): boolean =>
  Number(entries.most) >= 1 &&
  isDay(entries.endDay) &&
  (!entries.isLater || isMoment(entries.startDay, entries.startTime));

export const draftOf = (entries: Entries): OfferDraft => ({
  itemId: entries.itemId,
  discountType: entries.type,
  discountValue: Number(entries.discount),
  maxRedemptions: Number(entries.most),
  startMode: entries.isLater ? 'schedule' : 'now',
  startsAt: entries.isLater ? `${entries.startDay}T${entries.startTime}` : undefined,
  endsAt: entries.endDay,
});
