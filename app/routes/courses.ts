import type { CourseKey } from '../../utils/routes';
import { notBuilt, type Routes, standard, withParams } from './row';

export const coursesRoutes: Routes<CourseKey> = {
  courses: notBuilt('CoursesScreen', standard),
  'course-detail': notBuilt('CourseDetailScreen', withParams),
  'course-learn': notBuilt('StageStudyScreen', withParams),
  'community-course-complete': notBuilt('V1CourseComplete', withParams),
  'community-courses': notBuilt('V1Courses', standard),
  'community-course': notBuilt('V1Course', withParams),
  'community-course-join': notBuilt('V1CourseJoin', withParams),
  'community-course-checkout': notBuilt('V1CourseCheckout', withParams),
  'community-course-pay': notBuilt('V1CoursePay', withParams),
  'community-course-pay-status': notBuilt('V1CoursePayStatus', withParams),
  'community-course-enrolled': notBuilt('V1CourseEnrolled', withParams),
};
