/*
 * Maps the staff route keys to their screens, most of which load from a module of their own.
 * Loaders that are used by two keys, or that take a named export, are constants above the table;
 * the others stand in their rows. The row for an approved merchant also names the param it needs,
 * merchantId, and admin-merchants as the key for when it is missing.
 */
import type { StaffParams } from '@/utils/routes/staff';
import { type Screens, screen } from './row';

/**
 * Adding and editing share this form, so a change to it affects both admin-listing-new and
 * admin-listing-edit.
 */
const listingForm = () => import('@/screens/staff/listings/AdminListingForm');

const orders = () => import('@/screens/staff/orders/AdminOrders');

/**
 * Presents the named export AdminOrder as a default export, the shape that the other loaders give.
 * It goes through orders, so list and single order come from one module, which is evaluated once
 * however often it is imported.
 */
const order = async () => ({ default: (await orders()).AdminOrder });

export const staffScreens: Screens<StaffParams> = {
  'admin-dashboard': screen(() => import('@/screens/staff/home/AdminDashboard')),
  'admin-merchants': screen(() => import('@/screens/staff/merchants/AdminMerchants')),
  'admin-merchant-new': screen(() => import('@/screens/staff/merchants/AdminMerchantForm')),
  'admin-merchant-created': screen(() => import('@/screens/staff/merchants/AdminMerchantCreated')),
  'admin-merchant': screen(() => import('@/screens/staff/merchants/AdminMerchant')),
  'admin-merchant-approved': screen(
    () => import('@/screens/staff/merchants/AdminMerchantApproved'),
    { needs: { param: 'merchantId', otherwise: 'admin-merchants' } },
  ),
  'admin-listings': screen(() => import('@/screens/staff/listings/AdminListings')),
  'admin-listing-new': screen(listingForm),
  'admin-listing-edit': screen(listingForm),
  'admin-listing-created': screen(() => import('@/screens/staff/listings/AdminListingCreated')),
  'admin-listing': screen(() => import('@/screens/staff/listings/AdminListing')),
  'admin-orders': screen(orders),
  'admin-order': screen(order),
  'admin-reviews': screen(() => import('@/screens/staff/queues/AdminReviews')),
  'admin-store-changes': screen(() => import('@/screens/staff/queues/AdminStoreChanges')),
  'admin-users-activity': screen(() => import('@/screens/staff/members/AdminUsersActivity')),
  'admin-users': screen(() => import('@/screens/staff/members/AdminUsers')),
  'admin-reports': screen(() => import('@/screens/staff/queues/AdminReports')),
  'admin-more': screen(() => import('@/screens/staff/home/AdminMore')),
  'admin-panel': screen(() => import('@/screens/staff/tools/OperatorPanel')),
  'spec-browser': screen(() => import('@/screens/staff/tools/SpecBrowser')),
  'qa-runner': screen(() => import('@/screens/staff/tools/QaRunner')),
};
