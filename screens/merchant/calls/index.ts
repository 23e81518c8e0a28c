export type { StoreInsights } from './insights';
export { type Listing, type ListingDetail, toListing } from './listings';
export {
  type MerchantPayout,
  type OfferBalance,
  type OfferTopUp,
  toBalance,
  toPayout,
} from './money';
export {
  type MerchantOffer,
  type OfferDraft,
  type OfferQuote,
  toOffer,
  toQuote,
} from './offers';
export {
  type MerchantOrderRecord,
  type MerchantOrderRow,
  type ShopOrderState,
  toOrderDetail,
  toOrderRow,
} from './orders';
export { toMerchant, type WorkspaceMerchant } from './shop';
export { type StoreProfile, toStore } from './store';
export { type StaffInvite, type StaffMember, toInvite, toStaff } from './team';
export {
  type ListingFilter,
  type OfferFilter,
  type OrderExtras,
  type OrderFilter,
  orUnconfirmed,
  staffInvites,
  WorkspaceError,
  workspaceApi,
} from './workspace';
