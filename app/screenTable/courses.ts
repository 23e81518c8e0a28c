import type { Forward } from '../../utils/routes';
import type { CoursesParams } from '../../utils/routes/courses';
import { type Frame, type Screens, screen, standard, withParams } from './row';

/** Who has paid is done with the steps that led there: the way back leads to the course. */
const PAYING = [
  'community-course-join',
  'community-course-checkout',
  'community-course-pay',
] as const;

const paying = (frame: Frame) => ({
  ...withParams(frame),
  onForward: ((key, params) => frame.forward(key, params, PAYING)) as Forward,
});

export const coursesScreens: Screens<CoursesParams> = {
  courses: screen(() => import('../../screens/courses/older/AppCourses'), standard),
  'course-detail': screen(() => import('../../screens/courses/older/CourseDetail'), withParams),
  'course-learn': screen(() => import('../../screens/courses/older/StageStudy'), withParams),
  'community-course-complete': screen(() => import('../../screens/courses/Complete'), withParams),
  'community-courses': screen(() => import('../../screens/courses/Courses'), standard),
  'community-course': screen(() => import('../../screens/courses/Course'), withParams),
  'community-course-join': screen(() => import('../../screens/courses/Join'), withParams),
  'community-course-checkout': screen(() => import('../../screens/courses/Checkout'), withParams),
  'community-course-pay': screen(() => import('../../screens/courses/Pay'), paying),
  'community-course-pay-status': screen(() => import('../../screens/courses/PayStatus'), paying, {
    tells: { of: 'tierCode', otherwise: 'community-courses' },
  }),
  'community-course-enrolled': screen(() => import('../../screens/courses/Enrolled'), withParams, {
    tells: { of: 'receipt', otherwise: 'community-courses' },
  }),
};
