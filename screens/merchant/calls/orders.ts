import {
  flag,
  listOf,
  maybeNumberFrom,
  media,
  nested,
  numberFrom,
  oneOf,
  recordOf,
  textFrom,
  texts,
} from '@/api/fields';
import { ORDER_STATES } from '@/utils/orderStates';
import { requirePart } from './requirePart';

export type MerchantOrderRow = ReturnType<typeof toOrderRow>;
export type ShopOrderState = MerchantOrderRow['state'];
export type MerchantOrderRecord = ReturnType<typeof toOrderDetail>;

const ORDER = {
  id: numberFrom('id'),
  number: textFrom('number'),
  /** "other" is a state that the app doesn't know. */
  state: oneOf('state', 'other', 'accepted', ...ORDER_STATES),
  label: textFrom('label'),
  customer: textFrom('customer'),
  items: listOf('items', recordOf({ qty: numberFrom('qty'), name: textFrom('name') })),
  itemCount: numberFrom('item_count'),
  total: numberFrom('total'),
  /** "delivery". Any other word means that the customer collects it. */
  mode: textFrom('mode'),
  /** When the customer gets it, as a text from the server. */
  when: textFrom('when'),
  readyEta: textFrom('ready_eta'),
  at: textFrom('at'),
  /**
   * The actions that are possible now: "accept", "cant_fulfil", "preparing", "ready", "handover".
   */
  actions: texts('actions'),
};

export const toOrderRow = recordOf(ORDER);

const toOrderLine = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  qty: numberFrom('qty'),
  unitRegular: numberFrom('unit_regular'),
  unitDiscount: numberFrom('unit_discount'),
  diamonds: numberFrom('diamonds'),
  total: numberFrom('total'),
  photoUrl: media('photo_url'),
});

export const toOrderDetail = recordOf({
  ...ORDER,
  customerDetail: requirePart(
    'customer_detail',
    recordOf({
      name: textFrom('name'),
      phone: textFrom('phone'),
      memberId: numberFrom('member_id'),
      previousOrders: numberFrom('previous_orders'),
    }),
  ),
  lines: listOf('lines', toOrderLine),
  amounts: requirePart(
    'amounts',
    recordOf({
      regular: numberFrom('regular'),
      saving: numberFrom('saving'),
      fee: numberFrom('fee'),
      vat: numberFrom('vat'),
      total: numberFrom('total'),
      platformFee: maybeNumberFrom('platform_fee'),
      /** What the shop earns. Undefined for its staff. */
      net: maybeNumberFrom('net'),
    }),
  ),
  payment: ({ payment }) => toPayment(payment),
  fulfilment: requirePart(
    'fulfilment',
    recordOf({
      mode: textFrom('mode'),
      summary: textFrom('summary'),
      address: textFrom('address'),
      distanceKm: maybeNumberFrom('distance_km'),
    }),
  ),
  note: textFrom('note'),
  timeline: listOf(
    'timeline',
    recordOf({
      key: textFrom('key'),
      label: textFrom('label'),
      done: flag('done'),
      at: textFrom('at'),
    }),
  ),
  /** It should have been handed over a day ago. */
  delayed: flag('delayed'),
  /** Undefined unless the order was cancelled. */
  cancel: nested('cancel', recordOf({ reason: textFrom('reason') })),
  /** "none" or "refunded". Any other word means that the refund is on its way. */
  refundState: textFrom('refund_state'),
  cantFulfilReasons: listOf(
    'cant_fulfil_reasons',
    recordOf({ key: textFrom('key'), label: textFrom('label') }),
  ),
});

const toPayment = recordOf({
  paid: flag('paid'),
  method: textFrom('method'),
  receipt: textFrom('receipt'),
});
