import type { Once } from '../../../member-frame/kit/once';
import { CHECK_CONNECTION, mayBeDone, messageOf } from '../../../utils/failure';
import { isRecord } from '../../../utils/json';
import {
  type MerchantOrderRecord,
  type OrderExtras,
  type ShopOrderState,
  toOrderDetail,
  WorkspaceError,
  workspaceApi,
} from '../calls';
import { NOT_MERCHANT, orNotMerchant } from '../gate';
import { useNewer } from '../useNewer';

/** Where a step leads: an order that stands there needs it no more. */
const LEADS_TO: Readonly<Record<string, ShopOrderState>> = {
  accept: 'accepted',
  preparing: 'preparing',
  ready: 'ready',
  handover: 'collected',
  cant_fulfil: 'cancelled',
};

const DONE: Readonly<Record<string, string>> = {
  accept: 'accepted',
  preparing: 'marked as being prepared',
  ready: 'marked as ready',
  handover: 'handed over',
  cant_fulfil: 'cancelled',
};

/** One order of the shop, as it was read or as the last step left it. */
export function useShopOrder(orderId: number) {
  const page = useNewer(() => orNotMerchant(workspaceApi.order(orderId)), [orderId]);

  /**
   * Takes the next step. After a refusal or a lost answer the order shows as the server has it. Only
   * a lost one may have been taken: what was refused, somebody else did, perhaps for another customer.
   */
  async function act(action: string, extras?: OrderExtras): Promise<MerchantOrderRecord> {
    try {
      const order = await workspaceApi.orderAction(orderId, action, extras);
      page.show(order);
      return order;
    } catch (error) {
      const now = await orderAfter(orderId, error);
      if (!now) throw error;
      page.show(now);
      if (mayBeDone(error) && now.state === LEADS_TO[action]) return now;
      throw new Error(messageOf(error) || CHECK_CONNECTION);
    }
  }

  const order = page.data === NOT_MERCHANT ? undefined : page.data;
  const once: Once<[action: string, extras?: OrderExtras], MerchantOrderRecord> = {
    name: `shop order ${orderId}`,
    told: (action) => [`order ${order?.number ?? ''}`, DONE[action] ?? 'changed'],
    isHarmless: true,
  };
  return { page, order, act, once };
}

async function orderAfter(orderId: number, error: unknown) {
  if (error instanceof WorkspaceError) {
    const { order } = error.reply;
    return isRecord(order) ? toOrderDetail(order) : undefined;
  }
  if (!mayBeDone(error)) return undefined;
  return workspaceApi.order(orderId).catch(() => undefined);
}
