import { api } from '../../../api/backend';
import { count, countOr, flag, recordOf, toCounts, words } from '../../../api/fields';
import { isRecord, number, record } from '../../../utils/json';
import { rowsIn } from '../unwrap';
import { readActivities, sentBackIn } from './activities';
import { payOn } from './pay';

/** One member's way through one task. */
export const toTaskParticipant = recordOf({
  id: count('id'),
  taskId: countOr(['task_id', 'id'], 0),
  participantId: countOr(['participant_id', 'id'], 0),
  name: words(['task_name', 'name', 'title']),
  /** Where a tap leads; the label falls back to `status`. */
  state: words('state'),
  labelled: words(['state', 'status']),
  stage: words(['stage', 'state'], 'applied'),
  pay: payOn.myTask,
  sumPay: payOn.myTaskSum,
  pipelinePay: payOn.pipeline,
  sheetPay: payOn.sheet,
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

export type OwnTask = TaskParticipant & {
  /** Its client asked for changes. The task may stand as "submitted" all the same. */
  isBack: boolean;
};

/** What stands in place of the state of a task that is back. */
export const BACK = 'Changes asked for';

/** The same for a list, which says what the member has to mend. */
export async function readOwnTasks(state?: string): Promise<MyTasks<OwnTask>> {
  const tasks = await readMyTasks(state);
  const isOut = ({ labelled }: TaskParticipant) => OUT.includes(labelled);
  const work = tasks.rows.some(isOut) ? await readActivities().catch(() => undefined) : undefined;
  const isBack = (row: TaskParticipant) =>
    isOut(row) &&
    sentBackIn(work?.rows.filter(({ taskId }) => taskId === row.taskId)) !== undefined;
  return { ...tasks, rows: tasks.rows.map((row) => ({ ...row, isBack: isBack(row) })) };
}
