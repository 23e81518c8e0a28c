import { dashboardApi } from './dashboard';
import { listingsApi } from './listings';
import { membersApi } from './members';
import { merchantsApi } from './merchants';
import { ordersApi } from './orders';
import { queuesApi } from './queues';

export { AdminError } from './call';
export type { ActivityEntry, AdminMetrics, Scope } from './dashboard';
export type { AdminListingRecord, ListingAction, ListingInput, ListingRow } from './listings';
export type { ActivityReport, AdminMemberRecord, MemberFilter, MemberRow } from './members';
export type {
  AdminMerchantRecord,
  AdminOptions,
  MerchantApprovalResult,
  MerchantInput,
  MerchantRow,
  MerchantSaveResult,
  ReviewChecks,
} from './merchants';
export { takesListings } from './merchants';
export type { AdminOrderRecord } from './orders';
export type { ContentReport, EarnKind, EarnReviewRow, StoreChangeRequest } from './queues';

/** All calls of the staff console. A refusal throws an `AdminError`. */
export const adminApi = {
  ...dashboardApi,
  ...merchantsApi,
  ...listingsApi,
  ...ordersApi,
  ...membersApi,
  ...queuesApi,
};

/**
 * Returns a reference for a new merchant or listing, so that a second attempt doesn't create
 * another.
 */
export function newAdminRef(prefix: string): string {
  return `${prefix}-${Date.now()}-${Math.floor(Math.random() * 1_000_000_000)}`;
}
