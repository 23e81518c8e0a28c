/*
 * Ties the activity route keys to lazily imported screens; a module is requested when its loader
 * is called, not when the table is built. 'submission-confirmed' also names the param it needs,
 * activityId, and 'my-activities' as the key to use otherwise.
 */
import type { ActivitiesParams } from '@/utils/routes/activities';
import { type Screens, screen } from './row';

export const activitiesScreens: Screens<ActivitiesParams> = {
  'under-review': screen(() => import('@/screens/activities/UnderReview')),
  'my-activities': screen(() => import('@/screens/activities/Activities')),
  'activity-detail': screen(() => import('@/screens/activities/ActivityDetail')),
  'l0-gate': screen(() => import('@/screens/activities/L0Gate')),
  'submit-activity': screen(() => import('@/screens/activities/SubmitActivity')),
  'submission-confirmed': screen(() => import('@/screens/activities/SubmissionConfirmed'), {
    needs: { param: 'activityId', otherwise: 'my-activities' },
  }),
  'my-task-detail': screen(() => import('@/screens/activities/MyTaskDetail')),
  'apply-gate': screen(() => import('@/screens/activities/ApplyGate')),
};
