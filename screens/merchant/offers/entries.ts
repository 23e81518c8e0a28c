import { kenyanTime, serverTime } from '../../../utils/time';
import type { Listing, MerchantOffer, OfferDraft } from '../calls';
import { dayIn, isDay, isMoment } from '../moments';

/** What stands in the first step of the form, as it was typed. */
export interface Entries {
  itemId: number;
  type: OfferDraft['discountType'];
  discount: string;
  most: string;
  isLater: boolean;
  /** Kenyan days and times. */
  startDay: string;
  startTime: string;
  endDay: string;
}

/** A stored time as it was typed; nothing for none. */
function typed(time = ''): { day: string; clock: string } {
  const [day = '', clock = ''] = kenyanTime(serverTime(time)).split('T');
  return { day, clock };
}

export function atFirst(
  offer: MerchantOffer | undefined,
  listings: readonly Listing[],
  wantedItem: number,
): Entries {
  const start = typed(offer?.startsAt);
  return {
    itemId: offer?.item.id ?? (wantedItem || (listings[0]?.id ?? 0)),
    type: offer?.discountType === 'pct' ? 'pct' : 'kes',
    discount: offer ? String(Math.round(offer.discountValue)) : '',
    most: String(offer?.maxRedemptions || ''),
    isLater: Boolean(offer?.startsAt),
    startDay: start.day || dayIn(1),
    startTime: start.clock || '08:00',
    endDay: typed(offer?.endsAt).day,
  };
}

/** Whether members could be shown it; the server knows which days exist and are still to come. */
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
