import { number } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';

/** Returns the id of the course from a page's params, or 0. */
export const courseIdIn = ({ courseId }: RouteParams): number => number(courseId);
