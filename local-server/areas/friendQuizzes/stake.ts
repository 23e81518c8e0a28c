import { payEntry } from '@/local-server/areas/pools/pot';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { FriendQuiz } from './quiz';

/** The money of a challenge between friends, held until both have played. */

/** In cents, by the text that the app sends. */
const STAKES: Readonly<Record<string, number>> = {
  '$0.50 each': 50,
  '$1.00 each': 100,
  '$2.00 each': 200,
};

export function stakeFrom(label: string): number {
  if (/^free\b/i.test(label)) return 0;
  const stake = STAKES[label];
  if (!stake) throw new Refusal('This stake is not available.');
  return stake;
}

/** Returns what a member still has to pay to play, in cents. */
export const amountDueFrom = ({ duel }: FriendQuiz, userId = 0): number =>
  duel && duel.friendId === userId && !duel.paidBy.includes(userId) ? duel.stake : 0;

export function payStake(world: World, { id, title, duel }: FriendQuiz, userId: number): void {
  if (!duel?.stake) return;
  payEntry(world, 'Challenge', { id, name: title }, userId, duel.stake);
  duel.paidBy.push(userId);
}
