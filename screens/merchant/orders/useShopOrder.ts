import { currentIdempotencyKey, withIdempotencyKey } from '../../../api/request';
import type { Once } from '../../../member-frame/kit/once';
import { messageOf } from '../../../utils/failure';
import { isRecord } from '../../../utils/json';
import { lookUp } from '../../../utils/lookUp';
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

/** The state after each action. An order that is already in it doesn't need the action. */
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

/** One order of the shop, as it was last loaded or changed. */
export function useShopOrder(orderId: number) {
  const page = useNewer(() => orNotMerchant(workspaceApi.order(orderId)), [orderId]);

  const show = (latest: MerchantOrderRecord) => {
    page.show(latest);
    return latest;
  };

  const order = page.data === NOT_MERCHANT ? undefined : page.data;

  /** Does the next step. After a refusal, it shows the order as the server has it. */
  async function act(action: string, extras?: OrderExtras): Promise<MerchantOrderRecord> {
    const key = currentIdempotencyKey();
    if (action === 'cant_fulfil') await requireUnchanged();
    return withIdempotencyKey(key, () => workspaceApi.orderAction(orderId, action, extras)).then(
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
    describe: (action) => [`order ${order?.number}`, lookUp(DONE, action) ?? 'changed'],
    // The customer's code is never stored on the phone.
    stored: (action, extras) => [action, extras && { ...extras, code: undefined }],
    check: async (action) => {
      const latest = show(await workspaceApi.order(orderId));
      return latest.state === lookUp(LEADS_TO, action) ? latest : undefined;
    },
  };
  return { page, order, act, once };
}
