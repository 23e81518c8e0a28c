import { firstFilled, number } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';

/** Returns the exam's id, by either name, or 0. */
export const examIdIn = ({ certificationId, certId }: RouteParams): number =>
  number(firstFilled(certificationId, certId));

/** Returns the id of the course that the member came from, if any. */
export const courseIdIn = ({ courseId }: RouteParams): number | undefined =>
  number(courseId) || undefined;
