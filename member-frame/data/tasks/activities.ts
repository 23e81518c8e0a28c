import { api } from '@/api/backend';
import { flag, numberFrom, numberOr, recordOf, textFrom, timeTextFrom } from '@/api/fields';
import { isOurs, mediaUrl } from '@/api/media';
import { rowsIn } from '@/member-frame/data/unwrap';
import { DAY_MS } from '@/utils/dates';
import { Unconfirmed } from '@/utils/failure';
import { firstFilled, isRecord, number, record, text, type Wire } from '@/utils/json';
import { serverNow, serverTime } from '@/utils/time';
import { isWebAddress } from '@/utils/url';

/** The work that a member submits for a task. */
export interface Work {
  link: string;
  notes: string;
  /** The address of the attached file. */
  file?: string;
}

/**
 * Returns the notes to send. The server takes only one address. If that is the link, the address of
 * the file is added to the end of the notes.
 */
export function notesOf({ link, notes, file }: Work): string {
  const address = link && mediaUrl(file);
  return address ? `${notes}\n${address}`.trim() : notes;
}

/** Separates the notes from the address of the file that `notesOf` added. */
function splitNotes(notes: string): { notes: string; file: string } {
  const end = notes.lastIndexOf('\n');
  const last = notes.slice(end + 1);
  if (/\s/.test(last) || !isWebAddress(last) || !isOurs(last)) return { notes, file: '' };
  return { notes: notes.slice(0, Math.max(0, end)), file: last };
}

/** A piece of work that was submitted. */
export const toTaskActivity = recordOf({
  id: numberFrom('id'),
  taskId: numberOr(['task_id', 'id'], 0),
  title: textFrom(['title', 'name']),
  taskName: textFrom(['task_name', 'name']),
  /** The title in the member's own lists, which prefer the name of the work itself. */
  ownName: textFrom(['name', 'description', 'task_name'], 'Activity'),
  workerName: textFrom('worker_name'),
  state: textFrom('state'),
  shownState: textFrom(['state', 'status']),
  /** Such as "earned" or "pending", or the same as `state`. */
  status: textFrom(['status', 'state'], 'pending'),
  isPaid: ({ state, status }) => state === 'paid' || status === 'paid',
  isMicrotask: flag('is_microtask'),
  platform: textFrom('platform'),
  category: textFrom('category'),
  domain: textFrom(['domain', 'category']),
  client: textFrom('client'),
  proofUrl: textFrom('proof_url'),
  /** The attached file, unless it is the proof itself. */
  fileUrl: ({ proof_text, posted_caption }) =>
    splitNotes(text(firstFilled(proof_text, posted_caption))).file,
  proofText: ({ proof_text }) => splitNotes(text(proof_text)).notes,
  amount: numberOr(['credits_earned', 'payout', 'amount', 'reward'], 0),
  ownAmount: numberOr(['credits_earned', 'amount', 'reward', 'payout'], 0),
  amountPaid: numberFrom('amount_paid'),
  revisionCount: numberFrom('revision_count'),
  reviewNote: textFrom('review_note'),
  caption: ({ posted_caption }) => splitNotes(text(posted_caption)).notes,
  /** What the employer pays when they approve the work. */
  payout: numberFrom('payout'),
  /** The task's budget can pay it now. */
  canFund: ({ can_fund }) => can_fund === true,
  blockedReason: textFrom('blocked_reason'),
  rating: numberFrom('employer_rating'),
  feedback: textFrom('employer_feedback'),
  isAutoApproved: flag('is_auto_approved'),
  sentOn: timeTextFrom(['submitted_at', 'date', 'created_at']),
  submittedAt: textFrom(['submitted_at', 'date', 'submitted_date', 'created_at']),
  submittedOn: timeTextFrom(['submitted_at', 'date', 'submitted_date'], 'Today'),
  time: textFrom('time'),
  reviewedAt: textFrom('reviewed_at'),
  approvedAt: textFrom('approved_at'),
  paidAt: textFrom('paid_at'),
  /**
   * False if the member isn't the task's employer. True if the server doesn't say, as it checks
   * this itself.
   */
  canReview: ({ can_review }) => can_review !== false,
});

/** Returns whether the work is waiting for a review. */
export const isReviewable = (state: string): boolean =>
  ['submitted', 'in_review', 'pending_review'].includes(state);

export type TaskActivity = ReturnType<typeof toTaskActivity>;

const toTaskActivityStats = recordOf({
  completed: numberFrom('completed'),
  /** Dollars. */
  earned: numberFrom('earned'),
  pending: numberFrom('pending'),
});

interface TaskActivities {
  rows: TaskActivity[];
  stats: ReturnType<typeof toTaskActivityStats>;
}

export async function readActivities(state?: string): Promise<TaskActivities> {
  const reply = await api.getMyActivities(state);
  const { stats, total_paid, total_pending } = record(reply);
  return {
    rows: rowsIn(reply, 'activities').map(toTaskActivity),
    stats: isRecord(stats)
      ? toTaskActivityStats(stats)
      : { completed: number(total_paid), earned: 0, pending: number(total_pending) },
  };
}

/** Returns the work that the member has submitted for a task. */
export const readWorkHistory = async (taskId: number): Promise<TaskActivity[]> =>
  rowsIn(await api.getMyActivities('', taskId), 'activities').map(toTaskActivity);

export function newestOf(work: readonly TaskActivity[]): TaskActivity | undefined {
  const times = work.map(({ submittedAt }) => serverTime(submittedAt) || 0);
  return work[times.indexOf(Math.max(...times))];
}

/**
 * One submission of a piece of work. If work is submitted again after changes, the server keeps its
 * id, so this id also contains the time.
 */
export interface Arrival {
  id: string;
  activity: TaskActivity;
}

export async function readArrivals(taskId: number): Promise<Arrival[]> {
  const history = await readWorkHistory(taskId);
  return history.map((activity) => ({ id: `${activity.id} ${activity.submittedAt}`, activity }));
}

/** Finds the submitted work among the new arrivals. */
export const findArrival = (newEntries: readonly Arrival[], work: Work): TaskActivity | undefined =>
  newEntries.find(({ activity }) => isSameWork(activity, work))?.activity;

function isSameWork({ proofUrl, proofText }: TaskActivity, { link, notes, file }: Work): boolean {
  if (link) return proofUrl === link.trim();
  if (notes) return proofText === splitNotes(notes.trim()).notes;
  // Not every server shows where the file is.
  return proofText === '' && (proofUrl === '' || proofUrl === file);
}

/** More than a member can do in a day. */
const DAY_LIMIT = 50;

/**
 * Returns the work that counts towards today's limit. All microtasks share one limit, which starts
 * again at midnight UTC.
 */
export async function readMicrotasksToday(): Promise<TaskActivity[]> {
  const reply = await api.read('/api/tasks/activities', { state: '', limit: DAY_LIMIT });
  return rowsIn(reply, 'activities')
    .map(toTaskActivity)
    .filter(({ isMicrotask, state }) => isMicrotask && state !== 'rejected')
    .filter(({ submittedAt }) => isToday(serverTime(submittedAt)));
}

const utcDay = (ms: number): number => Math.floor(ms / DAY_MS);

/**
 * Work without a date counts as today's. The member may then have more microtasks left than the
 * page says, but never fewer.
 */
const isToday = (ms: number): boolean => Number.isNaN(ms) || utcDay(ms) === utcDay(serverNow());

/** Why the server didn't accept the work. */
interface WorkRefusal {
  /** The link was refused, and nothing was submitted. */
  isLinkRefused: boolean;
  /** The server's message, or "". */
  error: string;
}

export function workRefusalIn(reply: Wire | null): WorkRefusal | undefined {
  const { success, activity_state: state, error } = record(reply);
  const isDraft = state === 'draft';
  // If the reply says nothing, the work may have been accepted.
  if (success === undefined && !isDraft && !error) throw new Unconfirmed();
  return success && !isDraft ? undefined : { isLinkRefused: isDraft, error: text(error) };
}
