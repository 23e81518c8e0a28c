import { count, listOf, maybeCount, part, recordOf, words } from '../../../api/fields';
import { needed } from './needed';

export type StoreInsights = ReturnType<typeof toInsights>;

/** The shop's figures for some days, with the changes from the same number of days before. */
export const toInsights = recordOf({
  days: count('days'),
  start: words('start'),
  end: words('end'),
  paidSales: count('paid_sales'),
  paidSalesChangePct: maybeCount('paid_sales_change_pct'),
  completedOrders: count('completed_orders'),
  completedOrdersChange: count('completed_orders_change'),
  averageOrder: count('average_order'),
  averageOrderChangePct: maybeCount('average_order_change_pct'),
  returningCustomers: count('returning_customers'),
  customers: count('customers'),
  /** Undefined if nobody bought anything. */
  returningPct: maybeCount('returning_pct'),
  buckets: listOf(
    'buckets',
    recordOf({
      label: words('label'),
      start: words('start'),
      sales: count('sales'),
      orders: count('orders'),
    }),
  ),
  topProducts: listOf(
    'top_products',
    recordOf({
      itemId: count('item_id'),
      name: words('name'),
      sales: count('sales'),
      orders: count('orders'),
    }),
  ),
  offerImpact: needed(
    'offer_impact',
    recordOf({
      claims: count('claims'),
      savedKes: count('saved_kes'),
      ordersWithOffer: count('orders_with_offer'),
      influencedPct: maybeCount('influenced_pct'),
    }),
  ),
  views: ({ views }) => toViews(views),
  opportunity: part(
    'opportunity',
    // "stock" if the owner should check a listing's stock. Any other kind suggests an offer.
    recordOf({ kind: words('kind'), itemId: count('item_id'), text: words('text') }),
  ),
});

const toViews = recordOf({ store: count('store'), items: count('items') });
