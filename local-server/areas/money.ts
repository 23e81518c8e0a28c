import { area } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';

/**
 * One ledger for all money. A purse holds whole units of one currency: cents of a dollar or cents
 * of a shilling. Its balance is the sum of its moves, and isn't stored anywhere else.
 */
const UNIT = {
  /** A member's cash, by source ("task 11"). */
  cash: 'usd',
  /** Held for a task until workers are paid. The rest goes back to the employer. */
  escrow: 'usd',
  /** Entry fees, until the winners are paid. */
  pot: 'usd',
  /** Money that a member has withdrawn, until it is sent. */
  withdrawal: 'usd',
  /** What a shop has earned and can withdraw. */
  shop: 'kes',
  /** A shop's payout, until M-Pesa has sent it or given it back. */
  payout: 'kes',
  /** Held for an order until it is delivered or refunded. */
  order: 'kes',
  /** Raised for a mission, until it is paid out. */
  mission: 'kes',
} as const;

type Unit = (typeof UNIT)[keyof typeof UNIT];

export type Purse =
  | `${keyof typeof UNIT} ${string}`
  /** What Brivano keeps. */
  | `fees ${Unit}`
  /** M-Pesa, banks and everything else outside the app. Only these purses can go below 0. */
  | `outside ${Unit}`;

interface Move {
  id: number;
  from: Purse;
  to: Purse;
  amount: number;
  why: string;
  at: number;
  /**
   * The ID of the first move of the same payment. Only set for payments that can come from several
   * purses.
   */
  withId?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    money: Move[];
  }
}

export function unitOf(purse: Purse): Unit {
  const [kind = '', unit] = purse.split(' ');
  return kind === 'fees' || kind === 'outside' ? (unit as Unit) : UNIT[kind as keyof typeof UNIT];
}

/** Moves money from one purse to another. Throws if there is not enough. */
export function moveMoney(world: World, from: Purse, to: Purse, amount: number, why: string): Move {
  if (from === to || unitOf(from) !== unitOf(to)) {
    throw new Error(`Can't move money from "${from}" to "${to}"`);
  }
  if (!Number.isSafeInteger(amount) || amount < 0) throw new Refusal('invalid_amount');
  if (!from.startsWith('outside') && balance(world, from) < amount) {
    throw new Refusal('insufficient_balance', 'There is not enough money for that.');
  }
  const newMove = { id: newId(world), from, to, amount, why, at: world.now() };
  world.state.money.push(newMove);
  return newMove;
}

interface CachedBalances {
  moveCount: number;
  balances: Map<Purse, number>;
}

/**
 * Balances, cached by list of moves. Moves are only ever added, so each is counted once. A restored
 * state has a new list, which is counted from the start.
 */
const balanceCache = new WeakMap<Move[], CachedBalances>();

export function balance(world: World, purse: Purse): number {
  const moves = world.state.money;
  const cached = balanceCache.get(moves) ?? { moveCount: 0, balances: new Map<Purse, number>() };
  balanceCache.set(moves, cached);
  const { balances } = cached;
  for (; cached.moveCount < moves.length; cached.moveCount += 1) {
    const { from, to, amount } = moves[cached.moveCount] as Move;
    balances.set(from, (balances.get(from) ?? 0) - amount);
    balances.set(to, (balances.get(to) ?? 0) + amount);
  }
  return balances.get(purse) ?? 0;
}

/** Returns the moves of a purse, latest first. The amount is below 0 if money went out. */
export function movesOf(world: World, purse: Purse) {
  return world.state.money
    .filter(({ from, to }) => from === purse || to === purse)
    .map(({ id, from, to, amount, why, at, withId = id }) =>
      from === purse
        ? { id, amount: -amount, other: to, why, at, withId }
        : { id, amount, other: from, why, at, withId },
    )
    .reverse();
}

/** Formats shillings as members see them: "KSh 1,250". */
export const shillings = (amount: number): string => `KSh ${amount.toLocaleString('en')}`;

export default area({ seed: () => ({ money: [] }) });
