import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { numberParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';

const PERIODS = [7, 14, 30, 90, 180];

declare module '@/local-server/kernel/world' {
  interface State {
    /** Until when members have excluded themselves from paid games. */
    exclusions: Record<number, number>;
  }
}

const excludedUntil = (world: World, userId: number): number => world.state.exclusions[userId] ?? 0;

export const isExcluded = (world: World, userId: number): boolean =>
  excludedUntil(world, userId) > world.now();

const dateText = (ms: number): string =>
  new Date(ms).toLocaleString('en-GB', {
    timeZone: 'Africa/Nairobi',
    day: 'numeric',
    month: 'long',
    year: 'numeric',
  });

/** Returns why a member can't play for this amount, or an empty text if they can. */
export function exclusionReason(world: World, userId: number, cents: number): string {
  if (cents <= 0 || !isExcluded(world, userId)) return '';
  const date = dateText(excludedUntil(world, userId));
  return `You chose not to play for money until ${date}. Free games stay open.`;
}

/** Every paid game calls this first. */
export function refuseExcluded(world: World, userId: number, cents: number): void {
  const reason = exclusionReason(world, userId, cents);
  if (reason) throw new Refusal(reason, '', extraFields({ code: 'excluded' }));
}

const rpcRoutes: RpcRoutes = {
  '/settings/self-exclude': member(({ world, caller }, params) => {
    const days = numberParam(params, 'days') ?? 0;
    if (!PERIODS.includes(days)) throw new Refusal('This period is not available.');
    // Choosing a shorter period later never ends the exclusion sooner.
    const until = Math.max(excludedUntil(world, caller.id), world.now() + days * DAY);
    world.state.exclusions[caller.id] = until;
    return { success: true, message: `You are excluded from paid play until ${dateText(until)}.` };
  }),
};

export default area({ seed: () => ({ exclusions: {} }), rpcRoutes });
