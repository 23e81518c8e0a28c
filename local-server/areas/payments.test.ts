/** @jest-environment node */
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { newServer } from '@/local-server/testServer';
import { addPayments } from './payments';
import { addCash, cashOf } from './wallet';

const MEMBER = 11;
const FRIEND = 12;

const { server } = newServer();
let world: World;
let cashBefore: number;
/**
 * If set, `onPaid` throws this after it has added the cash, so that the tests can see whether that
 * cash is taken back.
 */
let trouble: Error | undefined;

/**
 * The cash gain tells which handler ran and how often: the seat number 7 for one payment, 14 for
 * two, and -1 for one failure.
 */
const ticket = addPayments<{ seat: number }>('test ticket', {
  onPaid(to, { userId, about }) {
    addCash(to, userId, 'deposit', about.seat, 'Ticket');
    if (trouble) throw trouble;
  },
  onFailed: (to, { userId }) => addCash(to, userId, 'deposit', -1, 'No ticket'),
});

const sendPrompt = (phone: string, key?: string) =>
  ticket.sendPrompt(world, MEMBER, {
    phone,
    amount: 390,
    what: 'a ticket',
    about: { seat: 7 },
    key,
  });
const check = (id: number) => ticket.check(world, MEMBER, id);
const cashGain = () => cashOf(world, MEMBER) - cashBefore;

beforeEach(() => {
  world = server.world;
  // Each test measures its gain from here, so cash left by earlier tests doesn't matter.
  cashBefore = cashOf(world, MEMBER);
  trouble = undefined;
});

test.each([
  [
    '0712 345 678',
    { state: 'paid', message: '', receipt: expect.stringMatching(/^[A-Z\d]{10}$/) },
    7,
  ],
  ['0712 345 001', { state: 'failed', reason: 'cancelled', receipt: '' }, -1],
  ['0712 345 002', { state: 'pending' }, 0],
  ['0712 345 003', { state: 'failed', reason: 'no_funds', receipt: '' }, -1],
])(
  'the second check of a prompt to %s shows its result, which takes effect only once',
  (phone, ending, gain) => {
    const { id } = sendPrompt(phone);
    // The first check never shows a result, so nothing may have been booked yet.
    expect(check(id).state).toBe('pending');
    expect(cashGain()).toBe(0);
    // Three more checks must give the same answer, but the handler runs at the first of them only:
    // the gain is 7, not 21.
    for (let times = 0; times < 3; times += 1) expect(check(id)).toMatchObject(ending);
    expect(cashGain()).toBe(gain);
  },
);

test('a prompt that nobody answers ends automatically, and can be sent again', () => {
  const { id } = sendPrompt('0712345002');
  // Keeps the original clock. Both changes below add to this one, so the second is 5 minutes ahead
  // and not 9.
  const { now } = world;
  world.now = () => now() + 4 * 60_000;
  expect(check(id).state).toBe('pending');
  world.now = () => now() + 5 * 60_000;
  expect(check(id)).toMatchObject({ state: 'failed', reason: 'expired' });
  // Sending again reuses the same prompt and clears its message. The prompt then starts over as
  // pending, so it can still be cancelled.
  expect(ticket.resendPrompt(world, MEMBER, id)).toMatchObject({
    id,
    state: 'pending',
    message: '',
  });
  expect(check(id).state).toBe('pending');
  expect(ticket.cancel(world, MEMBER, id)).toMatchObject({ state: 'failed', reason: 'cancelled' });
});

test('each idempotency key has one prompt, and only its payer can check it', () => {
  const { id } = sendPrompt('0712345678', 'k');
  check(id);
  expect(sendPrompt('0712345678', 'k').id).toBe(id);
  // Without a key, each call makes a new prompt. This one is never checked, so it adds nothing to
  // the gain below.
  expect(sendPrompt('0712345678').id).not.toBe(id);
  // The second check completes the payment. After that, neither sending again nor reusing the key
  // may ask for money once more, and the gain stays at 7.
  check(id);
  expect(ticket.resendPrompt(world, MEMBER, id).state).toBe('paid');
  expect(sendPrompt('0712345678', 'k').state).toBe('paid');
  expect(cashGain()).toBe(7);
  expect(() => ticket.check(world, FRIEND, id)).toThrow(Refusal);
  expect(() => sendPrompt('12345')).toThrow('M-Pesa number');
});

test('an error during a purchase changes nothing, and the next check completes it', () => {
  const { id } = sendPrompt('0712345678');
  check(id);
  trouble = new Error('broken');
  expect(() => check(id)).toThrow('broken');
  // `onPaid` had already added 7 when it threw, so a gain of 0 shows that its changes were undone.
  // The prompt stays open, which lets the next check try again.
  expect(cashGain()).toBe(0);
  trouble = undefined;
  expect(check(id).state).toBe('paid');
  expect(cashGain()).toBe(7);
});

test('a purchase that is refused after the payment is refunded, and nothing else changes', () => {
  const { id } = sendPrompt('0712345678');
  check(id);
  // Unlike another error, a refusal is final: the check doesn't throw but ends the prompt as
  // failed.
  trouble = new Refusal('full', 'Every seat is taken.');
  // The caller may still hold objects from the state, so they must not be replaced.
  const [account] = world.state.accounts.accounts;
  expect(check(id)).toMatchObject({ state: 'failed', reason: 'refused', receipt: '' });
  expect(check(id).message).toContain('Every seat is taken.');
  // The 7 from `onPaid` is undone before `onFailed` takes 1. If it were kept, the gain would be 6.
  expect(cashGain()).toBe(-1);
  // `toBe` compares identity, so an account that was merely replaced by an equal copy would fail.
  expect(world.state.accounts.accounts[0]).toBe(account);
});

test('if the process ends before it has saved a payment, the payment is still made once, with the same receipt', () => {
  const { id } = sendPrompt('0712345678');
  check(id);
  // Saved between the two checks, so it doesn't contain the payment that the next line makes.
  // Restoring it acts like a restart from the last save.
  const savedState = JSON.stringify(world.state);
  const { receipt } = check(id);
  world.state = JSON.parse(savedState);
  // The payment is made again from the older state, so its receipt must not depend on anything
  // that was lost. The gain is 7 because the first payment went with the discarded state.
  expect(check(id)).toMatchObject({ state: 'paid', receipt });
  expect(cashGain()).toBe(7);
});
