/*
 * Turns the period that staff choose into a number of Kenyan days and tests whether a time falls
 * within it.
 */
import { kenyanDay } from '@/local-server/kernel/days';
import { choiceParam } from '@/local-server/kernel/params';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';

const DAYS = { today: 1, '7d': 7, '30d': 30 };

export type Scope = keyof typeof DAYS;

/** Reads the period that staff look at, which ends today. */
export const scopeParam = (params: Wire, name = 'scope'): Scope =>
  params[name] === undefined
    ? 'today'
    : choiceParam(params, name, Object.keys(DAYS) as readonly Scope[]);

export const daysIn = (scope: Scope): number => DAYS[scope];

/**
 * For '7d', today differs by 0 and six days ago by 6, so both count. Seven days ago doesn't.
 */
export const isWithin =
  (world: World, scope: Scope) =>
  (at = 0): boolean =>
    kenyanDay(world.now()) - kenyanDay(at) < DAYS[scope];
