import { hasLeft } from '@/local-server/areas/accounts';
import { raiseFlag } from '@/local-server/areas/flags';
import { addCash, inCents, potOf } from '@/local-server/areas/wallet';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';

type Pot = 'deposit' | 'creator';

export function payShillings(
  world: World,
  userId: number,
  pot: Pot,
  shillings: number,
  why: string,
): void {
  if (hasLeft(world, userId)) {
    throw new Refusal('account_deleted', 'This account was deleted, so nobody can be paid.');
  }
  addCash(world, userId, pot, inCents(shillings), why);
}

/** Takes back money that was paid by mistake, if the member still has it, and flags the member. */
export function reclaimPay(
  world: World,
  userId: number,
  pot: Pot,
  payments: number[],
  why: string,
): void {
  const cents = payments.reduce((sum, shillings) => sum + inCents(shillings), 0);
  if (potOf(world, userId, pot) < cents) {
    throw new Refusal('already_spent', 'The member has already spent this money.');
  }
  addCash(world, userId, pot, -cents, why);
  raiseFlag(world, userId, why);
}

/** For decisions that somebody else has already made. */
export const tooLate = () =>
  new Refusal('wrong_state', 'This claim has changed since you opened it. Open it again.');
