/*
 * Loads the staff dashboard for a period and converts the server's reply to the app's field names.
 * `requireParts` first makes sure that `metrics` and `attention` are there, then `toMetrics` hands
 * each nested part to its own converter. The exported types are derived from the converters, so a
 * field added to a converter also appears in its type.
 */
import { listOf, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { readStaff, requireParts } from './call';

export type Scope = 'today' | '7d' | '30d';
export type AdminMetrics = ReturnType<typeof toMetrics>;
export type ActivityEntry = ReturnType<typeof toEntry>;

const toFigures = recordOf({
  merchants: numberFrom('merchants'),
  merchantsActive: numberFrom('merchants_active'),
  listings: numberFrom('listings'),
  listingsActive: numberFrom('listings_active'),
  redemptions: numberFrom('redemptions'),
  discountGivenKes: numberFrom('discount_given_kes'),
  orders: maybeNumberFrom('orders'),
  salesKes: maybeNumberFrom('sales_kes'),
});

/** What staff have to deal with. */
const toAttention = recordOf({
  pendingMerchants: numberFrom('pending_merchants'),
  draftListings: numberFrom('draft_listings'),
  lowStock: numberFrom('low_stock'),
  ordersNeedingAction: numberFrom('orders_needing_action'),
});

const toEntry = recordOf({
  id: numberFrom('id'),
  /** Such as "merchant_approved". */
  action: textFrom('action'),
  /** The server's name for the kind of record that was changed. */
  resModel: textFrom('res_model'),
  resId: numberFrom('res_id'),
  resName: textFrom('res_name'),
  by: textFrom('by'),
  at: textFrom('at'),
});

/**
 * `toEntry` is passed to `listOf` while the module loads, so it must be declared above.
 * `toFigures` and `toAttention` are only looked up when a reply is converted.
 */
const toMetrics = recordOf({
  asOf: textFrom('as_of'),
  metrics: ({ metrics }) => toFigures(metrics),
  attention: ({ attention }) => toAttention(attention),
  activity: listOf('activity', toEntry),
});

export const dashboardApi = {
  dashboard: async (scope: Scope = 'today') =>
    toMetrics(requireParts(await readStaff('/dashboard', { scope }), 'metrics', 'attention')),
};
