import type { Past } from '../../kernel/area';
import type { World } from '../../kernel/world';
import { seeded } from '../accounts';
import { addToCart } from './cart';
import { openDays } from './fulfilment';
import { accept, cancel, catchUp, handOver, makeReady, orderById, pay, prepare } from './life';

type Goods = [itemId: number, qty: number][];

function placed(world: World, id: number, by: string, goods: Goods, phone?: string): void {
  const account = seeded(world, by);
  for (const [itemId, qty] of goods) addToCart(world, account, itemId, qty, id);
  const order = orderById(world, id);
  for (const line of order.lines) line.useOffer = false;
  const { date, slots } = openDays(world, order)[2] as ReturnType<typeof openDays>[number];
  Object.assign(order.fulfilment, { date, slot: slots[0] });
  order.termsAccepted = true;
  pay(world, order, phone ?? account.phone);
  catchUp(world, order);
  catchUp(world, order);
}

/** Orders of neighbours at the shop of a seeded member, collected an hour later. */
const SOLD: [daysAgo: number, by: string, goods: Goods][] = [
  [44, 'faith_njeri', [[101, 3]]],
  [38, 'kevin_mutua', [[102, 2]]],
  [
    31,
    'abdi_hassan',
    [
      [101, 4],
      [104, 4],
    ],
  ],
  [26, 'faith_njeri', [[102, 1]]],
  [19, 'samuel_wekesa', [[103, 2]]],
  [
    15,
    'halima_noor',
    [
      [101, 2],
      [102, 2],
    ],
  ],
  [11, 'kevin_mutua', [[101, 1]]],
  [5, 'joyce_muthoni', [[102, 3]]],
  [3, 'faith_njeri', [[104, 2]]],
  [2, 'abdi_hassan', [[101, 5]]],
];

const sold: Past[] = SOLD.flatMap(([daysAgo, by, goods], at) => {
  const id = 7_101 + at;
  return [
    [daysAgo, (world) => placed(world, id, by, goods)],
    [
      daysAgo - 1 / 24,
      (world) => {
        const order = orderById(world, id);
        prepare(world, order);
        makeReady(world, order);
        handOver(world, order, order.code);
      },
    ],
  ];
});

/** What happened to the orders of the seeded members before today. */
export const pastOrders: Past[] = [
  ...sold,
  [
    24,
    (world) =>
      placed(world, 7001, 'member', [
        [401, 1],
        [404, 2],
      ]),
  ],
  [23.5, (world) => prepare(world, orderById(world, 7001))],
  [23.4, (world) => makeReady(world, orderById(world, 7001))],
  [23, (world) => handOver(world, orderById(world, 7001), orderById(world, 7001).code)],
  [12, (world) => placed(world, 7002, 'member', [[702, 1]])],
  [11.9, (world) => cancel(world, orderById(world, 7002), 'shop', 'The machine is broken.')],
  [
    1.3,
    (world) =>
      placed(world, 7003, 'member', [
        [101, 2],
        [104, 2],
      ]),
  ],
  [1.25, (world) => accept(world, orderById(world, 7003))],
  [1.2, (world) => prepare(world, orderById(world, 7003), 30)],
  [1.1, (world) => makeReady(world, orderById(world, 7003))],
  [
    0.2,
    (world) =>
      placed(world, 7004, 'friend', [
        [102, 1],
        [103, 3],
      ]),
  ],
  // Staff have to check payments from this phone number.
  [0.05, (world) => placed(world, 7007, 'employer', [[104, 2]], '254712000004')],
  [0.01, (world) => placed(world, 7005, 'friend', [[101, 1]])],
  [
    2 / 24,
    (world) => {
      addToCart(world, seeded(world, 'member'), 402, 1, 7006);
      addToCart(world, seeded(world, 'member'), 403, 2);
    },
  ],
];
