/*
 * Prepares a history of orders as a list of events, each a time and a function that changes the
 * world. The events call the cart, payment and shop functions of this area instead of writing
 * finished orders into the state. Each order gets a fixed id when its cart is filled, and later
 * events find it by that id. An order's events therefore have to run in sequence: placed,
 * prepared, made ready, handed over.
 */
import { sampleAccount } from '@/local-server/areas/accounts';
import { whenOpen } from '@/local-server/areas/shops';
import type { Past } from '@/local-server/kernel/area';
import type { World } from '@/local-server/kernel/world';
import { addToCart } from './cart';
import { openDays } from './fulfilment';
import {
  acceptOrder,
  cancelOrder,
  handOver,
  makeReady,
  orderById,
  payOrder,
  prepareOrder,
  updateOrder,
} from './life';

type Quantities = [itemId: number, qty: number][];

const [KITCHEN, MARKET, LAUNDRY] = [1, 4, 7];

/** `daysAhead` is the number of days until the order is due. */
function placeOrder(
  world: World,
  id: number,
  login: string,
  daysAhead: number,
  goods: Quantities,
  phone?: string,
): void {
  const account = sampleAccount(world, login);
  // The same id goes with each item, so that all of them can be read back as one order below.
  for (const [itemId, qty] of goods) addToCart(world, account, itemId, qty, id);
  const order = orderById(world, id);
  // Without the member price, no line of a seeded order uses diamonds.
  for (const line of order.lines) line.useOffer = false;
  // `daysAhead` is used as an index into the open days. The cast hides a missing entry, so a
  // number past the end of the list fails here. An order for today takes the first slot, any other
  // the last one.
  const { date, slots } = openDays(world, order)[daysAhead] as ReturnType<typeof openDays>[number];
  Object.assign(order.fulfilment, { date, slot: daysAhead === 0 ? slots[0] : slots.at(-1) });
  order.termsAccepted = true;
  payOrder(world, order, phone ?? account.phone);
  // Two updates, since a prompt is still pending at its first check and gets its result at the
  // second, as the payment tests show.
  updateOrder(world, order);
  updateOrder(world, order);
}

/** Orders of neighbours at the shop of a seeded member, collected before this hour. */
const SALES: [daysAgo: number, hour: number, by: string, goods: Quantities][] = [
  [44, 14, 'faith_njeri', [[101, 3]]],
  [38, 16, 'kevin_mutua', [[102, 2]]],
  [
    31,
    12,
    'abdi_hassan',
    [
      [101, 4],
      [104, 4],
    ],
  ],
  [26, 14, 'faith_njeri', [[102, 1]]],
  [19, 12, 'samuel_wekesa', [[103, 2]]],
  [
    15,
    14,
    'halima_noor',
    [
      [101, 2],
      [102, 2],
    ],
  ],
  [11, 16, 'kevin_mutua', [[101, 1]]],
  [5, 14, 'joyce_muthoni', [[102, 3]]],
  [3, 16, 'faith_njeri', [[104, 2]]],
  [2, 12, 'abdi_hassan', [[101, 5]]],
];

const pastSales: Past[] = SALES.flatMap(([daysAgo, hour, login, goods], index): Past[] => {
  // The ten sales get the ids 7101 to 7110, clear of 7001 to 7007 below. A sale inserted at the
  // top would shift the ids of the rest.
  const id = 7_101 + index;
  return [
    [whenOpen(KITCHEN, 58, daysAgo, hour), (world) => placeOrder(world, id, login, 0, goods)],
    [
      whenOpen(KITCHEN, 4, daysAgo, hour),
      (world) => {
        const order = orderById(world, id);
        // All three steps happen in one event, in the order in which the shop would do them.
        prepareOrder(world, order);
        makeReady(world, order);
        handOver(world, order, order.code);
      },
    ],
  ];
});

/**
 * The code is read from the order when the event runs, as it can't be written down here
 * beforehand.
 */
const collectOrder = (world: World, id: number): void =>
  handOver(world, orderById(world, id), orderById(world, id).code);

/** What happened to the orders of the seeded members before today. */
export const pastOrders: Past[] = [
  ...pastSales,
  [
    whenOpen(MARKET, 57, 24, 16),
    (world) =>
      placeOrder(world, 7001, 'member', 0, [
        [401, 1],
        [404, 2],
      ]),
  ],
  [whenOpen(MARKET, 50, 24, 16), (world) => prepareOrder(world, orderById(world, 7001))],
  [whenOpen(MARKET, 31, 24, 16), (world) => makeReady(world, orderById(world, 7001))],
  [whenOpen(MARKET, 6, 24, 16), (world) => collectOrder(world, 7001)],
  [whenOpen(LAUNDRY, 52, 12, 15), (world) => placeOrder(world, 7002, 'member', 1, [[702, 1]])],
  [
    whenOpen(LAUNDRY, 33, 12, 15),
    (world) => cancelOrder(world, orderById(world, 7002), 'shop', 'The machine is broken.'),
  ],
  [
    whenOpen(KITCHEN, 56, 1, 16),
    (world) =>
      placeOrder(world, 7003, 'member', 1, [
        [101, 2],
        [104, 2],
      ]),
  ],
  [whenOpen(KITCHEN, 48, 1, 16), (world) => acceptOrder(world, orderById(world, 7003))],
  [whenOpen(KITCHEN, 45, 1, 16), (world) => prepareOrder(world, orderById(world, 7003), 30)],
  [whenOpen(KITCHEN, 12, 1, 16), (world) => makeReady(world, orderById(world, 7003))],
  [
    whenOpen(KITCHEN, 51),
    (world) =>
      placeOrder(world, 7004, 'friend', 2, [
        [102, 1],
        [103, 3],
      ]),
  ],
  // Staff have to check payments from this phone number.
  [
    whenOpen(KITCHEN, 34),
    (world) => placeOrder(world, 7007, 'employer', 2, [[104, 2]], '254712000004'),
  ],
  [whenOpen(KITCHEN, 14), (world) => placeOrder(world, 7005, 'friend', 2, [[101, 1]])],
  [
    2 / 24,
    (world) => {
      // Nothing pays for these items, so 7006 remains a cart.
      addToCart(world, sampleAccount(world, 'member'), 402, 1, 7006);
      addToCart(world, sampleAccount(world, 'member'), 403, 2);
    },
  ],
];
