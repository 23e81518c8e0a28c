/*
 * Ties the task route keys to lazily imported screens from several screen folders, and chooses how
 * much of the frame each one sees. Rows with standard get just onNavigate and onBack, withParams
 * adds the route's params, and withParamsAndBalance also adds onBalanceChange, which refreshes the
 * figures. A screen that starts to read params therefore needs its row changed here too.
 */
import type { TaskKey } from '../../utils/routes/tasks';
import {
  type Routes,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

/**
 * Shared by 'tasks-marketplace' and 'task-marketplace', which open the same screen with the same
 * props.
 */
const marketplace = () => import('../../screens/tasks/Marketplace');
/**
 * Shared by 'my-bids' and 'my-tasks'; their props functions are the same too, so nothing in the
 * rows tells the screen which key opened it.
 */
const myTasks = () => import('../../screens/tasks/MyTasks');

/**
 * 'l0-gate' needs two sets of props, so its row merges them. The order counts: where both sets
 * hold the same name, the value from withForward wins because it is spread last. The
 * onBalanceChange used in this table calls refreshFigures alone and leaves the diamonds as they
 * are; withDiamonds is the variant that refreshes both.
 */
export const tasksRoutes: Routes<TaskKey> = {
  'community-find-work': screen(() => import('../../screens/tasks/FindWork'), standard),
  'tier-ladder': screen(() => import('../../screens/earnings/TierLadder'), standard),
  'tasks-marketplace': screen(marketplace, standard),
  'task-marketplace': screen(marketplace, standard),
  'community-tasks': screen(() => import('../../screens/peerTasks/CommunityTasks'), standard),
  'post-community-task': screen(
    () => import('../../screens/peerTasks/PostCommunityTask'),
    standard,
  ),
  'community-task-detail': screen(
    () => import('../../screens/peerTasks/CommunityTaskDetail'),
    withParams,
  ),
  'task-detail': screen(() => import('../../screens/tasks/TaskDetail'), withParamsAndBalance),
  'place-bid': screen(() => import('../../screens/earnings/PlaceBid'), standard),
  'bid-submitted': screen(() => import('../../screens/earnings/BidSubmitted'), standard),
  'my-bids': screen(myTasks, standard),
  'my-tasks': screen(myTasks, standard),
  workspace: screen(() => import('../../screens/earnings/Workspace'), standard),
  'time-log': screen(() => import('../../screens/earnings/TimeLog'), standard),
  'submit-work': screen(() => import('../../screens/tasks/SubmitWork'), withForward),
  'under-review': screen(() => import('../../screens/activities/UnderReview'), standard),
  'approved-paid': screen(() => import('../../screens/earnings/ApprovedPaid'), standard),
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
  earnings: screen(() => import('../../screens/earnings/Earnings'), standard),
  'top-taskers': screen(() => import('../../screens/earnings/TopTaskers'), standard),
  'task-room': screen(() => import('../../screens/tasks/TaskRoom'), withParams),
  'apply-gate': screen(() => import('../../screens/activities/ApplyGate'), withParamsAndBalance),
  'employer-profile': screen(() => import('../../screens/earnings/EmployerProfile'), withParams),
};
