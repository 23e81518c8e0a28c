import { api } from '@/api/backend';
import { flag, numberFrom, numberOr, recordOf, textFrom, toCounts } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { isRecord, number, record } from '@/utils/json';
import { newestOf, readActivities, type TaskActivity } from './activities';
import { payOn } from './pay';

/** The member's progress on one task. */
export const toTaskParticipant = recordOf({
  id: numberFrom('id'),
  taskId: numberOr(['task_id', 'id'], 0),
  participantId: numberOr(['participant_id', 'id'], 0),
  name: textFrom(['task_name', 'name', 'title']),
  /**
   * Decides which page a tap opens. `shownState` also accepts other names, and is shown to the
   * member.
   */
  state: textFrom('state'),
  shownState: textFrom(['state', 'status', 'stage']),
  stage: textFrom(['stage', 'state', 'status'], 'applied'),
  pay: payOn.myTask,
  pipelinePay: payOn.pipeline,
  platform: textFrom('platform', 'Web'),
  domain: textFrom(['domain', 'category']),
  subtitle: textFrom(['category', 'description', 'short_description'], 'Submit your work'),
  client: textFrom(['client', 'employer']),
  stepCount: numberFrom('activity_count'),
  stepsDone: numberFrom('completed_activities'),
  dueIn: textFrom('due_in'),
  deadline: textFrom(['deadline_text', 'time_remaining']),
  isUrgent: flag('deadline_urgent'),
  paidOn: textFrom('paid_date'),
  isUnderReview: flag('review_status'),
  entryUsd: numberOr('entry_cost', 0),
  /** The row as the server sent it, for screens that take it as params. */
  wire: (wire) => wire,
});

export type TaskParticipant = ReturnType<typeof toTaskParticipant>;

const toTaskEarnings = recordOf({
  /** Dollars. */
  total: numberFrom('total'),
  /**
   * Pieces of work that are waiting for a review. After 72 hours they are approved automatically.
   */
  pending: numberFrom('pending'),
  /** Diamonds. */
  available: numberFrom('available'),
});

export type TaskEarnings = ReturnType<typeof toTaskEarnings>;

/** Returns when the work is due, or "" if the server doesn't say. */
export const dueOf = ({ dueIn, deadline }: TaskParticipant): string =>
  dueIn ? `Due in ${dueIn}` : deadline;

interface MyTasks<Row = TaskParticipant> {
  rows: Row[];
  totals: { applied: number; queued: number; active: number; completed: number };
  /** How many tasks are at each stage. Undefined if the server doesn't say. */
  counts: Readonly<Record<string, number>> | undefined;
  earnings: TaskEarnings | undefined;
}

/** Returns the member's current progress on a task, or `undefined` if they haven't applied. */
export const readParticipation = async (taskId: number): Promise<TaskParticipant | undefined> =>
  (await readMyTasks()).rows.find((row) => row.taskId === taskId);

/** Returns how many tasks are at all stages together. */
export const totalOf = (counts: Readonly<Record<string, number>>): number =>
  Object.values(counts).reduce((sum, one) => sum + one, 0);

/** Returns the member's own tasks at one stage, or all of them. */
async function readMyTasks(state?: string): Promise<MyTasks> {
  const reply = await api.getMyTasks(state);
  const { counts, earnings, ...data } = record(reply);
  const totals = {
    applied: number(data.total_applied),
    queued: number(data.total_queued),
    active: number(data.total_active),
    completed: number(data.total_completed),
  };
  const hasTotals = data.total_applied !== undefined;
  return {
    rows: rowsIn(reply, 'tasks', 'participants').map(toTaskParticipant),
    totals,
    counts: isRecord(counts) ? toCounts(counts) : hasTotals ? totals : undefined,
    earnings: isRecord(earnings) ? toTaskEarnings(earnings) : undefined,
  };
}

/** States in which the client may have the member's work, or may have sent it back. */
const WITH_CLIENT = ['active', 'in_progress', 'submitted', 'under_review'];

/** The client's decision, if the member can do the work again. Shown instead of the state. */
type Verdict = 'Changes asked for' | 'Rejected: one more try';

export function verdictOn(state: string, work: readonly TaskActivity[] = []): Verdict | undefined {
  const newest = newestOf(work);
  // The state of the task itself may still be "submitted".
  if (newest?.state === 'revision' && WITH_CLIENT.includes(state)) return 'Changes asked for';
  const rejections = work.filter((one) => one.state === 'rejected').length;
  // For microtasks, members can always submit more work. Any other task ends with the second
  // rejection.
  const isFirstRejection = newest?.state === 'rejected' && rejections === 1 && !newest.isMicrotask;
  return isFirstRejection && isTaskRunning(state) ? 'Rejected: one more try' : undefined;
}

/** Returns whether the member can submit work. */
export const isTaskRunning = (state: string): boolean =>
  state === 'active' || state === 'in_progress';

export type OwnTask = TaskParticipant & { verdict: Verdict | undefined };

/** Returns the member's own tasks for a list that also shows what they have to do again. */
export async function readOwnTasks(state?: string): Promise<MyTasks<OwnTask>> {
  const tasks = await readMyTasks(state);
  const isWithClient = ({ shownState }: TaskParticipant) => WITH_CLIENT.includes(shownState);
  const work = tasks.rows.some(isWithClient)
    ? await readActivities().catch(() => undefined)
    : undefined;
  const rows = tasks.rows.map((row) => {
    const taskWork = work?.rows.filter(({ taskId }) => taskId === row.taskId);
    return { ...row, verdict: verdictOn(row.shownState, taskWork) };
  });
  return { ...tasks, rows };
}
