/*
 * Types the params of the staff screens. The lists take optional filters, while the screens for
 * one existing merchant, listing or order require its id.
 */
import type { Id, NoParams } from './params';

/**
 * `status`, `sort` and `filter` are plain strings, so a misspelt value still compiles.
 * `admin-listing-new` needs the merchant's name as well as the id.
 */
export interface StaffParams {
  'admin-dashboard': NoParams;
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
  'admin-reviews': NoParams;
  'admin-store-changes': NoParams;
  'admin-users-activity': NoParams;
  'admin-users': { filter?: string; userId?: Id };
  'admin-reports': NoParams;
  'admin-more': NoParams;
  'admin-panel': NoParams;
  'spec-browser': NoParams;
  'qa-runner': NoParams;
}
