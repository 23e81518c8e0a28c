export { type StoreInsights, toInsights } from './insights';
export { type Listing, type ListingDetail, toListing, toListingDetail } from './listings';
export {
  type MerchantPayout,
  type OfferBalance,
  type OfferTopUp,
  toBalance,
  toPayout,
  toTopUp,
} from './money';
export { needed } from './needed';
export {
  type MerchantOffer,
  type OfferDraft,
  type OfferQuote,
  offerParams,
  quoteParams,
  toOffer,
  toQuote,
} from './offers';
export {
  type MerchantOrderRecord,
  type MerchantOrderRow,
  toOrderDetail,
  toOrderRow,
} from './orders';
export { toMerchant, toRole, type WorkspaceMerchant } from './shop';
export { type StoreProfile, toStore } from './store';
export { type StaffInvite, type StaffMember, toInvite, toStaff } from './team';
