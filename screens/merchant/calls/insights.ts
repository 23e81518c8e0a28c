import { listOf, maybeNumberFrom, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import { requirePart } from './requirePart';

export type StoreInsights = ReturnType<typeof toInsights>;

/** The shop's figures for some days, with the changes from the same number of days before. */
export const toInsights = recordOf({
  days: numberFrom('days'),
  start: textFrom('start'),
  end: textFrom('end'),
  paidSales: numberFrom('paid_sales'),
  paidSalesChangePct: maybeNumberFrom('paid_sales_change_pct'),
  completedOrders: numberFrom('completed_orders'),
  completedOrdersChange: numberFrom('completed_orders_change'),
  averageOrder: numberFrom('average_order'),
  averageOrderChangePct: maybeNumberFrom('average_order_change_pct'),
  returningCustomers: numberFrom('returning_customers'),
  customers: numberFrom('customers'),
  /** Undefined if nobody bought anything. */
  returningPct: maybeNumberFrom('returning_pct'),
  buckets: listOf(
    'buckets',
    recordOf({
      label: textFrom('label'),
      start: textFrom('start'),
      sales: numberFrom('sales'),
      orders: numberFrom('orders'),
    }),
  ),
  topProducts: listOf(
    'top_products',
    recordOf({
      itemId: numberFrom('item_id'),
      name: textFrom('name'),
      sales: numberFrom('sales'),
      orders: numberFrom('orders'),
    }),
  ),
  offerImpact: requirePart(
    'offer_impact',
    recordOf({
      claims: numberFrom('claims'),
      savedKes: numberFrom('saved_kes'),
      ordersWithOffer: numberFrom('orders_with_offer'),
      influencedPct: maybeNumberFrom('influenced_pct'),
    }),
  ),
  views: ({ views }) => toViews(views),
  opportunity: nested(
    'opportunity',
    // "stock" if the owner should check a listing's stock. Any other kind suggests an offer.
    recordOf({ kind: textFrom('kind'), itemId: numberFrom('item_id'), text: textFrom('text') }),
  ),
});

const toViews = recordOf({ store: numberFrom('store'), items: numberFrom('items') });
