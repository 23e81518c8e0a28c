import type { Id, None } from './params';

export interface ActivitiesParams {
  'under-review': None;
  'my-activities': None;
  'activity-detail': { activityId: Id };
  'l0-gate': None;
  'submit-activity': { taskId?: Id; taskName?: string; submissionMode?: string };
  'submission-confirmed': { activityId?: Id; activityName?: string };
  'my-task-detail': { taskId?: Id; task?: unknown };
  'apply-gate': { task?: unknown };
}
