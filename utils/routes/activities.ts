/*
 * Types the params of the activity screens for ScreenParams. Only the detail screen requires an
 * id. A task travels as unknown, so narrow it before use.
 */
import type { Id, NoParams } from './params';

export interface ActivitiesParams {
  'under-review': NoParams;
  'my-activities': NoParams;
  'activity-detail': { activityId: Id };
  'l0-gate': NoParams;
  'submit-activity': { taskId?: Id; taskName?: string; submissionMode?: string };
  'submission-confirmed': { activityId?: Id; activityName?: string };
  'my-task-detail': { taskId?: Id; task?: unknown };
  'apply-gate': { task?: unknown };
}
