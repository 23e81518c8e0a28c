import { enrolmentOf } from '@/local-server/areas/learning/enrolments';
import { notify } from '@/local-server/areas/notifications';
import { invitesOf } from '@/local-server/areas/referrals';
import type { World } from '@/local-server/kernel/world';
import { CERTIFICATIONS } from './certifications';
import { sittingsOf } from './sittings';

/** Returns the member's progress in the courses for the exams. */
export function lessonProgressOf(world: World, userId: number) {
  const courses = world.state.learning.courses.filter(({ part }) => part !== '');
  const enrolments = courses.flatMap(({ id }) => enrolmentOf(world, userId, id) ?? []);
  return {
    done: enrolments.flatMap(({ done }) => done).length,
    total: courses.flatMap(({ lessons }) => lessons).length,
    /** When the last lesson was completed. */
    doneAt: Math.max(0, ...enrolments.map(({ doneAt = 0 }) => doneAt)),
  };
}

/** Returns when each shop was approved whose owner joined by the member's link. */
export function approvalTimes(world: World, userId: number): number[] {
  const owners = invitesOf(world, userId).map((invite) => invite.userId);
  return world.state.market.merchants.flatMap(({ ownerId, verifiedAt }) =>
    verifiedAt && owners.includes(ownerId) ? verifiedAt : [],
  );
}

/**
 * Returns since when a member is a certified agent, which takes all lessons, every exam and a shop.
 */
export function agentSince(world: World, userId: number): number | undefined {
  // A retake doesn't count: the member was an agent before.
  const passTimes = CERTIFICATIONS.map(
    ({ id }) => sittingsOf(world, userId, id).find(({ result }) => result?.passed)?.result?.at,
  );
  const { done, total, doneAt } = lessonProgressOf(world, userId);
  const since = Math.max(
    done < total ? Infinity : doneAt,
    Math.min(...approvalTimes(world, userId)),
    ...passTimes.map((at) => at ?? Infinity),
  );
  return Number.isFinite(since) ? since : undefined;
}

/** Notifies a member who has just become an agent. `why` says what was still missing. */
export function notifyNewAgent(world: World, userId: number, why: string): void {
  if (!agentSince(world, userId)) return;
  notify(world, userId, 'certification', 'You are a certified agent', why);
}

export function notifyInviterOf(world: World, ownerId: number): void {
  for (const { by, userId } of world.state.earn.invites) {
    if (userId !== ownerId || approvalTimes(world, by).length !== 1) continue;
    notifyNewAgent(world, by, 'A shop whose owner you invited is approved.');
  }
}
