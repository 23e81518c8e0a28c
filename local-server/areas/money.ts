import { area } from '../kernel/area';
import { newId } from '../kernel/ids';
import { Refusal } from '../kernel/routes';
import type { World } from '../kernel/world';

/**
 * One ledger for all money. A purse holds whole units of one currency: cents of a dollar or cents of
 * a shilling. What a purse holds is the sum of its moves and stands nowhere else.
 */
const UNIT = {
  /** A member's cash, by source ("task 11"). */
  cash: 'usd',
  /** Held for a task until the work is paid or the rest goes back. */
  escrow: 'usd',
  /** The entries of a pool until its winners are paid. */
  pot: 'usd',
  /** What a member withdraws, until M-Pesa or a person has sent it. */
  withdrawal: 'usd',
  /** What a shop has earned and can withdraw. */
  shop: 'kes',
  /** On its way to a shop's phone until M-Pesa has it or it goes back. */
  payout: 'kes',
  /** Held for a shop's order until it is handed over or paid back. */
  order: 'kes',
  /** Raised for somebody until it is paid out. */
  mission: 'kes',
} as const;

type Unit = (typeof UNIT)[keyof typeof UNIT];

export type Purse =
  | `${keyof typeof UNIT} ${string}`
  /** The service's own share. */
  | `fees ${Unit}`
  /** M-Pesa, banks and whatever else lies beyond the app: the only one that can go below 0. */
  | `outside ${Unit}`;

interface Move {
  id: number;
  from: Purse;
  to: Purse;
  amount: number;
  why: string;
  at: number;
  /** The first of those that are one payment out of several purses; none for a move by itself. */
  withId?: number;
}

declare module '../kernel/world' {
  interface State {
    money: Move[];
  }
}

export function unitOf(purse: Purse): Unit {
  const [kind = '', rest] = purse.split(' ');
  return kind === 'fees' || kind === 'outside' ? (rest as Unit) : UNIT[kind as keyof typeof UNIT];
}

/** Moves money from one purse to another; refuses when there is not enough, and then moves none. */
export function move(world: World, from: Purse, to: Purse, amount: number, why: string): Move {
  if (from === to || unitOf(from) !== unitOf(to)) {
    throw new Error(`Nothing moves from "${from}" to "${to}"`);
  }
  if (!Number.isSafeInteger(amount) || amount < 0) throw new Refusal('invalid_amount');
  if (!from.startsWith('outside') && balance(world, from) < amount) {
    throw new Refusal('insufficient_balance', 'There is not enough money for that.');
  }
  const made = { id: newId(world), from, to, amount, why, at: world.now() };
  world.state.money.push(made);
  return made;
}

interface Sums {
  read: number;
  held: Map<Purse, number>;
}

/** Moves are only ever added, so each is counted once; a state that was put back is counted anew. */
const sums = new WeakMap<Move[], Sums>();

export function balance(world: World, purse: Purse): number {
  const moves = world.state.money;
  const known = sums.get(moves) ?? { read: 0, held: new Map<Purse, number>() };
  sums.set(moves, known);
  const { held } = known;
  for (; known.read < moves.length; known.read += 1) {
    const { from, to, amount } = moves[known.read] as Move;
    held.set(from, (held.get(from) ?? 0) - amount);
    held.set(to, (held.get(to) ?? 0) + amount);
  }
  return held.get(purse) ?? 0;
}

/** What went into a purse (above 0) and out of it, the latest first. */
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

/** As members read it: "KSh 1,250". */
export const shillings = (amount: number): string => `KSh ${amount.toLocaleString('en')}`;

export default area({ seed: () => ({ money: [] }) });
