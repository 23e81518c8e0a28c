import { Refusal } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { prizeOf } from '../battles/battle';
import { exclusionFrom } from '../exclusion';
import { move, type Purse } from '../money';
import { potOf } from '../wallet';
import type { Duel, FriendQuiz } from './quiz';

/** The money of a challenge between friends, held until both have played. */

/** Cents, as the composer names them. */
const STAKES: Readonly<Record<string, number>> = {
  '$0.50 each': 50,
  '$1.00 each': 100,
  '$2.00 each': 200,
};

export function stakeFrom(chosen: string): number {
  if (/^free\b/i.test(chosen)) return 0;
  const stake = STAKES[chosen];
  if (!stake) throw new Refusal('This stake is not on offer.');
  return stake;
}

const purseOf = ({ id }: FriendQuiz): Purse => `pot ${id}`;

/** What the round of a member still costs. */
export const dueFrom = ({ duel }: FriendQuiz, userId = 0): number =>
  duel && duel.friendId === userId && !duel.paidBy.includes(userId) ? duel.stake : 0;

const TOO_LITTLE = 'There is not enough money in My Deposits for this challenge.';

/** Why a member can't play for that much. */
export function hindrance(world: World, userId: number, cents: number): string | undefined {
  const isShort = potOf(world, userId, 'deposit') < cents;
  return exclusionFrom(world, userId, cents) || (isShort ? TOO_LITTLE : undefined);
}

export function needStake(world: World, userId: number, cents: number): void {
  const words = hindrance(world, userId, cents);
  if (words) throw new Refusal(words);
}

export function payIn(world: World, quiz: FriendQuiz, userId: number): void {
  const { duel, title } = quiz;
  if (!duel?.stake) return;
  move(world, `cash deposit ${userId}`, purseOf(quiz), duel.stake, `Challenge entry: ${title}`);
  duel.paidBy.push(userId);
}

/** Without a winner everybody has their stake back. */
export function payOut(world: World, quiz: FriendQuiz, duel: Duel, winnerId?: number): void {
  if (duel.stake === 0) return;
  const { title } = quiz;
  const purse = purseOf(quiz);
  if (winnerId === undefined) {
    const why = `Challenge entry paid back: ${title}`;
    for (const id of duel.paidBy) move(world, purse, `cash deposit ${id}`, duel.stake, why);
    return;
  }
  const prize = prizeOf(duel);
  move(world, purse, `cash pool ${winnerId}`, prize, `Challenge prize: ${title}`);
  move(world, purse, 'fees usd', 2 * duel.stake - prize, `Challenge: ${title}`);
}
