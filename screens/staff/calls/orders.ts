/*
 * Loads orders for staff and carries out actions on them. An order is converted twice from the
 * same data, by the `toOrder` that the member pages use and by `toStaffPart`, and the two results
 * are merged into one record. Lists, single orders and the replies to actions all pass through
 * `toAdminOrder`, so they have the same shape and the same checks.
 */
import { flag, numberFrom, recordOf, textFrom, texts, toCounts } from '@/api/fields';
import { toOrder } from '@/member-frame/data/orders';
import { records, type Wire } from '@/utils/json';
import { callStaff, readStaff, requireParts } from './call';
import type { Scope } from './dashboard';
import type { ListFilter } from './merchants';

export type AdminOrderRecord = ReturnType<typeof toAdminOrder>;

const toStaffPart = recordOf({
  // `toMemberName` is declared further down. That works because this function only runs when an
  // order is converted.
  member: ({ member }) => toMemberName(member),
  staffPickupCode: textFrom('pickup_code'),
  /** In shillings, like `merchantNet`. */
  platformFee: numberFrom('platform_fee'),
  merchantNet: numberFrom('merchant_net'),
  /** Whether the merchant has the money. */
  settled: flag('settled'),
  refundReference: textFrom('refund_reference'),
  cancelledBy: textFrom('cancelled_by'),
  cancelReason: textFrom('cancel_reason'),
  /** The actions that staff can do now. */
  actions: texts('actions'),
});

const toMemberName = recordOf({ name: textFrom('name') });

function toAdminOrder(data: unknown) {
  const wire = requireParts(data, 'merchant', 'fulfilment', 'payment');
  // The staff part comes last, so it would win if both had a field of the same name.
  return { ...toOrder(wire), ...toStaffPart(wire) };
}

const toSummary = recordOf({
  scope: textFrom('scope'),
  settledSalesKes: numberFrom('settled_sales_kes'),
  orders: numberFrom('orders'),
});

/**
 * A reply without `order` fails in `toAdminOrder`, which names the missing parts.
 */
const orderIn = ({ order }: Wire) => toAdminOrder(order);

export const ordersApi = {
  async orders(filter: ListFilter & { scope?: Scope } = {}) {
    // The orders are checked one by one below, so a single order without its payment makes the
    // whole list fail.
    const { counts, total, summary, orders } = requireParts(
      await readStaff('/orders', filter),
      'summary',
    );
    return {
      counts: toCounts(counts),
      total: Number(total) || 0,
      summary: toSummary(summary),
      orders: records(orders).map(toAdminOrder),
    };
  },

  order: async (orderId: number) => orderIn(await readStaff('/order', { order_id: orderId })),

  // The extra fields are sent next to `order_id` and `action`, not nested: `{ reason }` adds just
  // `reason`.
  updateOrder: async (
    orderId: number,
    action: string,
    extra: { code?: string; reason?: string; reference?: string } = {},
  ) => orderIn(await callStaff('/order/action', { order_id: orderId, action, ...extra })),
};
