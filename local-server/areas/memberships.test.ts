/** @jest-environment node */
import { records } from '../../utils/json';
import { type LocalServer, startLocalServer } from '../start';
import { type Ask, post, signedIn } from '../testClient';
import { addCash, potOf } from './wallet';

const FRIEND = 12;

let server: LocalServer;
let friend: Ask;

beforeEach(async () => {
  server = await startLocalServer({ port: 0, say: () => {} });
  friend = await signedIn(server, 'friend');
});
afterEach(() => server.stop());

const earn = (cents: number) => addCash(server.world, FRIEND, 'task', cents, 'Test');
const earnings = () => potOf(server.world, FRIEND, 'task');
const buy = (phone = '0712 345 678', tier_code = 'standard') =>
  friend('/api/v1/membership/purchase', { tier_code, phone });
async function outcome(membership_id: unknown) {
  const look = () => friend('/api/v1/membership/purchase/status', { membership_id });
  await look();
  return look();
}

test('a purchase goes on with the prompt on another phone', async () => {
  const { membership_id } = await buy('0712 345 002');
  expect(await outcome(membership_id)).toMatchObject({ state: 'pending' });
  expect(await buy('0712 345 678')).toMatchObject({ membership_id, reused: true });
  expect(await outcome(membership_id)).toMatchObject({ state: 'active' });
});

test('who has not heard that the earnings paid asks again and pays once', async () => {
  earn(1000);
  const first = await buy();
  expect(first).toMatchObject({ covered_by_earnings: true, reused: false });
  expect(await buy()).toEqual({ ...first, reused: true });
  expect(earnings()).toBe(700);
});

test('a prompt that is approved after the earnings have paid is paid back', async () => {
  const prompt = await buy();
  earn(1000);
  expect(await buy()).toMatchObject({ covered_by_earnings: true });
  expect(await outcome(prompt.membership_id)).toMatchObject({
    payment_state: 'failed',
    payment_message: 'You already have Standard. Your money is on its way back.',
  });
  expect(earnings()).toBe(700);
});

test('of two plans that were asked for one after the other, one is paid', async () => {
  const late = await buy('0712 345 005', 'premium');
  const chosen = await buy();
  expect(await outcome(chosen.membership_id)).toMatchObject({ state: 'active', invoice_total: 3 });
  // The first prompt is still on the phone, and is approved in the end.
  await post(server, '/_local', JSON.stringify({ advanceMs: 61_000 }));
  expect(await outcome(late.membership_id)).toMatchObject({
    payment_state: 'failed',
    payment_message: 'You have chosen another plan since. Your money is on its way back.',
  });
  const [latest] = records((await friend('/api/v1/community/notifications')).notifications);
  expect(latest).toMatchObject({
    title: 'Payment on its way back',
    body: 'KSh 1,040 for Premium membership. You have chosen another plan since.',
  });
  expect(await friend('/api/v1/membership/tiers')).toMatchObject({ current: { code: 'standard' } });
});

test('a prompt that was approved while nobody looked is sent no second time', async () => {
  const first = await buy();
  await post(server, '/_local', JSON.stringify({ advanceMs: 11_000 }));
  expect(await buy()).toMatchObject({ membership_id: first.membership_id, reused: true });
  const asked = server.world.state.prompts.filter(({ kind }) => kind === 'membership');
  expect(asked).toMatchObject([{ id: first.membership_id, state: 'paid' }]);
  expect(await friend('/api/v1/membership/tiers')).toMatchObject({ current: { code: 'standard' } });
});

test('a lesser plan does not end the better one that is paid for', async () => {
  const { membership_id } = await buy('0712 345 678', 'premium');
  for (let look = 0; look < 2; look += 1) {
    await friend('/api/v1/membership/purchase/status', { membership_id });
  }
  expect(await buy()).toMatchObject({ success: false, error: 'already_active' });
  expect(await friend('/api/v1/membership/tiers')).toMatchObject({ current: { code: 'premium' } });
});
