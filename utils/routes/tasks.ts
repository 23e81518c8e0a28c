/*
 * Types the params for finding and submitting work.
 */
import type { Id, NoParams } from './params';

export interface TasksParams {
  'community-find-work': NoParams;
  'tasks-marketplace': { tier?: string };
  'task-marketplace': NoParams;
  'task-detail': {
    /**
     * Either name can carry the id, and the type also allows neither.
     */
    taskId?: Id;
    id?: Id;
    justApplied?: boolean;
  };
  'my-bids': NoParams;
  'my-tasks': NoParams;
  'submit-work': {
    /**
     * `unknown` forces the page to check the value before using it.
     */
    participantId?: unknown;
    task?: unknown;
    taskId?: Id;
    reward?: number;
    taskName?: string;
  };
  'task-room': { taskId?: Id; task?: unknown };
}
