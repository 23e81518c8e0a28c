import type { Id, None } from './params';

export interface StaffParams {
  'admin-dashboard': None;
  'admin-merchants': { status?: string };
  'admin-merchant-new': { merchantId?: Id };
  'admin-merchant-created': { merchantId: Id };
  'admin-merchant': { merchantId: Id };
  'admin-merchant-approved': { result: object; merchantId: Id };
  'admin-listings': { merchantId?: Id; merchantName?: string; status?: string; sort?: string };
  'admin-listing-new': { merchantId: Id; merchantName: string };
  'admin-listing-edit': { itemId: Id };
  'admin-listing-created': { itemId: Id };
  'admin-listing': { itemId: Id };
  'admin-orders': { status?: string };
  'admin-order': { orderId: Id };
  'admin-reviews': None;
  'admin-store-changes': None;
  'admin-users-activity': None;
  'admin-users': { filter?: string; userId?: Id };
  'admin-reports': None;
  'admin-more': None;
  'admin-panel': None;
  'spec-browser': None;
  'qa-runner': None;
}
