import { count, flag, maybeCount, media, recordOf, words } from '../../../api/fields';
import { needed } from './needed';

export type MerchantOffer = ReturnType<typeof toOffer>;
export type OfferQuote = ReturnType<typeof toQuote>;

const OFFER = {
  id: count('id'),
  /** "draft", "scheduled", "active", "paused" or "ended" */
  status: words('status'),
  funding: words('funding'),
  /** "funding" when the offer balance ran out, "price" when the price is below the saving. */
  pausedReason: words('paused_reason'),
  item: needed(
    'item',
    recordOf({
      id: count('id'),
      name: words('name'),
      category: words('category'),
      price: maybeCount('price'),
      photoUrl: media('photo_url'),
    }),
  ),
  /** "kes" or "pct" */
  discountType: words('discount_type'),
  /** As the merchant entered it. */
  discountValue: count('discount_value'),
  discountKes: count('discount_kes'),
  customerPrice: maybeCount('customer_price'),
  /** The price with VAT, if the shop adds VAT. */
  customerTotal: maybeCount('customer_total'),
  /** What a member pays to unlock it. */
  diamonds: count('diamonds'),
  maxRedemptions: count('max_redemptions'),
  claims: count('claims'),
  savedKes: count('saved_kes'),
  /** Empty if it starts as soon as it is published. */
  startsAt: words('starts_at'),
  endsAt: words('ends_at'),
  maxSavingsKes: count('max_savings_kes'),
  /** The listing's price has changed since the offer was made. */
  priceChanged: flag('price_changed'),
  shopPaused: flag('shop_paused'),
};

export const toOffer = recordOf(OFFER);

export const toQuote = recordOf({
  price: count('price'),
  discount: count('discount'),
  customerPrice: count('customer_price'),
  customerTotal: maybeCount('customer_total'),
  diamonds: count('diamonds'),
  maxRedemptions: count('max_redemptions'),
  maxSavingsKes: count('max_savings_kes'),
  /** What the shop pays if all redemptions are used. */
  diamondsBudget: count('diamonds_budget'),
});

export interface OfferDraft {
  itemId: number;
  discountType: 'kes' | 'pct';
  discountValue: number;
  maxRedemptions: number;
  startMode: 'now' | 'schedule';
  /** East Africa Time, as typed: "2026-03-05T08:00". */
  startsAt?: string;
  endsAt: string;
}

/** The part of a draft that its price depends on. */
export const quoteParams = (draft: Omit<OfferDraft, 'startMode' | 'startsAt' | 'endsAt'>) => ({
  item_id: draft.itemId,
  discount_type: draft.discountType,
  discount_value: draft.discountValue,
  max_redemptions: draft.maxRedemptions,
});

export const offerParams = (draft: OfferDraft) => ({
  ...quoteParams(draft),
  start_mode: draft.startMode,
  starts_at: draft.startsAt,
  ends_at: draft.endsAt,
});
