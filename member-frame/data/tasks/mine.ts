import { api } from '../../../api/backend';
import { count, countOr, flag, recordOf, toCounts, words } from '../../../api/fields';
import { isRecord, number, record } from '../../../utils/json';
import { rowsIn } from '../unwrap';
import { newestOf, readActivities, type TaskActivity } from './activities';
import { payOn } from './pay';

/** One member's way through one task. */
export const toTaskParticipant = recordOf({
  id: count('id'),
  taskId: countOr(['task_id', 'id'], 0),
  participantId: countOr(['participant_id', 'id'], 0),
  name: words(['task_name', 'name', 'title']),
  /** Where a tap leads; the label falls back to other names. */
  state: words('state'),
  labelled: words(['state', 'status', 'stage']),
  stage: words(['stage', 'state', 'status'], 'applied'),
  pay: payOn.myTask,
  pipelinePay: payOn.pipeline,
  platform: words('platform', 'Web'),
  domain: words(['domain', 'category']),
  line: words(['category', 'description', 'short_description'], 'Submit your work'),
  client: words(['client', 'employer']),
  steps: count('activity_count'),
  stepsDone: count('completed_activities'),
  dueIn: words('due_in'),
  deadline: words(['deadline_text', 'time_remaining']),
  deadlineText: words('deadline_text'),
  isUrgent: flag('deadline_urgent'),
  paidOn: words('paid_date'),
  isUnderReview: flag('review_status'),
  entryUsd: countOr('entry_cost', 0),
  /** As it came, for the screens that are opened with it. */
  sent: (wire) => wire,
});

export type TaskParticipant = ReturnType<typeof toTaskParticipant>;

const toTaskEarnings = recordOf({
  /** Dollars. */
  total: count('total'),
  /** Pieces of work on the 72-hour clock. */
  pending: count('pending'),
  /** Diamonds. */
  available: count('available'),
});

export type TaskEarnings = ReturnType<typeof toTaskEarnings>;

/** When the work has to be in; empty where the server doesn't say. */
export const dueOf = ({ dueIn, deadline }: TaskParticipant): string =>
  dueIn ? `Due in ${dueIn}` : deadline;

interface MyTasks<Row = TaskParticipant> {
  rows: Row[];
  totals: { applied: number; queued: number; active: number; completed: number };
  /** How many tasks stand at each stage; none when the server didn't say. */
  counts: Readonly<Record<string, number>> | undefined;
  earnings: TaskEarnings | undefined;
}

/** The member's way through one task as it stands now; none where they have no place on it. */
export const readPlace = async (taskId: number): Promise<TaskParticipant | undefined> =>
  (await readMyTasks()).rows.find((row) => row.taskId === taskId);

/** At all stages together. */
export const inAll = (counts: Readonly<Record<string, number>>): number =>
  Object.values(counts).reduce((sum, one) => sum + one, 0);

/** The member's own tasks at one stage, or all of them. */
async function readMyTasks(state?: string): Promise<MyTasks> {
  const reply = await api.getMyTasks(state);
  const { counts, earnings, ...sent } = record(reply);
  const totals = {
    applied: number(sent.total_applied),
    queued: number(sent.total_queued),
    active: number(sent.total_active),
    completed: number(sent.total_completed),
  };
  const isTold = sent.total_applied !== undefined;
  return {
    rows: rowsIn(reply, 'tasks', 'participants').map(toTaskParticipant),
    totals,
    counts: isRecord(counts) ? toCounts(counts) : isTold ? totals : undefined,
    earnings: isRecord(earnings) ? toTaskEarnings(earnings) : undefined,
  };
}

/** Work on these is with its client, or back from there. */
const OUT = ['active', 'in_progress', 'submitted', 'under_review'];

/** What a client decided on work that its member can do again. It takes the place of the state. */
type Verdict = 'Changes asked for' | 'Rejected: one more try';

export function verdictOn(state: string, work: readonly TaskActivity[] = []): Verdict | undefined {
  const newest = newestOf(work);
  // The task may still be "submitted" then.
  if (newest?.state === 'revision' && OUT.includes(state)) return 'Changes asked for';
  const rejections = work.filter((one) => one.state === 'rejected').length;
  // Microtasks take other work at any time, and a second rejection ends any other task.
  const isFirst = newest?.state === 'rejected' && rejections === 1 && !newest.isMicrotask;
  return isFirst && isRunning(state) ? 'Rejected: one more try' : undefined;
}

/** The member can submit work. */
export const isRunning = (state: string): boolean => state === 'active' || state === 'in_progress';

export type OwnTask = TaskParticipant & { verdict: Verdict | undefined };

/** The same for a list, which says what the member has to do again. */
export async function readOwnTasks(state?: string): Promise<MyTasks<OwnTask>> {
  const tasks = await readMyTasks(state);
  const isOut = ({ labelled }: TaskParticipant) => OUT.includes(labelled);
  const work = tasks.rows.some(isOut) ? await readActivities().catch(() => undefined) : undefined;
  const rows = tasks.rows.map((row) => {
    const onTask = work?.rows.filter(({ taskId }) => taskId === row.taskId);
    return { ...row, verdict: verdictOn(row.labelled, onTask) };
  });
  return { ...tasks, rows };
}
