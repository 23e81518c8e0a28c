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
  'tier-ladder': notBuilt('TierLadderScreen', standard),
  'tasks-marketplace': notBuilt('TaskMarketplaceScreen', standard),
  'task-marketplace': notBuilt('TaskMarketplaceScreen', standard),
  'community-tasks': notBuilt('CommunityTasksScreen', standard),
  'post-community-task': notBuilt('PostCommunityTaskScreen', standard),
  'community-task-detail': notBuilt('CommunityTaskDetailScreen', withParams),
  'task-detail': screen(() => import('../../screens/tasks/TaskDetail'), withParamsAndBalance),
  'place-bid': notBuilt('PlaceBidScreen', standard),
  'bid-submitted': notBuilt('BidSubmittedScreen', standard),
  'my-bids': screen(myTasks, standard),
  'my-tasks': screen(myTasks, standard),
  workspace: notBuilt('WorkspaceScreen', standard),
  'time-log': notBuilt('TimeLogScreen', standard),
  'submit-work': screen(() => import('../../screens/tasks/SubmitWork'), withForward),
  'under-review': notBuilt('UnderReviewScreen', standard),
  'approved-paid': notBuilt('ApprovedPaidScreen', standard),
  'my-activities': notBuilt('ActivitiesScreen', standard),
  'activity-detail': notBuilt('ActivityDetailScreen', withParams),
  'l0-gate': notBuilt('L0GateScreen', standard),
  'submit-activity': notBuilt('SubmitActivityScreen', withParams),
  'submission-confirmed': notBuilt('SubmissionConfirmedScreen', withParams),
  'my-task-detail': notBuilt('MyTaskDetailScreen', withParams),
  earnings: notBuilt('EarningsScreen', standard),
  'top-taskers': notBuilt('TopTaskersScreen', standard),
  'task-room': screen(() => import('../../screens/tasks/TaskRoom'), withParams),
  'apply-gate': notBuilt('ApplyGateScreen', withParams),
  'employer-profile': notBuilt('EmployerProfileScreen', withParams),
};
