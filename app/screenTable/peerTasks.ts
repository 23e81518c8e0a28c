/*
 * Ties the pages for listing, posting and viewing community tasks to lazily loaded screens with
 * the usual props.
 */
import type { PeerTasksParams } from '@/utils/routes/peerTasks';
import { type Screens, screen } from './row';

export const peerTasksScreens: Screens<PeerTasksParams> = {
  'community-tasks': screen(() => import('@/screens/peerTasks/CommunityTasks')),
  'post-community-task': screen(() => import('@/screens/peerTasks/PostCommunityTask')),
  'community-task-detail': screen(() => import('@/screens/peerTasks/CommunityTaskDetail')),
};
