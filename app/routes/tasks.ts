import type { TaskKey } from '../../utils/routes';
import {
  notBuilt,
  type Routes,
  screen,
  standard,
  withForward,
  withParams,
  withParamsAndBalance,
} from './row';

const myTasks = () => import('../../screens/tasks/MyTasks');

export const tasksRoutes: Routes<TaskKey> = {
  'community-find-work': notBuilt('V1FindWork', standard),
  'tier-ladder': screen(() => import('../../screens/earnings/TierLadder'), standard),
  'tasks-marketplace': notBuilt('TaskMarketplaceScreen', standard),
  'task-marketplace': notBuilt('TaskMarketplaceScreen', standard),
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
  'place-bid': notBuilt('PlaceBidScreen', standard),
  'bid-submitted': notBuilt('BidSubmittedScreen', standard),
  'my-bids': screen(myTasks, standard),
  'my-tasks': screen(myTasks, standard),
  workspace: notBuilt('WorkspaceScreen', standard),
  'time-log': notBuilt('TimeLogScreen', standard),
  'submit-work': screen(() => import('../../screens/tasks/SubmitWork'), withForward),
  'under-review': screen(() => import('../../screens/activities/UnderReview'), standard),
  'approved-paid': notBuilt('ApprovedPaidScreen', standard),
  'my-activities': screen(() => import('../../screens/activities/Activities'), standard),
  'activity-detail': screen(() => import('../../screens/activities/ActivityDetail'), withParams),
  'l0-gate': screen(() => import('../../screens/activities/L0Gate'), withForward),
  'submit-activity': notBuilt('SubmitActivityScreen', withParams),
  'submission-confirmed': notBuilt('SubmissionConfirmedScreen', withParams),
  'my-task-detail': notBuilt('MyTaskDetailScreen', withParams),
  earnings: notBuilt('EarningsScreen', standard),
  'top-taskers': screen(() => import('../../screens/earnings/TopTaskers'), standard),
  'task-room': screen(() => import('../../screens/tasks/TaskRoom'), withParams),
  'apply-gate': notBuilt('ApplyGateScreen', withParams),
  'employer-profile': screen(() => import('../../screens/earnings/EmployerProfile'), withParams),
};
