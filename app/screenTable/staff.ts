import type { StaffParams } from '../../utils/routes/staff';
import { type Screens, screen, standard, withForward, withParams } from './row';

const listingForm = () => import('../../screens/staff/listings/AdminListingForm');

export const staffScreens: Screens<StaffParams> = {
  'admin-dashboard': screen(() => import('../../screens/staff/home/AdminDashboard'), standard),
  'admin-merchants': screen(
    () => import('../../screens/staff/merchants/AdminMerchants'),
    withParams,
  ),
  'admin-merchant-new': screen(
    () => import('../../screens/staff/merchants/AdminMerchantForm'),
    withForward,
  ),
  'admin-merchant-created': screen(
    () => import('../../screens/staff/merchants/AdminMerchantCreated'),
    withParams,
  ),
  'admin-merchant': screen(() => import('../../screens/staff/merchants/AdminMerchant'), withParams),
  'admin-merchant-approved': screen(
    () => import('../../screens/staff/merchants/AdminMerchantApproved'),
    withParams,
    { tells: { of: 'merchantId', otherwise: 'admin-merchants' } },
  ),
  'admin-listings': screen(() => import('../../screens/staff/listings/AdminListings'), withParams),
  'admin-listing-new': screen(listingForm, withForward),
  'admin-listing-edit': screen(listingForm, withForward),
  'admin-listing-created': screen(
    () => import('../../screens/staff/listings/AdminListingCreated'),
    withParams,
  ),
  'admin-listing': screen(() => import('../../screens/staff/listings/AdminListing'), withParams),
  'admin-orders': screen(() => import('../../screens/staff/orders/AdminOrders'), withParams),
  'admin-order': screen(() => import('../../screens/staff/orders/AdminOrder'), withParams),
  'admin-reviews': screen(() => import('../../screens/staff/queues/AdminReviews'), standard),
  'admin-store-changes': screen(
    () => import('../../screens/staff/queues/AdminStoreChanges'),
    standard,
  ),
  'admin-users-activity': screen(
    () => import('../../screens/staff/members/AdminUsersActivity'),
    standard,
  ),
  'admin-users': screen(() => import('../../screens/staff/members/AdminUsers'), withParams),
  'admin-reports': screen(() => import('../../screens/staff/queues/AdminReports'), standard),
  'admin-more': screen(() => import('../../screens/staff/home/AdminMore'), standard),
  'admin-panel': screen(() => import('../../screens/staff/tools/OperatorPanel'), standard),
  'spec-browser': screen(() => import('../../screens/staff/tools/SpecBrowser'), standard),
  'qa-runner': screen(() => import('../../screens/staff/tools/QaRunner'), standard),
};
