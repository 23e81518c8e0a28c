import { count, listOf, maybeCount, recordOf, words } from '../../../api/fields';
import { read, whole } from './call';

export type Scope = 'today' | '7d' | '30d';
export type AdminMetrics = ReturnType<typeof toMetrics>;
export type ActivityEntry = ReturnType<typeof toEntry>;

const toFigures = recordOf({
  merchants: count('merchants'),
  merchantsActive: count('merchants_active'),
  listings: count('listings'),
  listingsActive: count('listings_active'),
  redemptions: count('redemptions'),
  discountGivenKes: count('discount_given_kes'),
  orders: maybeCount('orders'),
  salesKes: maybeCount('sales_kes'),
});

/** What staff have to deal with. */
const toAttention = recordOf({
  pendingMerchants: count('pending_merchants'),
  draftListings: count('draft_listings'),
  lowStock: count('low_stock'),
  ordersNeedingAction: count('orders_needing_action'),
});

const toEntry = recordOf({
  id: count('id'),
  /** Such as "merchant_approved". */
  action: words('action'),
  /** The server's name for the kind of record that was changed. */
  resModel: words('res_model'),
  resId: count('res_id'),
  resName: words('res_name'),
  by: words('by'),
  at: words('at'),
});

const toMetrics = recordOf({
  asOf: words('as_of'),
  metrics: ({ metrics }) => toFigures(metrics),
  attention: ({ attention }) => toAttention(attention),
  activity: listOf('activity', toEntry),
});

export const dashboardApi = {
  dashboard: async (scope: Scope = 'today') =>
    toMetrics(whole(await read('/dashboard', { scope }), 'metrics', 'attention')),
};
