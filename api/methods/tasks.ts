/*
 * Covers two families of tasks, those under `/api/tasks` and the community ones, plus the
 * employer's routes. The first family mostly sends ids as params, the second puts them into the
 * path, where `toPathSegment` encodes them. Work is handed in against a participant or a task,
 * while approval, rejection and revision take the activity's id. Optional arguments given by plain
 * name are left out when `undefined`, so no default is filled in for them here.
 */
import { fields, type Id, orDefault, post, readRoute } from './route';

/**
 * No key is required, so the compiler accepts `{}`, and `submitActivityV2` then sends `task_id`
 * alone. The keys are spread after `task_id`; one of that name would replace the id given as the
 * first argument.
 */
interface ActivityProof {
  proof_url?: string;
  proof_text?: string;
  proof_file_url?: string;
  proof_filename?: string;
  proof_file_size?: number;
  submission_mode?: string;
}

/**
 * Becomes the whole params object of `createCommunityTask`. Types don't strip anything at run
 * time: extra keys on an object held in a variable are sent as well.
 */
export interface NewCommunityTask {
  name: string;
  description: string;
  task_type: string;
  coin_reward: number;
}

/**
 * Every key is required, because `createTaskWithBudget` passes the object on through `fields` with
 * no defaults.
 */
export interface NewTask {
  name: string;
  description: string;
  /**
   * Sent as an amount for one activity, beside `funded_count`. No total is worked out on this
   * side: 50 with a count of 10 goes out as 50 and 10, not as 500.
   */
  per_activity_amount: number;
  funded_count: number;
  gate_tier: string;
}

/** Task marketplace, proofs of work and their review, peer tasks, the employer's side. */
export const tasks = {
  getTasks: readRoute<[tier?: string, gateTier?: string, search?: string, category?: string]>(
    '/api/tasks/list',
    'tier',
    'gate_tier',
    'search',
    'category',
  ),
  getTaskDetail: readRoute<[taskId: number]>('/api/tasks/detail', 'task_id'),
  getTaskGateStatus: readRoute('/api/tasks/gate-status'),
  unlockMicrotasks: post('/api/tasks/unlock'),
  applyToTask: post<[taskId: number]>('/api/tasks/apply', 'task_id'),
  saveTask: post<[taskId: Id]>('/tasks/swipe-save/<task id>'),
  getMyTasks: readRoute<[state?: string]>('/api/tasks/my-tasks', 'state'),
  submitTaskWork: post<
    [participantId: number, proofUrl: string, notes?: string, proofScreenshotUrl?: string]
  >('/api/tasks/submit-work', 'participant_id', 'proof_url', 'notes', 'proof_screenshot_url'),
  getMyActivities: readRoute<[state?: string, taskId?: number]>(
    '/api/tasks/activities',
    'state',
    'task_id',
  ),
  submitActivity: post<
    [taskId: number, proofUrl: string, notes?: string, proofScreenshotUrl?: string]
  >('/api/tasks/submit-activity', 'task_id', 'proof_url', 'notes', 'proof_screenshot_url'),
  submitActivityV2: post<[taskId: number, proof: ActivityProof]>(
    '/api/tasks/activity/submit',
    'task_id',
    fields,
  ),
  getActivity: readRoute<[activityId: number]>('/api/tasks/activity/get', 'activity_id'),
  approveActivity: post<[activityId: number, rating?: number, feedback?: string]>(
    '/api/tasks/activity/approve',
    'activity_id',
    'rating',
    'feedback',
  ),
  rejectActivity: post<[activityId: number, reason?: string, reviewNote?: string]>(
    '/api/tasks/activity/reject',
    'activity_id',
    'reason',
    'review_note',
  ),
  requestRevision: post<[activityId: number, reviewNote?: string]>(
    '/api/tasks/activity/revision',
    'activity_id',
    'review_note',
  ),

  getCommunityTasks: readRoute<[tab?: string]>('/api/community-tasks', orDefault('tab', 'browse')),
  getCommunityTaskDetail: readRoute<[taskId: Id]>('/api/community-tasks/<task id>/detail'),
  createCommunityTask: post<[task: NewCommunityTask]>('/community-tasks/create', fields),
  applyCommunityTask: post<[taskId: Id, message?: string]>(
    '/community-tasks/<task id>/apply',
    'message',
  ),
  approveCommunityTask: post<[taskId: Id]>('/community-tasks/<task id>/approve'),
  disputeTask: post<[taskId: Id, reason: string]>('/community-tasks/<task id>/dispute', 'reason'),
  cancelCommunityTask: post<[taskId: Id]>('/community-tasks/<task id>/cancel'),
  employerRegisterSubmit: post<[company: string, contact: string, industry: string, size: string]>(
    '/employer/register/submit',
    'company',
    'contact',
    'industry',
    'size',
  ),
  createTaskWithBudget: post<[task: NewTask]>('/api/tasks/create', fields),
  cancelTaskWithRefund: post<[taskId: number]>('/api/tasks/cancel', 'task_id'),
  getReviewQueue: readRoute<[state?: string]>('/api/tasks/activity/queue', 'state'),
};
