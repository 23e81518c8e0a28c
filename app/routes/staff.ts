/*
 * Ties the staff route keys to lazily imported screens, and gives an identity to those whose
 * content hangs on particular params. The identity is a text computed from the params, and a
 * change in it restarts the screen even while the route key stays the same. Rows without one keep
 * their screen running when only the params change.
 */
import type { RouteParams } from '../../utils/routes';
import type { StaffKey } from '../../utils/routes/staff';
import { type Routes, screen, standard, withForward, withParams } from './row';

/** A screen that acts on one record starts afresh for another one. */
const of = (...names: string[]) => ({
  // A missing param counts as empty text but keeps its place between the slashes. With
  // of('itemId', 'merchantId'), an itemId of 7 alone gives "7/" and a merchantId of 7 alone gives
  // "/7", so the two are not confused.
  identity: (params: RouteParams) => names.map((name) => params[name] ?? '').join('/'),
});

/**
 * Serves both the new and the edit key, which also share the same identity rule.
 */
const listingForm = () => import('../../screens/staff/AdminListingForm');

/**
 * Each name given to of() must match a param that the route really carries, because an unknown
 * name adds the same empty text each time and so never causes a restart.
 */
export const staffRoutes: Routes<StaffKey> = {
  'admin-dashboard': screen(() => import('../../screens/staff/AdminDashboard'), standard),
  'admin-merchants': screen(() => import('../../screens/staff/AdminMerchants'), withParams),
  'admin-merchant-new': screen(
    () => import('../../screens/staff/AdminMerchantForm'),
    withForward,
    of('merchantId'),
  ),
  'admin-merchant-created': screen(
    () => import('../../screens/staff/AdminMerchantCreated'),
    withParams,
  ),
  'admin-merchant': screen(
    () => import('../../screens/staff/AdminMerchant'),
    withParams,
    of('merchantId'),
  ),
  'admin-merchant-approved': screen(
    () => import('../../screens/staff/AdminMerchantApproved'),
    withParams,
  ),
  'admin-listings': screen(() => import('../../screens/staff/AdminListings'), withParams),
  'admin-listing-new': screen(listingForm, withForward, of('itemId', 'merchantId')),
  'admin-listing-edit': screen(listingForm, withForward, of('itemId', 'merchantId')),
  'admin-listing-created': screen(
    () => import('../../screens/staff/AdminListingCreated'),
    withParams,
  ),
  'admin-listing': screen(
    () => import('../../screens/staff/AdminListing'),
    withParams,
    of('itemId'),
  ),
  'admin-orders': screen(() => import('../../screens/staff/AdminOrders'), withParams),
  'admin-order': screen(
    () => import('../../screens/staff/AdminOrder'),
    withParams,
    of('orderId', 'id'),
  ),
  'admin-reviews': screen(() => import('../../screens/staff/AdminReviews'), standard),
  'admin-store-changes': screen(() => import('../../screens/staff/AdminStoreChanges'), standard),
  'admin-users-activity': screen(() => import('../../screens/staff/AdminUsersActivity'), standard),
  'admin-users': screen(() => import('../../screens/staff/AdminUsers'), withParams, {
    // No filter and the filter 'all' give the same text, "all/", so moving between them doesn't
    // restart the screen. Filter 'new' with userId 5 gives "new/5".
    identity: ({ filter, userId }) => `${filter ?? 'all'}/${userId ?? ''}`,
  }),
  'admin-reports': screen(() => import('../../screens/staff/AdminReports'), standard),
  'admin-more': screen(() => import('../../screens/staff/AdminMore'), standard),
  'admin-panel': screen(() => import('../../screens/staff/OperatorPanel'), standard),
  'spec-browser': screen(() => import('../../screens/staff/SpecBrowser'), standard),
  'qa-runner': screen(() => import('../../screens/staff/QaRunner'), standard),
};
