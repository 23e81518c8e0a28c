import type { Id, None } from './params';

export interface PeerTasksParams {
  'community-tasks': None;
  'post-community-task': None;
  'community-task-detail': { taskId: Id };
}
