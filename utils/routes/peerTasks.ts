/*
 * Types three task screens, of which only the detail requires a `taskId`.
 */
import type { Id, NoParams } from './params';

export interface PeerTasksParams {
  'community-tasks': NoParams;
  'post-community-task': NoParams;
  'community-task-detail': { taskId: Id };
}
