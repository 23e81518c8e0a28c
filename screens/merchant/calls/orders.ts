import {
  count,
  flag,
  listOf,
  maybeCount,
  media,
  oneOf,
  part,
  recordOf,
  texts,
  words,
} from '../../../api/fields';
import { ORDER_STATES } from '../../../utils/orderStates';
import { needed } from './needed';

export type MerchantOrderRow = ReturnType<typeof toOrderRow>;
export type ShopOrderState = MerchantOrderRow['state'];
export type MerchantOrderRecord = ReturnType<typeof toOrderDetail>;

const ORDER = {
  id: count('id'),
  number: words('number'),
  /** Only the shop sees the state "accepted". */
  state: oneOf('state', 'review', 'accepted', ...ORDER_STATES),
  label: words('label'),
  customer: words('customer'),
  items: listOf('items', recordOf({ qty: count('qty'), name: words('name') })),
  itemCount: count('item_count'),
  total: count('total'),
  /** "delivery". Any other word means that the customer collects it. */
  mode: words('mode'),
  /** When the customer gets it, as a text from the server. */
  when: words('when'),
  readyEta: words('ready_eta'),
  at: words('at'),
  /**
   * The actions that are possible now: "accept", "cant_fulfil", "preparing", "ready", "handover".
   */
  actions: texts('actions'),
};

export const toOrderRow = recordOf(ORDER);

const toOrderLine = recordOf({
  id: count('id'),
  name: words('name'),
  qty: count('qty'),
  unitRegular: count('unit_regular'),
  unitDiscount: count('unit_discount'),
  diamonds: count('diamonds'),
  total: count('total'),
  photoUrl: media('photo_url'),
});

export const toOrderDetail = recordOf({
  ...ORDER,
  customerDetail: needed(
    'customer_detail',
    recordOf({
      name: words('name'),
      phone: words('phone'),
      memberId: count('member_id'),
      previousOrders: count('previous_orders'),
    }),
  ),
  lines: listOf('lines', toOrderLine),
  amounts: needed(
    'amounts',
    recordOf({
      regular: count('regular'),
      saving: count('saving'),
      fee: count('fee'),
      vat: count('vat'),
      total: count('total'),
      platformFee: maybeCount('platform_fee'),
      /** What the shop earns. Undefined for its staff. */
      net: maybeCount('net'),
    }),
  ),
  payment: ({ payment }) => toPayment(payment),
  fulfilment: needed(
    'fulfilment',
    recordOf({
      mode: words('mode'),
      summary: words('summary'),
      address: words('address'),
      distanceKm: maybeCount('distance_km'),
    }),
  ),
  note: words('note'),
  timeline: listOf(
    'timeline',
    recordOf({ key: words('key'), label: words('label'), done: flag('done'), at: words('at') }),
  ),
  /** It should have been handed over a day ago. */
  delayed: flag('delayed'),
  /** Undefined unless the order was cancelled. */
  cancel: part('cancel', recordOf({ reason: words('reason') })),
  /** "none" or "refunded". Any other word means that the refund is on its way. */
  refundState: words('refund_state'),
  cantFulfilReasons: listOf(
    'cant_fulfil_reasons',
    recordOf({ key: words('key'), label: words('label') }),
  ),
});

const toPayment = recordOf({
  paid: flag('paid'),
  method: words('method'),
  receipt: words('receipt'),
});
