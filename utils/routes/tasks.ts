import type { Id, None } from './params';

export interface TasksParams {
  'community-find-work': None;
  'tasks-marketplace': { tier?: string };
  'task-marketplace': None;
  'task-detail': {
    taskId?: Id;
    id?: Id;
    justApplied?: boolean;
  };
  'my-bids': None;
  'my-tasks': None;
  'submit-work': {
    participantId?: unknown;
    task?: unknown;
    taskId?: Id;
    reward?: number;
    taskName?: string;
  };
  'task-room': { taskId?: Id; task?: unknown };
}
