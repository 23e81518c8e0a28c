import type { Id, None } from './params';

export interface MerchantParams {
  'merchant-apply-intro': None;
  'merchant-apply': { step?: number; fromChanges?: boolean };
  'merchant-application-status': { just?: 'submitted' | 'updated' };
  'merchant-apply-changes': None;
  'merchant-dashboard': None;
  'merchant-listings': None;
  'merchant-listing': { itemId: Id };
  'merchant-listing-new': { itemId?: Id; type?: string };
  'merchant-listing-pricing': { itemId: Id };
  'merchant-listing-review': { itemId: Id };
  'merchant-listing-published': { itemId: Id };
  'merchant-listing-edit': { itemId: Id };
  'merchant-listing-pause': { itemId: Id };
  'merchant-orders': None;
  'merchant-order': { orderId: Id };
  'merchant-order-update': { orderId: Id };
  'merchant-offers': None;
  'merchant-offer-new': { offerId?: Id; itemId?: Id };
  'merchant-offer-review': { offerId: Id };
  'merchant-offer-topup': None;
  'merchant-more': None;
  'merchant-earnings': None;
  'merchant-insights': None;
  'merchant-store-details': None;
  'merchant-store-hours': None;
  'merchant-store-delivery': None;
  'merchant-payout-number': None;
  'merchant-staff': None;
  'merchant-staff-invite': None;
}
