import { area } from '@/local-server/kernel/area';
import { isPlain } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { hasLeft } from './accounts';
import { balance, moveMoney, type Purse } from './money';

export const SHILLINGS_A_DOLLAR = 130;

/** Each source of cash has its own pot. */
export const POTS = ['deposit', 'pool', 'task', 'plendo', 'creator'] as const;

export type Pot = (typeof POTS)[number];

/** Members can only withdraw from a pot that holds at least this many cents. */
export const FLOORS: Record<Pot, number> = {
  deposit: 0,
  pool: 0,
  task: 4_000,
  plendo: 4_000,
  creator: 10_000,
};

export const purseOf = (userId: number, pot: Pot): Purse => `cash ${pot} ${userId}`;

/**
 * Adds cash from outside the app. If `cents` is below 0, moves it out of the app. Members who
 * deleted their account get nothing, as they could never spend it.
 */
export function addCash(world: World, userId: number, pot: Pot, cents: number, why: string): void {
  const purse = purseOf(userId, pot);
  if (cents > 0 && hasLeft(world, userId)) return;
  if (cents < 0) moveMoney(world, purse, 'outside usd', -cents, why);
  else moveMoney(world, 'outside usd', purse, cents, why);
}

export const potOf = (world: World, userId: number, pot: Pot): number =>
  balance(world, purseOf(userId, pot));

export const cashOf = (world: World, userId: number): number =>
  POTS.reduce((total, pot) => total + potOf(world, userId, pot), 0);

/** Pays Brivano from one pot. Throws if it holds too little. */
export function spendPot(world: World, userId: number, pot: Pot, cents: number, why: string): void {
  moveMoney(world, purseOf(userId, pot), 'fees usd', cents, why);
}

/** Converts cents to dollars, for replies. */
export const dollars = (cents: number): number => cents / 100;

/** "$12.40" */
export const usd = (cents: number) => `$${(cents / 100).toFixed(2)}`;

/** Converts cents to whole shillings, as members see them. */
export const inShillings = (cents: number): number =>
  Math.floor((cents * SHILLINGS_A_DOLLAR) / 100);

/**
 * Converts a payment in shillings to cents, rounded down so that it is never more than was paid.
 */
export const paidCents = (shillings: number): number =>
  Math.floor((shillings * 100) / SHILLINGS_A_DOLLAR);

/** Converts earned shillings to cents, rounded up so that the member sees all of them. */
export const inCents = (shillings: number): number =>
  Math.ceil((shillings * 100) / SHILLINGS_A_DOLLAR);

interface Part {
  pot: Pot;
  amount: number;
}

/**
 * Splits a sum into parts, taken from these pots in this order. If the pots hold less, so do the
 * parts.
 */
export function splitAmount(
  pots: readonly Pot[],
  cents: number,
  amountIn: (pot: Pot) => number,
): Part[] {
  let left = cents;
  return pots.flatMap((pot) => {
    const amount = Math.min(left, amountIn(pot));
    left -= amount;
    return amount > 0 ? { pot, amount } : [];
  });
}

/** Makes one payment from several pots. */
export function payFromPots(
  world: World,
  userId: number,
  parts: readonly Part[],
  to: Purse,
  why: string,
): void {
  let withId: number | undefined;
  for (const { pot, amount } of parts) {
    const payment = moveMoney(world, purseOf(userId, pot), to, amount, why);
    withId ??= payment.id;
    payment.withId = withId;
  }
}

/**
 * Pays Brivano from all pots, in the order of `POTS`, and returns what each has paid. Throws if
 * they hold too little together.
 */
export function spendCash(world: World, userId: number, cents: number, why: string): Part[] {
  if (cashOf(world, userId) < cents) {
    throw new Refusal('insufficient_balance', 'There is not enough money for that.');
  }
  const parts = splitAmount(POTS, cents, (pot) => potOf(world, userId, pot));
  payFromPots(world, userId, parts, 'fees usd', why);
  return parts;
}

/** Returns what each pot holds, as part of a reply. */
export function potsReply(world: World, userId: number) {
  const dollarsIn = (name: Pot) => potOf(world, userId, name) / 100;
  return {
    deposit_wallet: dollarsIn('deposit'),
    pool_wallet: dollarsIn('pool'),
    task_wallet: dollarsIn('task'),
    plendo_wallet: dollarsIn('plendo'),
    creator_wallet: dollarsIn('creator'),
  };
}

/** `FLOORS`, as part of a reply. */
export const FLOORS_REPLY = {
  task_floor: FLOORS.task / 100,
  plendo_floor: FLOORS.plendo / 100,
  creator_floor: FLOORS.creator / 100,
};

const rpcRoutes: RpcRoutes = {
  '/api/wallet/balance': member(({ world, caller }) => {
    const cents = cashOf(world, caller.id);
    return {
      success: true,
      balance: cents / 100,
      // The app shows this text as it is.
      cash_balance: isPlain() ? cents / 100 : (cents / 100).toFixed(2),
      wallets: { ...potsReply(world, caller.id), ...FLOORS_REPLY },
    };
  }),
};

export default area({
  past: [
    [25, (world) => addCash(world, 15, 'deposit', 25_000, 'M-Pesa top-up')],
    [25, (world) => addCash(world, 14, 'deposit', 12_000, 'M-Pesa top-up')],
    [14, (world) => addCash(world, 11, 'deposit', 1_500, 'M-Pesa top-up')],
    [14, (world) => addCash(world, 12, 'deposit', 800, 'M-Pesa top-up')],
    [8, (world) => addCash(world, 11, 'pool', 420, 'Prize of a free pool')],
  ],
  rpcRoutes,
});
