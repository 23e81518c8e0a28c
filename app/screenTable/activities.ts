import type { ActivitiesParams } from '../../utils/routes/activities';
import {
  type Screens,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

export const activitiesScreens: Screens<ActivitiesParams> = {
  'under-review': screen(() => import('../../screens/activities/UnderReview'), standard),
  'my-activities': screen(() => import('../../screens/activities/Activities'), standard),
  'activity-detail': screen(() => import('../../screens/activities/ActivityDetail'), withParams),
  'l0-gate': screen(
    () => import('../../screens/activities/L0Gate'),
    (frame) => ({ ...withParamsAndBalance(frame), ...withForward(frame) }),
  ),
  'submit-activity': screen(() => import('../../screens/activities/SubmitActivity'), withParams),
  'submission-confirmed': screen(
    () => import('../../screens/activities/SubmissionConfirmed'),
    withParams,
    { tells: { of: 'activityId', otherwise: 'my-activities' } },
  ),
  'my-task-detail': screen(() => import('../../screens/activities/MyTaskDetail'), withParams),
  'apply-gate': screen(() => import('../../screens/activities/ApplyGate'), withParamsAndBalance),
};
