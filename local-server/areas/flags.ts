/*
 * Keeps a record of why staff should look at an account. Flags are never deleted here: clearing
 * one sets its time and notes, which closes it and lets the same reason be raised again.
 */
import { area } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import type { World } from '@/local-server/kernel/world';

/** Why staff should look at an account. */
interface Flag {
  id: number;
  userId: number;
  reason: string;
  /** What staff wrote when they cleared it. */
  notes: string;
  at: number;
  clearedAt?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    flags: Flag[];
  }
}

export const flagsOf = (world: World, userId: number): Flag[] =>
  world.state.flags.filter((flag) => flag.userId === userId);

export const isOpenFlag = ({ clearedAt }: Flag): boolean => clearedAt === undefined;

/** Flags an account, unless it already has an open flag with the same reason. */
export function raiseFlag(world: World, userId: number, reason: string): void {
  if (flagsOf(world, userId).some((flag) => isOpenFlag(flag) && flag.reason === reason)) return;
  world.state.flags.push({ id: newId(world), userId, reason, notes: '', at: world.now() });
}

export function clearFlags(world: World, userId: number, notes: string): void {
  // Flags cleared earlier keep their own notes and time, because only open ones are changed.
  for (const flag of flagsOf(world, userId).filter(isOpenFlag)) {
    Object.assign(flag, { notes, clearedAt: world.now() });
  }
}

/**
 * The seeded flags give account 107 one that was raised and cleared and one, for another reason,
 * that stays open.
 */
export default area({
  seed: () => ({ flags: [] }),
  past: [
    [24, (world) => raiseFlag(world, 107, 'Many accounts from one phone')],
    [22, (world) => clearFlags(world, 107, 'A family shares the phone. Called to check.')],
    [1.4, (world) => raiseFlag(world, 107, 'Sent the same message to 40 members')],
  ],
});
