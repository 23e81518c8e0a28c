/** @jest-environment node */
import { type LocalServer, startLocalServer } from '../start';
import { type Ask, signedIn } from '../testClient';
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
const buy = (phone = '0712 345 678') =>
  friend('/api/v1/membership/purchase', { tier_code: 'plus', phone });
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
    payment_message: 'You already have Plus. Your money is on its way back.',
  });
  expect(earnings()).toBe(700);
});
