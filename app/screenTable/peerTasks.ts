import type { PeerTasksParams } from '../../utils/routes/peerTasks';
import { type Screens, screen, standard, withParams } from './row';

export const peerTasksScreens: Screens<PeerTasksParams> = {
  'community-tasks': screen(() => import('../../screens/peerTasks/CommunityTasks'), standard),
  'post-community-task': screen(
    () => import('../../screens/peerTasks/PostCommunityTask'),
    standard,
  ),
  'community-task-detail': screen(
    () => import('../../screens/peerTasks/CommunityTaskDetail'),
    withParams,
  ),
};
