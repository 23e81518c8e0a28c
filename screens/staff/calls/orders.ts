import { count, flag, recordOf, texts, toCounts, words } from '../../../api/fields';
import { toOrder } from '../../../member-frame/data/orders';
import { records, type Wire } from '../../../utils/json';
import { post, read, whole } from './call';
import type { Scope } from './dashboard';
import type { ListFilter } from './merchants';

export type AdminOrderRecord = ReturnType<typeof toAdminOrder>;

const toStaffPart = recordOf({
  member: ({ member }) => toMemberName(member),
  staffPickupCode: words('pickup_code'),
  /** In shillings, like `merchantNet`. */
  platformFee: count('platform_fee'),
  merchantNet: count('merchant_net'),
  /** Whether the merchant has the money. */
  settled: flag('settled'),
  refundReference: words('refund_reference'),
  cancelledBy: words('cancelled_by'),
  cancelReason: words('cancel_reason'),
  /** The actions that staff can do now. */
  actions: texts('actions'),
});

const toMemberName = recordOf({ name: words('name') });

function toAdminOrder(sent: unknown) {
  const wire = whole(sent, 'merchant', 'fulfilment', 'payment');
  return { ...toOrder(wire), ...toStaffPart(wire) };
}

const toSummary = recordOf({
  scope: words('scope'),
  settledSalesKes: count('settled_sales_kes'),
  orders: count('orders'),
});

const orderIn = ({ order }: Wire) => toAdminOrder(order);

export const ordersApi = {
  async orders(filter: ListFilter & { scope?: Scope } = {}) {
    const { counts, total, summary, orders } = whole(await read('/orders', filter), 'summary');
    return {
      counts: toCounts(counts),
      total: Number(total) || 0,
      summary: toSummary(summary),
      orders: records(orders).map(toAdminOrder),
    };
  },

  order: async (orderId: number) => orderIn(await read('/order', { order_id: orderId })),

  orderAction: async (
    orderId: number,
    action: string,
    extra: { code?: string; reason?: string; reference?: string } = {},
  ) => orderIn(await post('/order/action', { order_id: orderId, action, ...extra })),
};
