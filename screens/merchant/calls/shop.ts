import {
  count,
  flag,
  listOf,
  maybeCount,
  maybeWords,
  media,
  recordOf,
  texts,
  toCounts,
  words,
} from '../../../api/fields';
import { needed } from './needed';

export type WorkspaceMerchant = ReturnType<typeof toMerchant>;

/** Anything but "staff" means the owner. */
export const toRole = (sent: unknown): 'owner' | 'staff' => (sent === 'staff' ? 'staff' : 'owner');

const toRecentOrder = recordOf({
  id: count('id'),
  number: words('number'),
  state: words('state'),
  total: count('total'),
  items: count('items'),
  at: words('at'),
});

/** The terms that a new listing starts with. */
const toTerms = recordOf({
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  prepMinutes: maybeCount('prep_minutes'),
  deliveryAreaMode: maybeWords('delivery_area_mode'),
  deliveryRadiusKm: maybeCount('delivery_radius_km'),
  deliveryAreas: words('delivery_areas'),
});

/** The member's shop. Amounts are in shillings. */
export const toMerchant = recordOf({
  id: count('id'),
  code: words('code'),
  name: words('name'),
  /** "approved" or "suspended" */
  state: words('state'),
  /** Whether members can find it. */
  isListed: flag('is_listed'),
  /** Why members can't find it yet. */
  listedReason: words('listed_reason'),
  photoUrl: media('photo_url'),
  today: needed(
    'today',
    recordOf({
      orders: count('orders'),
      salesKes: maybeCount('sales_kes'),
      visits: count('visits'),
    }),
  ),
  week: needed(
    'week',
    recordOf({
      orders: count('orders'),
      salesKes: maybeCount('sales_kes'),
      views: count('views'),
      itemViews: count('item_views'),
    }),
  ),
  /** How many listings have each status. */
  listings: ({ listings }) => toCounts(listings),
  role: ({ role }) => toRole(role),
  walletKes: maybeCount('wallet_kes'),
  recentOrders: listOf('recent_orders', toRecentOrder),
  itemCategories: texts('item_categories'),
  itemUnits: texts('item_units'),
  store: ({ store }) => toTerms(store),
});
