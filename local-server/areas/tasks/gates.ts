import { earnedBadgesOf } from '@/local-server/areas/badges';
import { takeDiamonds } from '@/local-server/areas/diamonds';
import { utcDay } from '@/local-server/kernel/days';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { type Task, TIERS, type Tier } from './state';

const UNLOCK_FEE = 20;

/** Returns the categories of the tests that the member has passed, one for each badge. */
export const badgesOf = (world: World, userId: number): string[] =>
  earnedBadgesOf(world, userId).map(({ category }) => category);

const unlockOf = (world: World, userId: number) =>
  world.state.tasks.unlocked.find((one) => one.userId === userId);

export const hasMicrotasks = (world: World, userId: number): boolean =>
  unlockOf(world, userId) !== undefined;

/** Unlocks microtasks for good, which includes today's fee. A repeated call costs nothing. */
export function unlockMicrotasks(world: World, userId: number): void {
  if (hasMicrotasks(world, userId)) {
    if (isPlain()) throw new Refusal('Microtasks are already open.');
    return;
  }
  payDiamondFee(world, userId, UNLOCK_FEE, 'Microtasks opened');
  world.state.tasks.unlocked.push({ userId, day: utcDay(world.now()) });
}

/** Returns how many diamonds an application costs the member now. */
export function feeFor(world: World, userId: number, { tier }: Task): number {
  const isPaid = tier === 'L0' && unlockOf(world, userId)?.day === utcDay(world.now());
  return isPaid ? 0 : TIERS[tier].fee;
}

export function payFee(world: World, userId: number, task: Task): void {
  const fee = feeFor(world, userId, task);
  if (fee > 0) payDiamondFee(world, userId, fee, `Applied: ${task.name}`);
  const unlock = task.tier === 'L0' && unlockOf(world, userId);
  if (unlock) unlock.day = utcDay(world.now());
}

/** Takes diamonds. If there are too few, throws a text that says how many are needed. */
function payDiamondFee(world: World, userId: number, diamonds: number, why: string) {
  try {
    return takeDiamonds(world, userId, diamonds, why, 'earned', 'spend_application');
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    throw new Refusal(`You need ${diamonds} earned diamonds for this. Play a quiz to earn more.`);
  }
}

/** Returns the highest tier that is open to the member, or "none" before microtasks are. */
export function tierOfMember(world: World, userId: number): Tier | 'none' {
  if (!hasMicrotasks(world, userId)) return 'none';
  return (['L1', 'L2'] as const)[badgesOf(world, userId).length] ?? 'L3';
}

/** Returns what the member still needs for a task, as texts. */
export function missingFor(world: World, userId: number, task: Task): string[] {
  const badges = badgesOf(world, userId);
  const missing: string[] = [];
  if (task.tier === 'L0' && !hasMicrotasks(world, userId)) missing.push('Open microtasks first');
  if (task.badge && !badges.includes(task.badge)) missing.push(`${task.badge} badge`);
  if (task.tier === 'L3' && badges.length < 2) missing.push('Two skill badges');
  return missing;
}
