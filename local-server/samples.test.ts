/** @jest-environment node */
import { nameOf } from './areas/accounts';
import { merchantById } from './areas/shops';
import { closingTime } from './areas/shops/hours';
import type { Merchant } from './areas/shops/state';
import { quietWorld } from './testWorld';

/** Times in UTC, three hours behind Kenya. */
describe.each([
  ['a weekday, in the morning', '2026-03-04T07:00Z'],
  ['Sunday, before the shops open', '2026-03-08T05:00Z'],
  ['Monday, ten minutes after midnight', '2026-03-08T21:10Z'],
  ['31 December, a minute before midnight', '2026-12-31T20:59Z'],
])('sample data from a start on %s', (_when, start) => {
  const now = Date.parse(start);
  // Built once per start time while the tests are being collected. The three tests below share
  // this world and only read it.
  const { world } = quietWorld(now);
  const { orders, redemptions, rounds, events, chat } = world.state;
  // `closingTime` returns undefined for a moment when the shop is shut.
  const isOpen = (shopId: number, at: number) =>
    closingTime((merchantById(world, shopId) as Merchant).hours, at) !== undefined;

  test('shops only sell, cook and hand over while they are open', () => {
    const events = [
      ...orders.flatMap(({ merchantId, steps }) =>
        Object.values(steps).map((at) => ({ merchantId, at })),
      ),
      ...redemptions.made,
    ];
    // Without enough events, the next check could pass on an empty list.
    expect(events.length).toBeGreaterThan(40);
    // Keeps the offenders, in the future or outside opening hours, so that a failure shows them.
    expect(events.filter(({ merchantId, at }) => at > now || !isOpen(merchantId, at))).toEqual([]);
  });

  test('rounds were finished one after the other', () => {
    // An attempt without a result counts as time 0, so two of them would fail the check for
    // distinct times.
    const times = rounds.attempts.map(({ result }) => result?.at ?? 0);
    expect(new Set(times).size).toBe(times.length);
    expect(Math.max(...times)).toBeLessThanOrEqual(now);
  });

  test('only people who have responded to an event talk about it', () => {
    // Collects each message in an event's conversation whose sender has no response to that same
    // event, as readable text for the failure output.
    const strangers = events.list.flatMap(({ id, title, conversationId }) =>
      chat.messages
        .filter((message) => message.conversationId === conversationId)
        .filter(({ senderId }) =>
          events.rsvps.every(({ eventId, userId }) => eventId !== id || userId !== senderId),
        )
        .map(({ senderId }) => `${nameOf(world, senderId)} about ${title}`),
    );
    expect(strangers).toEqual([]);
  });
});
