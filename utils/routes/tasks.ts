import type { Id, None } from './params';

export interface TaskParams {
  'community-find-work': None;
  'tier-ladder': None;
  'tasks-marketplace': None;
  'task-marketplace': None;
  'community-tasks': None;
  'post-community-task': None;
  'community-task-detail': { taskId: Id };
  'task-detail': { taskId?: Id; id?: Id; justApplied?: boolean };
  'place-bid': None;
  'bid-submitted': None;
  'my-bids': None;
  'my-tasks': None;
  workspace: None;
  'time-log': None;
  'submit-work': {
    participantId?: unknown;
    task?: unknown;
    taskId?: Id;
    reward?: number;
    taskName?: string;
  };
  'under-review': None;
  'approved-paid': None;
  'my-activities': None;
  'activity-detail': { activityId: Id };
  'l0-gate': None;
  'submit-activity': { taskId?: Id; taskName?: string; submissionMode?: string };
  'submission-confirmed': { activityId?: Id; activityName?: string };
  'my-task-detail': { taskId?: Id; task?: unknown };
  earnings: None;
  'top-taskers': None;
  'task-room': { taskId?: Id; task?: unknown };
  'apply-gate': { task?: unknown };
  'employer-profile': { employerId: Id };
}

export type TaskKey = keyof TaskParams;
