import { Refusal } from '../../kernel/routes';
import type { World } from '../../kernel/world';
import { takeDiamonds } from '../diamonds';
import type { Task, Tier } from './state';

const UNLOCK_FEE = 20;

export const badgesOf = (world: World, userId: number): string[] =>
  world.state.tasks.badges.filter((held) => held.userId === userId).map(({ skill }) => skill);

export const hasMicrotasks = (world: World, userId: number): boolean =>
  world.state.tasks.unlocked.includes(userId);

/** Opens the microtasks for good. Asked again, it costs nothing. */
export function unlockMicrotasks(world: World, userId: number): void {
  if (hasMicrotasks(world, userId)) return;
  pay(world, userId, UNLOCK_FEE, 'Microtasks opened');
  world.state.tasks.unlocked.push(userId);
}

/** Takes diamonds, or says in words how many are needed. */
export function pay(world: World, userId: number, diamonds: number, why: string) {
  try {
    return takeDiamonds(world, userId, diamonds, why, 'earned', 'spend_application');
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    throw new Refusal(`You need ${diamonds} earned diamonds for this. Play a quiz to earn more.`);
  }
}

/** The highest tier that is open to the member; none before the microtasks are. */
export function tierOfMember(world: World, userId: number): Tier | 'none' {
  if (!hasMicrotasks(world, userId)) return 'none';
  return (['L0', 'L2'] as const)[badgesOf(world, userId).length] ?? 'L3';
}

/** What the member still lacks for a task, in words. */
export function missingFor(world: World, userId: number, task: Task): string[] {
  const badges = badgesOf(world, userId);
  const missing: string[] = [];
  if (task.tier === 'L0' && !hasMicrotasks(world, userId)) missing.push('Open microtasks first');
  if (task.badge && !badges.includes(task.badge)) missing.push(`${task.badge} badge`);
  if (task.tier === 'L3' && badges.length < 2) missing.push('Two skill badges');
  return missing;
}
