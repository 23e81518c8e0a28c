import type { CourseKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams } from './row';

export const coursesRoutes: Routes<CourseKey> = {
  courses: screen('CoursesScreen', standard),
  'course-detail': screen('CourseDetailScreen', withParams),
  'course-learn': screen('StageStudyScreen', withParams),
  'community-course-complete': screen('V1CourseComplete', withParams),
  'community-courses': screen('V1Courses', standard),
  'community-course': screen('V1Course', withParams),
  'community-course-join': screen('V1CourseJoin', withParams),
  'community-course-checkout': screen('V1CourseCheckout', withParams),
  'community-course-pay': screen('V1CoursePay', withParams),
  'community-course-pay-status': screen('V1CoursePayStatus', withParams),
  'community-course-enrolled': screen('V1CourseEnrolled', withParams),
};
