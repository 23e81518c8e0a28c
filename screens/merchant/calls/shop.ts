import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  media,
  numberFrom,
  recordOf,
  textFrom,
  texts,
  toCounts,
} from '@/api/fields';
import { requirePart } from './requirePart';

export type WorkspaceMerchant = ReturnType<typeof toMerchant>;

/** Anything but "staff" means the owner. */
export const toRole = (role: unknown): 'owner' | 'staff' => (role === 'staff' ? 'staff' : 'owner');

const toRecentOrder = recordOf({
  id: numberFrom('id'),
  number: textFrom('number'),
  state: textFrom('state'),
  total: numberFrom('total'),
  items: numberFrom('items'),
  at: textFrom('at'),
});

/** The terms that a new listing starts with. */
const toTerms = recordOf({
  fulfilPickup: flag('fulfil_pickup'),
  fulfilDelivery: flag('fulfil_delivery'),
  prepMinutes: maybeNumberFrom('prep_minutes'),
  deliveryAreaMode: maybeTextFrom('delivery_area_mode'),
  deliveryRadiusKm: maybeNumberFrom('delivery_radius_km'),
  deliveryAreas: textFrom('delivery_areas'),
});

/** The member's shop. Amounts are in shillings. */
export const toMerchant = recordOf({
  id: numberFrom('id'),
  code: textFrom('code'),
  name: textFrom('name'),
  /** "approved" or "suspended" */
  state: textFrom('state'),
  /** Whether members can find it. */
  isListed: flag('is_listed'),
  /** Why members can't find it yet. */
  listedReason: textFrom('listed_reason'),
  photoUrl: media('photo_url'),
  today: requirePart(
    'today',
    recordOf({
      orders: numberFrom('orders'),
      salesKes: maybeNumberFrom('sales_kes'),
      visits: numberFrom('visits'),
    }),
  ),
  week: requirePart(
    'week',
    recordOf({
      orders: numberFrom('orders'),
      salesKes: maybeNumberFrom('sales_kes'),
      views: numberFrom('views'),
      itemViews: numberFrom('item_views'),
    }),
  ),
  /** How many listings have each status. */
  listings: ({ listings }) => toCounts(listings),
  role: ({ role }) => toRole(role),
  walletKes: maybeNumberFrom('wallet_kes'),
  recentOrders: listOf('recent_orders', toRecentOrder),
  itemCategories: texts('item_categories'),
  itemUnits: texts('item_units'),
  store: ({ store }) => toTerms(store),
});
