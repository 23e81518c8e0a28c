/** @jest-environment node */

import { DAY, endOfDay } from '@/local-server/kernel/days';
import { signInAs } from '@/local-server/testClient';
import { newServer } from '@/local-server/testServer';
import { quietWorld } from '@/local-server/testWorld';
import { record, records } from '@/utils/json';
import { addCash, potOf } from './wallet';

const FRIEND = 12;

const { server, pass, friend } = newServer('friend');

/**
 * In US cents: Standard costs $3, so 300. The balances expected below add up if the friend starts
 * a test with no earnings.
 */
const earn = (cents: number) => addCash(server.world, FRIEND, 'task', cents, 'Test');
const earnings = () => potOf(server.world, FRIEND, 'task');
const buy = (phone = '0712 345 678', tier_code = 'standard') =>
  friend('/api/v1/membership/purchase', { tier_code, phone });
/**
 * Asks twice and returns the second reply, so that a change brought about by the first question
 * would show.
 */
async function outcome(membership_id: unknown) {
  const readStatus = () => friend('/api/v1/membership/purchase/status', { membership_id });
  await readStatus();
  return readStatus();
}

test('a purchase can continue with a prompt to another phone, less what the member has earned since', async () => {
  const { membership_id } = await buy('0712 345 002');
  // What the first prompt asked for, to compare with the second one.
  const { amount = 0 } = server.world.state.prompts.at(-1) ?? {};
  expect(await outcome(membership_id)).toMatchObject({ state: 'pending' });
  earn(100);
  expect(await buy('0712 345 678')).toMatchObject({ membership_id, reused: true });
  // The member has earned $1 of the $3 since, so two thirds are left to pay: 390 would become 260.
  expect(server.world.state.prompts.at(-1)?.amount).toBe(Math.round((amount * 2) / 3));
  expect(await outcome(membership_id)).toMatchObject({ state: 'active', earnings_drawn: 1 });
});

test('a repeated purchase is paid from the earnings only once', async () => {
  earn(1000);
  const first = await buy();
  expect(first).toMatchObject({ covered_by_earnings: true, reused: false });
  // The whole reply is the same, down to the membership's id; `reused` alone differs.
  expect(await buy()).toEqual({ ...first, reused: true });
  expect(earnings()).toBe(700);
});

test('a prompt that is approved after the earnings have paid is refunded', async () => {
  const prompt = await buy();
  // Comes after the prompt was sent, so the second purchase can be covered while the first prompt
  // is still open.
  earn(1000);
  expect(await buy()).toMatchObject({ covered_by_earnings: true });
  expect(await outcome(prompt.membership_id)).toMatchObject({
    payment_state: 'failed',
    payment_message: 'You already have Standard. Your money is on its way back.',
  });
  // One price was taken, 1000 - 300, although there were two ways to pay.
  expect(earnings()).toBe(700);
});

test('no second prompt is sent if the first one was approved while the app was closed', async () => {
  const first = await buy();
  // Nobody asks for the status in these 11 seconds, as if the app were closed.
  await pass(11_000);
  expect(await buy()).toMatchObject({ membership_id: first.membership_id, reused: true });
  const prompts = server.world.state.prompts.filter(({ kind }) => kind === 'membership');
  // A single prompt, already paid: the second purchase found it instead of sending another.
  expect(prompts).toMatchObject([{ id: first.membership_id, state: 'paid' }]);
  expect(await friend('/api/v1/membership/tiers')).toMatchObject({ current: { code: 'standard' } });
  const { notifications } = await friend('/api/v1/community/notifications');
  expect(records(notifications)[0]).toMatchObject({
    title: 'Standard membership paid',
    body: expect.stringMatching(/^You paid \$3\./),
  });
});

test('members are notified before and after their membership ends, and can renew it', () => {
  const { world, ask, pass } = quietWorld();
  // Two months of 30 days from now, up to the end of that day. It is worked out before the clock
  // moves.
  const lastMoment = endOfDay(world.now() + 60 * DAY);
  addCash(world, FRIEND, 'task', 1_000, 'Test');
  const buyAgain = () => ask(FRIEND, '/api/v1/membership/purchase', { tier_code: 'standard' });
  const plan = () => record(ask(FRIEND, '/api/v1/membership/tiers').current).code;
  const renewalUrl = '/community-course-checkout?tierCode=standard';
  const notices = () =>
    records(ask(FRIEND, '/api/v1/community/notifications').notifications).filter(
      ({ url }) => url === renewalUrl,
    );
  expect(buyAgain()).toMatchObject({ covered_by_earnings: true });
  // On day 26 it is too early for both the reminder and a renewal.
  pass(26 * DAY);
  expect(notices()).toEqual([]);
  expect(buyAgain()).toMatchObject({ error: 'already_active' });

  pass(2 * DAY);
  // Runs once for each of the five letters. Reading the notifications again must not add another
  // reminder.
  for (const _ of 'twice') {
    expect(notices()).toMatchObject([{ title: 'Confirm your renewal by 4 Feb' }]);
  }
  // The reminder itself takes nothing: this is still 1000 less the first 300.
  expect(potOf(world, FRIEND, 'task')).toBe(700);
  expect(buyAgain()).toMatchObject({ covered_by_earnings: true });

  // The renewed membership includes the rest of the first month, and all of its last day.
  pass(lastMoment - 60_000 - world.now());
  expect(plan()).toBe('standard');
  // The check above was a minute before the end, so this one is a minute after it.
  pass(120_000);
  expect(plan()).toBe('free');
  expect(notices()[0]).toMatchObject({ title: 'Your membership has ended' });
  // Two months were paid for: 1000 - 2 × 300.
  expect(potOf(world, FRIEND, 'task')).toBe(400);
});

test('nobody can buy Premium any more, but members who have it keep it until it ends', async () => {
  expect(await buy('0712 345 678', 'premium')).toMatchObject({ error: 'tier_not_found' });
  const { world } = server;
  const [boughtAt, endsAt] = [world.now(), world.now() + 9 * DAY];
  // Put straight into the state, as the purchase above was refused.
  world.state.memberships.push({ userId: FRIEND, tier: 'premium', boughtAt, endsAt });
  const codes = (reply: object) => records(record(reply).tiers).map(({ code }) => code);
  const tiers = await friend('/api/v1/membership/tiers');
  expect(tiers).toMatchObject({ current: { code: 'premium' } });
  expect(codes(tiers)).toEqual(['free', 'standard', 'premium']);
  // Another account, without Premium, must not see that tier in the list.
  const member = await signInAs(server, 'member');
  expect(codes(await member('/api/v1/membership/tiers'))).toEqual(['free', 'standard']);
});
