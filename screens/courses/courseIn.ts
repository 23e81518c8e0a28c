import { number } from '../../utils/json';
import type { RouteParams } from '../../utils/routes';

/** The course that a page is about; 0 for none. */
export const courseIn = ({ courseId }: RouteParams): number => number(courseId);
