import type { Course, Lesson } from '@/member-frame/data/courses';

const minutesOf = (lessons: readonly Lesson[]): number =>
  lessons.reduce((total, { durationMin }) => total + durationMin, 0);

const hoursAndMinutes = (minutes: number) => ({ h: Math.floor(minutes / 60), m: minutes % 60 });

/** Returns a length such as "0h 45m": the hours are always included. */
export function courseLength({ minutes, lessons }: Course): string {
  const { h, m } = hoursAndMinutes(minutes ?? minutesOf(lessons));
  return `${h}h ${m}m`;
}

export function lessonsLength(lessons: readonly Lesson[]): string {
  return shortLength(minutesOf(lessons));
}

/** Returns `undefined` if all lessons are complete. */
export function remainingText({ lessons }: Course): string | undefined {
  const left = minutesOf(lessons.filter(({ completed }) => !completed));
  return left > 0 ? `${shortLength(left)} remaining` : undefined;
}

function shortLength(minutes: number): string {
  const { h, m } = hoursAndMinutes(minutes);
  return h > 0 ? `${h}h ${m}m` : `${m}m`;
}

export const doneCountIn = ({ lessons }: Course): number =>
  lessons.filter(({ completed }) => completed).length;

/** Returns false for a course without lessons. */
export const isFinished = ({ lessons }: Course): boolean =>
  lessons.length > 0 && lessons.every(({ completed }) => completed);

/** Returns a whole percentage, or 0 if `whole` is 0. */
export const percent = (part: number, whole: number): number =>
  whole > 0 ? Math.round((part / whole) * 100) : 0;
