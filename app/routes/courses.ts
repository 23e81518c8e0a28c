/*
 * Lists the course keys. Completion, the course list and the course page import real screens; the
 * joining, paying and learning steps are notBuilt rows that carry a name.
 */
import type { CourseKey, RouteParams } from '../../utils/routes';
import { notBuilt, type Routes, screen, standard, withParams } from './row';

/** The page of another course starts afresh. */
const ofOne = { identity: ({ courseId }: RouteParams) => String(courseId) };

/**
 * Of these rows community-course alone takes ofOne: courseId 3 gives the identity '3', and
 * courseId 4 gives '4'.
 */
export const coursesRoutes: Routes<CourseKey> = {
  courses: notBuilt('CoursesScreen', standard),
  'course-detail': notBuilt('CourseDetailScreen', withParams),
  'course-learn': notBuilt('StageStudyScreen', withParams),
  'community-course-complete': screen(() => import('../../screens/courses/Complete'), withParams),
  'community-courses': screen(() => import('../../screens/courses/Courses'), standard),
  'community-course': screen(() => import('../../screens/courses/Course'), withParams, ofOne),
  'community-course-join': notBuilt('V1CourseJoin', withParams),
  'community-course-checkout': notBuilt('V1CourseCheckout', withParams),
  'community-course-pay': notBuilt('V1CoursePay', withParams),
  'community-course-pay-status': notBuilt('V1CoursePayStatus', withParams),
  'community-course-enrolled': notBuilt('V1CourseEnrolled', withParams),
};
