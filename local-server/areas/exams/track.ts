/*
 * Measures a member's course progress by counting the finished lessons in their enrolments;
 * someone who never enrolled counts as having done 0.
 */
import type { World } from '../../kernel/world';

/** How far a member is with the courses that lead to the exams. */

const agentCourses = (world: World) =>
  world.state.learning.courses.filter((course) => course.part !== '');

const doneIn = (world: World, userId: number, courseId: number): number =>
  world.state.learning.enrolments.find(
    (known) => known.userId === userId && known.courseId === courseId,
  )?.done.length ?? 0;

export function hasFinished(world: World, userId: number, courseId: number): boolean {
  const course = world.state.learning.courses.find(({ id }) => id === courseId);
  // An unknown course is never finished. A course without lessons is finished for everyone,
  // enrolled or not, because 0 >= 0 holds.
  return course !== undefined && doneIn(world, userId, courseId) >= course.lessons.length;
}

export function lessonsOf(world: World, userId: number): { done: number; total: number } {
  const courses = agentCourses(world);
  return {
    done: courses.reduce((all, { id }) => all + doneIn(world, userId, id), 0),
    total: courses.reduce((all, { lessons }) => all + lessons.length, 0),
  };
}
