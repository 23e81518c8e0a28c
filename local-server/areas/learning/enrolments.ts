import type { World } from '@/local-server/kernel/world';

export const enrolmentOf = (world: World, userId: number, courseId: number) =>
  world.state.learning.enrolments.find((one) => one.userId === userId && one.courseId === courseId);

/**
 * Returns whether a member has completed all lessons. A course without lessons can't be finished.
 */
export function hasFinished(world: World, userId: number, courseId: number): boolean {
  const course = world.state.learning.courses.find(({ id }) => id === courseId);
  const doneCount = enrolmentOf(world, userId, courseId)?.done.length ?? 0;
  return course !== undefined && doneCount > 0 && doneCount >= course.lessons.length;
}

export function enrol(world: World, userId: number, courseId: number): void {
  if (enrolmentOf(world, userId, courseId)) return;
  world.state.learning.enrolments.push({ userId, courseId, done: [] });
}

/** Remembers that a member wanted to join a course that needs a membership. */
export function rememberRefusal(world: World, userId: number, courseId: number): void {
  const { refused } = world.state.learning;
  const isRemembered = refused.some((one) => one.userId === userId && one.courseId === courseId);
  if (!isRemembered) refused.push({ userId, courseId });
}

/** Enrols a member who has bought a membership in the courses for which it was missing. */
export function enrolRefused(world: World, userId: number): void {
  const { learning } = world.state;
  for (const one of learning.refused) if (one.userId === userId) enrol(world, userId, one.courseId);
  learning.refused = learning.refused.filter((one) => one.userId !== userId);
}
