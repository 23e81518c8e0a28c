import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import type { Once } from '@/member-frame/kit/once';
import {
  type MerchantOrderRecord,
  type OrderExtras,
  type ShopOrderState,
  toOrderDetail,
  WorkspaceError,
  workspaceApi,
} from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant } from '@/screens/merchant/gate';
import { useUpdatable } from '@/screens/merchant/useUpdatable';
import { messageOf } from '@/utils/failure';
import { isRecord } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';

/** The state after each action. An order that is already in it doesn't need the action. */
const STATE_AFTER: Readonly<Record<string, ShopOrderState>> = {
  accept: 'accepted',
  preparing: 'preparing',
  ready: 'ready',
  handover: 'collected',
  cant_fulfil: 'cancelled',
};

const DONE_TEXTS: Readonly<Record<string, string>> = {
  accept: 'accepted',
  preparing: 'marked as being prepared',
  ready: 'marked as ready',
  handover: 'handed over',
  cant_fulfil: 'cancelled',
};

/** One order of the shop, as it was last loaded or changed. */
export function useShopOrder(orderId: number) {
  const load = useUpdatable(() => orNotMerchant(workspaceApi.order(orderId)), [orderId]);

  const show = (latest: MerchantOrderRecord) => {
    load.show(latest);
    return latest;
  };

  const order = load.data === NOT_MERCHANT ? undefined : load.data;

  /** Does the next step. After a refusal, it shows the order as the server has it. */
  async function updateOrder(action: string, extras?: OrderExtras): Promise<MerchantOrderRecord> {
    const key = currentIdempotencyKey();
    if (action === 'cant_fulfil') await requireUnchanged();
    return withIdempotencyKey(key, () => workspaceApi.updateOrder(orderId, action, extras)).then(
      show,
      (error) => {
        const data = error instanceof WorkspaceError && error.reply.order;
        if (!isRecord(data)) throw error;
        show(toOrderDetail(data));
        // A refusal would make the page load again, although it now shows the current order.
        throw new Error(messageOf(error));
      },
    );
  }

  /**
   * Throws if the order has changed since it was shown. The server would also cancel an order that
   * is already being prepared.
   */
  async function requireUnchanged(): Promise<void> {
    const latest = show(await workspaceApi.order(orderId));
    if (latest.state !== order?.state)
      throw new Error('This order has changed since you opened it. Check it again.');
  }

  const once: Once<[action: string, extras?: OrderExtras], MerchantOrderRecord> = {
    // A lost request is only looked for once the order has loaded, as the message names its number.
    name: `shop order ${order?.id}`,
    describe: (action) => [`order ${order?.number}`, lookUp(DONE_TEXTS, action) ?? 'changed'],
    // The customer's code is never stored on the phone.
    stored: (action, extras) => [action, extras && { ...extras, code: undefined }],
    check: async (action) => {
      const latest = show(await workspaceApi.order(orderId));
      return latest.state === lookUp(STATE_AFTER, action) ? latest : undefined;
    },
  };
  return { load, order, updateOrder, once };
}
