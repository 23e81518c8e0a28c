/** @jest-environment node */

import { DAY, HOUR } from '@/local-server/kernel/days';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';

const INSIGHTS = '/api/v1/community/merchant/me/insights';
const OFFERS = '/api/v1/community/merchant/me/offers';
/**
 * Must own shop 1, because the tests below change that shop's data and look for it in this user's
 * replies.
 */
const OWNER = 14;

/**
 * Shared by the tests that only read. Those that change the state create their own world.
 */
const { askAndWait } = quietWorld();

const readInsights = async (userId: number, days: number) =>
  record((await askAndWait(userId, INSIGHTS, { days })).insights);

// A week has a bar for each day. Longer periods have one for each week or part of it: 30 / 7
// rounds up to 5, and 90 / 7 to 13.
test.each([
  [7, 7],
  [30, 5],
  [90, 13],
])('the bars for %d days add up to all sales', async (days, barCount) => {
  const reply = await readInsights(OWNER, days);
  const buckets = records(reply.buckets);
  const sum = (name: string) => buckets.reduce((total, one) => total + Number(one[name]), 0);
  expect(buckets).toHaveLength(barCount);
  expect(new Set(buckets.map(({ start }) => start)).size).toBe(barCount);
  expect(sum('sales')).toBe(reply.paid_sales);
  expect(sum('orders')).toBe(reply.completed_orders);
  // Without this, the sums above would also match if there were no orders at all.
  expect(reply.completed_orders).toBeGreaterThan(0);
});

test('a change in per cent needs earlier sales to compare with', async () => {
  // There are no sales before these 90 days, so the percentage is null, while the change in orders
  // is a plain difference and still has a value.
  expect(await readInsights(OWNER, 90)).toMatchObject({
    paid_sales_change_pct: null,
    completed_orders_change: 10,
  });
  // Seven orders for KSh 6,220 in the last 30 days, and three for KSh 3,890 in the 30 days before.
  expect(await readInsights(OWNER, 30)).toMatchObject({
    paid_sales: 6_220,
    paid_sales_change_pct: 60,
    completed_orders_change: 4,
    customers: 6,
    returning_customers: 3,
  });
});

test('an order placed after midnight in Kenya counts for the new day', async () => {
  const { askAndWait: call, world } = quietWorld();
  const countToday = async () =>
    record(record((await call(OWNER, '/api/v1/community/merchant/me')).merchant).today).orders;
  const before = Number(await countToday());
  // An order without a `paid` step defaults to now and so is never picked. One paid over a day ago
  // can't be in today's count yet.
  const olderOrder = world.state.orders.find(
    ({ merchantId, steps: { paid = world.now() } }) => merchantId === 1 && paid < world.now() - DAY,
  );
  // It is three in the morning in Kenya.
  if (olderOrder) olderOrder.steps.paid = world.now() - 2 * HOUR;
  // The order now dates from one in the morning in Kenya. That is still the previous day in UTC,
  // so counting by UTC days would miss it.
  expect(await countToday()).toBe(before + 1);
});

test.each([
  ['on the first', 29, 1],
  ['before the first', 30, 0],
])(
  'a discount given %s of the last 30 days counts the same on every page',
  async (_when, days, claims) => {
    const { askAndWait: call, world } = quietWorld();
    const [redemption] = world.state.redemptions.made;
    if (!redemption) throw new Error('no discount was given');
    // With 30 days, this is 29 days and 23 hours ago: inside 30 times 24 hours, but outside the 30
    // calendar days that count.
    const at = world.now() - days * DAY + HOUR;
    world.state.redemptions.made = [{ ...redemption, merchantId: 1, state: 'confirmed', at }];
    const { insights } = await call(OWNER, INSIGHTS, { days: 30 });
    expect(insights).toMatchObject({ offer_impact: { claims } });
    expect(await call(OWNER, OFFERS, { status: 'all' })).toMatchObject({
      last_30_days: { claims },
    });
  },
);
