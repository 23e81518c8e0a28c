import type { World } from '../../kernel/world';

export const enrolmentOf = (world: World, userId: number, courseId: number) =>
  world.state.learning.enrolments.find(
    (known) => known.userId === userId && known.courseId === courseId,
  );

/** Nobody has finished a course without lessons. */
export function hasFinished(world: World, userId: number, courseId: number): boolean {
  const course = world.state.learning.courses.find(({ id }) => id === courseId);
  const done = enrolmentOf(world, userId, courseId)?.done.length ?? 0;
  return course !== undefined && done > 0 && done >= course.lessons.length;
}

export function enrol(world: World, userId: number, courseId: number): void {
  if (enrolmentOf(world, userId, courseId)) return;
  world.state.learning.enrolments.push({ userId, courseId, done: [] });
}

/** The member wanted to join a course that comes with a membership. */
export function rememberRefusal(world: World, userId: number, courseId: number): void {
  const { refused } = world.state.learning;
  const known = refused.some((one) => one.userId === userId && one.courseId === courseId);
  if (!known) refused.push({ userId, courseId });
}

/** Buying a membership for a course is joining it. */
export function enrolRefused(world: World, userId: number): void {
  const { learning } = world.state;
  for (const one of learning.refused) if (one.userId === userId) enrol(world, userId, one.courseId);
  learning.refused = learning.refused.filter((one) => one.userId !== userId);
}
