/*
 * Carries out the decisions on submitted work: approving it, paying for it unreviewed, sending it
 * back or rejecting it. An activity is one piece of work and a place is the member's seat on the
 * task, and both have to change together. Callers fetch the activity through activityToReview,
 * which checks the employer; the deciding functions don't ask who calls. Payments end in payWorker
 * and the other verdicts in decideWork, and both remove the deadline and tell the worker.
 */
import { moveMoney } from '@/local-server/areas/money';
import { notify, quoted, removeDeadline } from '@/local-server/areas/notifications';
import { usd } from '@/local-server/areas/wallet';
import { timeWithZone } from '@/local-server/kernel/days';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import {
  canPay,
  costOfNext,
  earningsOf,
  escrowOf,
  isAutomatic,
  isFinished,
  refundUnspent,
  taskById,
} from './funds';
import { BILLING, deadlineOf, startWork } from './life';
import { endTask } from './seeds';
import type { Activity, Place } from './state';

/** What happens to submitted work. */

const MAX_REVISIONS = 2;
export const NO_BUDGET = 'This task has no budget left to pay for the work.';

/** Returns submitted work for a decision. Throws for everyone but the employer of the task. */
export function activityToReview(world: World, caller: Account, id: number): Activity {
  // Two refusals are possible: a stranger reads that the activity wasn't found, while the worker,
  // who may see it, reads that the decision isn't theirs.
  const activity = activityFor(world, caller, id);
  if (!mayReview(world, caller.id, activity)) {
    throw new Refusal('Only the person who posted this task can decide on the work.');
  }
  return activity;
}

/**
 * Visible to the worker and the employer. For others the refusal is the same as for an unknown id.
 */
export function activityFor(world: World, caller: Account, id: number): Activity {
  const activity = world.state.tasks.activities.find((one) => one.id === id);
  const isVisible =
    activity && (activity.userId === caller.id || mayReview(world, caller.id, activity));
  if (!isVisible) throw new Refusal('We could not find that activity.');
  return activity;
}

export const mayReview = (world: World, userId: number, { taskId }: Activity): boolean =>
  taskById(world, taskId).employerId === userId;

/**
 * Work can be decided only while it is submitted, so a second verdict can't replace the first.
 */
function refuseDecided({ state }: Activity): void {
  if (state !== 'submitted') throw new Refusal('This work was already reviewed.');
}

/** Approves work, and pays the worker from what was held. A repeated call pays nothing more. */
export function approveWork(
  world: World,
  activity: Activity,
  rating?: number,
  feedback = '',
): void {
  // Must come before refuseDecided, which would throw for paid work. In plain mode this line is
  // skipped, and a repeated call is refused.
  if (!isPlain() && activity.paidAt !== undefined) return;
  refuseDecided(activity);
  // Checked before anything changes, so work refused for lack of budget stays submitted.
  if (!canPay(world, taskById(world, activity.taskId))) throw new Refusal(NO_BUDGET);
  payWorker(world, activity, 'paid');
  Object.assign(activity, { rating, feedback });
}

/** Pays for work that its client didn't review in time. */
export function approveUnreviewed(world: World, activity: Activity): void {
  const task = taskById(world, activity.taskId);
  // For an automatic task the payment is the normal outcome, so the employer gets no message and
  // the state is the usual paid.
  if (isAutomatic(task)) {
    payWorker(world, activity, 'paid');
    return;
  }
  payWorker(world, activity, 'auto_approved');
  const words = `The work for ${quoted(task.name)} was not reviewed within 72 hours, so the worker was paid ${usd(task.cents)}.`;
  notify(world, task.employerId, 'work_review', 'Work was paid automatically', words, BILLING);
}

function payWorker(world: World, activity: Activity, state: 'paid' | 'auto_approved') {
  const at = world.now();
  const task = taskById(world, activity.taskId);
  // The full cost of one more piece of work minus the worker's part. If costOfNext gives 550 for a
  // task of 500 cents, 500 go to the worker and 50 to the fees, both from the same escrow.
  const fee = costOfNext(world, task, 1) - task.cents;
  moveMoney(world, escrowOf(task), earningsOf(activity.userId), task.cents, `Task: ${task.name}`);
  moveMoney(world, escrowOf(task), 'fees usd', fee, `Fee: ${task.name}`);
  // approveWork reads paidAt to recognise work that has already been paid.
  Object.assign(activity, { state, reviewedAt: at, paidAt: at });
  removeDeadline(world, activity.id);
  const place = placeById(world, activity.placeId);
  // A place that has moved on to another state keeps it; the payment then changes just the
  // activity.
  if (place.state === 'submitted') Object.assign(place, { state: 'paid', paidAt: at });
  const words = `${usd(task.cents)} for ${quoted(task.name)} is in your Task Earnings.`;
  notify(world, activity.userId, 'work', 'You have been paid', words, { url: '/wallet-history' });
  // Otherwise, members would keep waiting for a place that never becomes free.
  if (!task.closed && isFinished(world, task)) endTask(world, task);
}

/**
 * The cast assumes that the place of an activity still exists. Callers read its state directly and
 * would throw without one.
 */
const placeById = (world: World, id: number): Place =>
  world.state.tasks.places.find((place) => place.id === id) as Place;

export function sendWorkBack(world: World, activity: Activity, note: string): void {
  refuseDecided(activity);
  // The counter goes from 0 to 2, so the third attempt to send the same work back is refused.
  if (activity.revisions >= MAX_REVISIONS) {
    throw new Refusal('You have already sent this work back twice. Approve or reject it.');
  }
  activity.revisions += 1;
  // Has to run before decideWork, whose message reads the state and the deadline of the place.
  reopenPlace(world, placeById(world, activity.placeId));
  decideWork(world, activity, 'revision', note);
}

/** Rejects work. After the first time, the member can try once more. */
export function rejectWork(world: World, activity: Activity, note: string): void {
  refuseDecided(activity);
  const place = placeById(world, activity.placeId);
  const { activities } = world.state.tasks;
  // Looked up before decideWork marks this activity as rejected. Afterwards, the first rejection
  // would find itself and already cost the member the place.
  const wasRejected = activities.some(
    ({ placeId, state }) => placeId === place.id && state === 'rejected',
  );
  // The second rejection at the same place ends it, and the first opens it again. Work that was
  // sent back doesn't count, because its state is revision.
  if (place.state === 'submitted' && wasRejected) place.state = 'rejected';
  else reopenPlace(world, place);
  decideWork(world, activity, 'rejected', note);
  // Runs after the verdict is stored, when this work is no longer waiting for a payment.
  refundUnspent(world, taskById(world, activity.taskId));
}

function reopenPlace(world: World, place: Place): void {
  // Leaves a place in any other state alone, so a late verdict doesn't restart it.
  if (place.state === 'submitted') startWork(world, place);
}

const VERDICTS = {
  revision: 'Your work was sent back',
  rejected: 'Your work was rejected',
} as const;

/** Returns what happened to the last work at a place, if the member has to do it again. */
export function verdictOn(world: World, place: Place): string {
  // Takes the latest entry, so activities must stay in the order they were added.
  const work = world.state.tasks.activities.findLast(({ placeId }) => placeId === place.id);
  // Nothing is reported unless the place is active again and its last work was sent back or
  // rejected.
  if (place.state !== 'active' || (work?.state !== 'revision' && work?.state !== 'rejected')) {
    return '';
  }
  // Without a note the filter leaves the verdict alone, with no colon after it.
  const verdict = [VERDICTS[work.state], work.note && quoted(work.note)].filter(Boolean).join(': ');
  return `${verdict}\n${chanceText(world, place, work.state)}`;
}

function chanceText(world: World, place: Place, state: keyof typeof VERDICTS): string {
  // Calculated from the place as it is now, so it has to be reopened before the text is made.
  const until = deadlineOf(world, taskById(world, place.taskId), place);
  const timesText = state === 'rejected' ? 'one more time' : 'again';
  return `You can submit it ${timesText} until ${timeWithZone(until)}.`;
}

function decideWork(world: World, activity: Activity, state: keyof typeof VERDICTS, note: string) {
  Object.assign(activity, { state, note, reviewedAt: world.now() });
  // Comes before notify, which for a revision sets a new due time about this same activity id.
  removeDeadline(world, activity.id);
  const task = taskById(world, activity.taskId);
  const place = placeById(world, activity.placeId);
  // A microtask accepts corrected work even later, as long as its client doesn't close it.
  const isOpen = place.state === 'active' || state === 'revision';
  const hint = isOpen
    ? chanceText(world, place, state)
    : 'Was that unfair? Contact Brivano support.';
  const words = `${[task.name, note].filter(Boolean).map(quoted).join(': ')}\n${hint}`;
  // Work that was sent back comes in again under the same id. After a rejection, new work comes in
  // at the same place.
  const subjectId = state === 'revision' ? activity.id : place.id;
  // With another chance, the message carries the new deadline and its subject. Without one, it
  // leads to the support tickets instead.
  const options = isOpen
    ? { dueAt: deadlineOf(world, task, place), about: subjectId }
    : { url: '/support-tickets' };
  notify(world, activity.userId, 'work', VERDICTS[state], words, options);
}
