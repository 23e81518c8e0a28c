/*
 * Ties the course route keys to lazily imported screens, and marks which steps of a purchase are
 * over once the member has reached the payment.
 */
import type { CoursesParams } from '@/utils/routes/courses';
import { type Screens, screen } from './row';

/** After a payment, going back skips these steps and returns to the course. */
const PAYING = [
  'community-course-join',
  'community-course-checkout',
  'community-course-pay',
] as const;

/**
 * PayStatus is a named export of the module whose default serves 'community-course-pay'. Wrapping
 * it as default gives the loader the same shape as the others.
 */
const payStatus = async () => ({
  default: (await import('@/screens/courses/Pay')).PayStatus,
});

/**
 * The pay and status rows share PAYING, so a new step before the payment has to be added there
 * once. The status row needs tierCode and the enrolled row needs receipt; both name
 * 'community-courses' for when it is absent.
 */
export const coursesScreens: Screens<CoursesParams> = {
  courses: screen(() => import('@/screens/courses/older/AppCourses'), { isWide: true }),
  'course-detail': screen(() => import('@/screens/courses/older/CourseDetail'), {
    isWide: true,
  }),
  'course-learn': screen(() => import('@/screens/courses/older/StageStudy')),
  'community-course-complete': screen(() => import('@/screens/courses/Complete')),
  'community-courses': screen(() => import('@/screens/courses/Courses')),
  'community-course': screen(() => import('@/screens/courses/Course')),
  'community-course-join': screen(() => import('@/screens/courses/Join')),
  'community-course-checkout': screen(() => import('@/screens/courses/Checkout')),
  'community-course-pay': screen(() => import('@/screens/courses/Pay'), {
    finishedKeys: PAYING,
  }),
  'community-course-pay-status': screen(payStatus, {
    finishedKeys: PAYING,
    needs: { param: 'tierCode', otherwise: 'community-courses' },
  }),
  'community-course-enrolled': screen(() => import('@/screens/courses/Enrolled'), {
    needs: { param: 'receipt', otherwise: 'community-courses' },
  }),
};
