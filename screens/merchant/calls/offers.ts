import { flag, maybeNumberFrom, media, numberFrom, recordOf, textFrom } from '@/api/fields';
import { requirePart } from './requirePart';

export type MerchantOffer = ReturnType<typeof toOffer>;
export type OfferQuote = ReturnType<typeof toQuote>;

const OFFER = {
  id: numberFrom('id'),
  /** "draft", "scheduled", "active", "paused" or "ended" */
  status: textFrom('status'),
  funding: textFrom('funding'),
  /** "funding" when the offer balance ran out, "price" when the price is below the saving. */
  pausedReason: textFrom('paused_reason'),
  item: requirePart(
    'item',
    recordOf({
      id: numberFrom('id'),
      name: textFrom('name'),
      category: textFrom('category'),
      price: maybeNumberFrom('price'),
      photoUrl: media('photo_url'),
    }),
  ),
  /** "kes" or "pct" */
  discountType: textFrom('discount_type'),
  /** As the merchant entered it. */
  discountValue: numberFrom('discount_value'),
  discountKes: numberFrom('discount_kes'),
  customerPrice: maybeNumberFrom('customer_price'),
  /** The price with VAT, if the shop adds VAT. */
  customerTotal: maybeNumberFrom('customer_total'),
  /** What a member pays to unlock it. */
  diamonds: numberFrom('diamonds'),
  maxRedemptions: numberFrom('max_redemptions'),
  claims: numberFrom('claims'),
  savedKes: numberFrom('saved_kes'),
  /** Empty if it starts as soon as it is published. */
  startsAt: textFrom('starts_at'),
  endsAt: textFrom('ends_at'),
  maxSavingsKes: numberFrom('max_savings_kes'),
  /** The listing's price has changed since the offer was made. */
  priceChanged: flag('price_changed'),
  shopPaused: flag('shop_paused'),
};

export const toOffer = recordOf(OFFER);

export const toQuote = recordOf({
  price: numberFrom('price'),
  discount: numberFrom('discount'),
  customerPrice: numberFrom('customer_price'),
  customerTotal: maybeNumberFrom('customer_total'),
  diamonds: numberFrom('diamonds'),
  maxRedemptions: numberFrom('max_redemptions'),
  maxSavingsKes: numberFrom('max_savings_kes'),
  /** What the shop pays if all redemptions are used. */
  diamondsBudget: numberFrom('diamonds_budget'),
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

/** The parts of a draft that its price depends on. */
export const toQuoteParams = (draft: Omit<OfferDraft, 'startMode' | 'startsAt' | 'endsAt'>) => ({
  item_id: draft.itemId,
  discount_type: draft.discountType,
  discount_value: draft.discountValue,
  max_redemptions: draft.maxRedemptions,
});

export const toOfferParams = (draft: OfferDraft) => ({
  ...toQuoteParams(draft),
  start_mode: draft.startMode,
  starts_at: draft.startsAt,
  ends_at: draft.endsAt,
});
