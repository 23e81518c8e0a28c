/*
 * Defines the tab bars for members, staff and merchants, and picks the one that belongs to a
 * screen. `tabsFor` makes the choice from the route key and the staff flag, with the member tabs
 * as the fallback. The lists of keys are derived from the same tables, so they follow a change to
 * the tabs.
 */
import type { IconName } from '@/platform/Icon';
import type { RouteKey } from '@/utils/routes';

export interface TabEntry {
  key: RouteKey;
  icon: IconName;
  /** The icon while the tab is selected. */
  selectedIcon: IconName;
  label: string;
}

/**
 * Takes the filled icon and derives the other one: "home" gives "home-outline". The cast stops the
 * compiler from checking the derived name, so make sure that a new icon has an outline variant.
 */
const tab = (key: RouteKey, label: string, selectedIcon: IconName): TabEntry => ({
  key,
  label,
  selectedIcon,
  icon: `${selectedIcon}-outline` as IconName,
});

export const V1_TABS: readonly TabEntry[] = [
  tab('community-home', 'Home', 'home'),
  tab('community-explore', 'Explore', 'compass'),
  tab('community-inbox', 'Chat', 'chatbubble'),
  tab('community-events', 'Community', 'people'),
  tab('community-profile', 'Profile', 'person'),
];

export const ADMIN_TABS: readonly TabEntry[] = [
  tab('admin-dashboard', 'Dashboard', 'grid'),
  tab('admin-merchants', 'Merchants', 'storefront'),
  tab('admin-listings', 'Listings', 'pricetags'),
  tab('admin-orders', 'Orders', 'cube'),
  tab('admin-more', 'More', 'ellipsis-horizontal-circle'),
];

export const MERCHANT_TABS: readonly TabEntry[] = [
  tab('merchant-dashboard', 'Dashboard', 'home'),
  tab('merchant-listings', 'Listings', 'cube'),
  tab('merchant-orders', 'Orders', 'receipt'),
  tab('merchant-offers', 'Offers', 'pricetag'),
  tab('merchant-more', 'More', 'ellipsis-horizontal-circle'),
];

const keysOf = (tabs: readonly TabEntry[]) => tabs.map((entry) => entry.key);

/** Opening one of these clears the history, so the member can't go back from it. */
export const V1_TAB_KEYS = keysOf(V1_TABS);
export const ADMIN_TAB_KEYS = keysOf(ADMIN_TABS);
export const MERCHANT_TAB_KEYS = keysOf(MERCHANT_TABS);

/** The screens on which a merchant sees the merchant tabs. */
const MERCHANT_SCREENS: readonly RouteKey[] = [
  ...MERCHANT_TAB_KEYS,
  'merchant-earnings',
  'merchant-order',
  'merchant-order-update',
  'merchant-offer-new',
  'merchant-offer-review',
  'merchant-offer-topup',
  'merchant-listing-edit',
  'merchant-listing-pause',
  'merchant-insights',
  'merchant-listing',
  'merchant-listing-new',
  'merchant-listing-pricing',
  'merchant-listing-review',
  'merchant-listing-published',
  'merchant-store-details',
  'merchant-store-hours',
  'merchant-store-delivery',
  'merchant-payout-number',
  'merchant-staff',
];

export function tabsFor(routeKey: RouteKey, isStaff: boolean): readonly TabEntry[] {
  // Staff get the admin tabs only on admin screens. Elsewhere they go through the same choice as
  // everyone else.
  if (isStaff && routeKey.startsWith('admin-')) return ADMIN_TABS;
  // Merchant screens are matched by list, not by prefix: a new one shows the member tabs until it
  // is added to `MERCHANT_SCREENS`. An admin key without the staff flag also ends here and gets
  // the member tabs.
  return MERCHANT_SCREENS.includes(routeKey) ? MERCHANT_TABS : V1_TABS;
}
