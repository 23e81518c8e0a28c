import type { StaffKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams } from './row';

export const staffRoutes: Routes<StaffKey> = {
  'admin-dashboard': screen('AdminDashboard', standard),
  'admin-merchants': screen('AdminMerchants', withParams),
  'admin-merchant-new': screen('AdminMerchantForm', withParams),
  'admin-merchant-created': screen('AdminMerchantCreated', withParams),
  'admin-merchant': screen('AdminMerchant', withParams),
  'admin-merchant-approved': screen('AdminMerchantApproved', withParams),
  'admin-listings': screen('AdminListings', withParams),
  'admin-listing-new': screen('AdminListingForm', withParams),
  'admin-listing-edit': screen('AdminListingForm', withParams),
  'admin-listing-created': screen('AdminListingCreated', withParams),
  'admin-listing': screen('AdminListing', withParams),
  'admin-orders': screen('AdminOrders', withParams),
  'admin-order': screen('AdminOrder', withParams),
  'admin-reviews': screen('AdminReviews', standard),
  'admin-store-changes': screen('AdminStoreChanges', standard),
  'admin-users-activity': screen('AdminUsersActivity', standard),
  'admin-users': screen('AdminUsers', withParams, {
    identity: ({ filter, userId }) => `${filter ?? 'all'}/${userId ?? ''}`,
  }),
  'admin-reports': screen('AdminReports', standard),
  'admin-more': screen('AdminMore', standard),
  'admin-panel': screen('AdminScreen', standard),
  'spec-browser': screen('SpecBrowserScreen', standard),
  'qa-runner': screen('QAScreen', standard),
};
