/*
 * Types the params of the merchant screens. Those that show or change one existing listing, order
 * or offer require its id, while the two `-new` screens accept one but don't need it.
 */
import type { Id, NoParams } from './params';

/**
 * `merchant-listing-new` can be opened with `{}`, but `merchant-listing-edit` without an `itemId`
 * doesn't compile. An `Id` may be 5 or "5", which `===` treats as different.
 */
export interface MerchantParams {
  'merchant-apply-intro': NoParams;
  'merchant-apply': { step?: number; fromChanges?: boolean };
  'merchant-application-status': { just?: 'submitted' | 'updated' };
  'merchant-apply-changes': NoParams;
  'merchant-dashboard': NoParams;
  'merchant-listings': NoParams;
  'merchant-listing': { itemId: Id };
  'merchant-listing-new': { itemId?: Id; type?: string };
  'merchant-listing-pricing': { itemId: Id };
  'merchant-listing-review': { itemId: Id };
  'merchant-listing-published': { itemId: Id };
  'merchant-listing-edit': { itemId: Id };
  'merchant-listing-pause': { itemId: Id };
  'merchant-orders': NoParams;
  'merchant-order': { orderId: Id };
  'merchant-order-update': { orderId: Id };
  'merchant-offers': NoParams;
  'merchant-offer-new': { offerId?: Id; itemId?: Id };
  'merchant-offer-review': { offerId: Id };
  'merchant-offer-topup': NoParams;
  'merchant-more': NoParams;
  'merchant-earnings': NoParams;
  'merchant-insights': NoParams;
  'merchant-store-details': NoParams;
  'merchant-store-hours': NoParams;
  'merchant-store-delivery': NoParams;
  'merchant-payout-number': NoParams;
  'merchant-staff': NoParams;
  'merchant-staff-invite': NoParams;
}
