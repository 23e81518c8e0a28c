import { filled, number } from '../../utils/json';
import type { RouteParams } from '../../utils/routes';

/** Older links name the exam differently; 0 when none is named. */
export const examIn = ({ certificationId, certId }: RouteParams): number =>
  number(filled(certificationId, certId));

/** The course from which the member came, if any. */
export const courseIn = ({ courseId }: RouteParams): number | undefined =>
  number(courseId) || undefined;
