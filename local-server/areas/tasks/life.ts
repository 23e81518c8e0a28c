import { isBlocked } from '@/local-server/areas/chat/blocks';
import { tierOf } from '@/local-server/areas/membershipTiers';
import { balance, moveMoney } from '@/local-server/areas/money';
import { notify, quoted, removeDeadline } from '@/local-server/areas/notifications';
import { countRightAnswers, paperOf } from '@/local-server/areas/quizzes/paper';
import { usd } from '@/local-server/areas/wallet';
import { HOUR, timeWithZone, utcDay } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { isPlain } from '@/local-server/kernel/plain';
import { type MemberCall, Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { isWebAddress, originOf } from '@/utils/url';
import {
  approvedAt,
  costOf,
  depositsOf,
  escrowOf,
  isOffered,
  isTimeUp,
  refundUnspent,
  spotsLeft,
  taskById,
} from './funds';
import { missingFor, payFee } from './gates';
import { questionsFor } from './questions';
import type { Activity, Attempt, Place, Proof, Task } from './state';

const PASS_MARK = 0.6;

/** The page on which employers see what happened to their money. */
export const BILLING = { url: '/employer-billing' };
const POSTINGS = { url: '/my-postings' };

/** The limits for microtasks per day (UTC). */
const LIMITS = { activities: 10, cents: 100 };

export const placeOf = (world: World, userId: number, taskId: number): Place | undefined =>
  world.state.tasks.places.find((place) => place.userId === userId && place.taskId === taskId);

/**
 * Returns whether a member can see a task. A block hides it, unless the member already has a place
 * on it.
 */
export const isShown = (world: World, userId: number, { id, employerId }: Task): boolean =>
  !isBlocked(world, userId, employerId) || placeOf(world, userId, id) !== undefined;

export function shownTask({ world, caller }: MemberCall, id: number): Task {
  const task = taskById(world, id);
  return isShown(world, caller.id, task) ? task : taskById(world, 0);
}

/** Posts a task. From then on, all that it can cost is held. */
export function postTask(world: World, task: Task): Task {
  const hold = costOf(task, task.spots);
  const deposits = depositsOf(task.employerId);
  if (balance(world, deposits) < hold) {
    const [needed, available] = [hold, balance(world, deposits)].map(usd);
    const words = `This task needs ${needed}, and My Deposits has ${available}. Add money to your wallet first.`;
    throw new Refusal(words);
  }
  moveMoney(world, deposits, escrowOf(task), hold, `Task: ${task.name}`);
  world.state.tasks.list.push(task);
  return task;
}

/**
 * Closes a task. Workers can still use the rest of their time. The money that nobody can earn any
 * more goes back.
 */
export function closeTask(world: World, task: Task): void {
  task.closed = true;
  const openPlaces = world.state.tasks.places.filter(
    ({ taskId, state }) => taskId === task.id && !isAtEnd(state),
  );
  clearPlaces(world);
  for (const place of openPlaces) {
    // Workers who were paid for a microtask lose nothing.
    if (place.state === 'paid') continue;
    const until = deadlineOf(world, task, place);
    const words =
      until > world.now()
        ? `${quoted(task.name)} was closed. You can still submit your work until ${timeWithZone(until)}. After that, you won’t be paid for it.`
        : fullMessage(task);
    notify(world, place.userId, 'work', CLOSED, words);
  }
  refundUnspent(world, task);
}

const CLOSED = 'A task was closed';
const fullMessage = ({ name }: Task): string =>
  `${quoted(name)} is closed. You can no longer work on it.`;

/**
 * Closes a task automatically, and tells its employer, who may have forgotten it, what money came
 * back.
 */
export function expireTask(world: World, task: Task): void {
  const deposits = depositsOf(task.employerId);
  const balanceBefore = balance(world, deposits);
  closeTask(world, task);
  const refund = balance(world, deposits) - balanceBefore;
  if (refund === 0) return;
  const words = `${quoted(task.name)} has ended. ${usd(refund)} that was held for it is back in My Deposits.`;
  notify(world, task.employerId, 'work_review', 'Your task has ended', words, BILLING);
}

/**
 * Returns until when work can still be submitted at this place of a closed task, or 0 if it can't.
 */
export function deadlineOf(world: World, task: Task, place: Place): number {
  if (place.state === 'active') return (place.activeAt ?? 0) + task.hours * HOUR;
  // For a microtask, only work that was sent back can still be submitted: there is no budget for
  // new proofs.
  const openRevisions = world.state.tasks.activities.filter(
    ({ placeId, state }) => placeId === place.id && state === 'revision',
  );
  return Math.max(0, ...openRevisions.map(({ reviewedAt = 0 }) => reviewedAt + task.hours * HOUR));
}

/** Removes places at which no work can be submitted any more. */
export function clearPlaces(world: World): void {
  const { tasks } = world.state;
  const endedPlaces = new Set(tasks.places.filter((place) => isOver(world, place)));
  if (endedPlaces.size === 0) return;
  for (const place of endedPlaces) {
    const work = tasks.activities.filter(({ placeId }) => placeId === place.id);
    const lapsedWork = work.filter(({ state }) => state === 'revision');
    if (place.state === 'active' || lapsedWork.length > 0) notifyOfLateWork(world, place);
    const task = taskById(world, place.taskId);
    // The task is still open, so the reason is a block. Nobody is told about a block, so the member
    // reads that the task has closed.
    if (place.activeAt === undefined && !task.closed) {
      notify(world, place.userId, 'work', CLOSED, fullMessage(task));
    }
    for (const activity of lapsedWork) activity.state = 'voided';
    const paidAt = Math.max(0, ...work.map((activity) => activity.paidAt ?? 0));
    if (paidAt === 0) continue;
    Object.assign(place, { state: 'paid', paidAt });
    endedPlaces.delete(place);
  }
  tasks.places = tasks.places.filter((place) => !endedPlaces.has(place));
}

function notifyOfLateWork(world: World, { taskId, userId }: Place): void {
  const { name, employerId, closed } = taskById(world, taskId);
  const problem = `No work was submitted in time for ${quoted(name)}`;
  const words = closed ? `${problem}.` : `${problem}, so the place is free for somebody else.`;
  notify(world, userId, 'work', 'You ran out of time for a task', words);
  const body = `${problem}. What was held for it is back in My Deposits.`;
  if (closed) notify(world, employerId, 'work_review', 'A worker ran out of time', body, BILLING);
  else notify(world, employerId, 'work_review', 'A place is free again', words, POSTINGS);
}

/** Returns whether the worker has nothing more to submit at the moment. */
const isAtEnd = (state: Place['state']): boolean =>
  ['paid', 'rejected', 'submitted'].includes(state);

function isOver(world: World, place: Place): boolean {
  if (isAtEnd(place.state)) return false;
  const task = taskById(world, place.taskId);
  // A block ends the wait for a task, but not work that has begun.
  if (place.activeAt === undefined && isBlocked(world, place.userId, task.employerId)) return true;
  if (!task.closed && place.state !== 'active') return false;
  if (deadlineOf(world, task, place) > world.now()) return false;
  return !world.state.tasks.activities.some(
    ({ placeId, state }) => placeId === place.id && state === 'submitted',
  );
}

export const REJECTED = 'Your work on this task was rejected.';

/** Returns why a member may not apply, as a text. Returns undefined if they may. */
export function refusalFor(world: World, userId: number, task: Task): string | undefined {
  if (task.employerId === userId) return 'You posted this task yourself.';
  const [missing] = missingFor(world, userId, task);
  if (missing) return `You still need this first: ${missing}.`;
  return isOffered(world, task) ? undefined : 'This task no longer accepts applications.';
}

type Application = { place: Place; attempt?: Attempt };

/**
 * Applies for a task, and takes the fee. Members who have already applied continue where they were.
 */
export function applyForTask(world: World, caller: Account, task: Task): Application {
  const existing = placeOf(world, caller.id, task.id);
  if (existing?.state === 'rejected') throw new Refusal(REJECTED);
  // The plain server charges a new fee if the last attempt wasn't finished.
  const isNew = !existing || (isPlain() && existing.state === 'qualifying');
  if (!isNew) return { place: existing, attempt: unfinishedAttempt(world, existing) };
  const refusal = refusalFor(world, caller.id, task);
  if (refusal) throw new Refusal(refusal);
  if (task.standard && tierOf(world, caller.id).is_free) {
    const words = 'This task is for members with the Standard membership.';
    throw new Refusal(words, '', { error_code: 'membership_required' });
  }
  payFee(world, caller.id, task);
  if (existing) return { place: existing, attempt: newAttempt(world, existing, task) };
  const place: Place = {
    id: newId(world),
    taskId: task.id,
    userId: caller.id,
    state: 'qualifying',
    at: world.now(),
  };
  world.state.tasks.places.push(place);
  if (task.tier === 'L0') {
    place.state = 'in_progress';
    place.activeAt = world.now();
    return { place };
  }
  return { place, attempt: newAttempt(world, place, task) };
}

function newAttempt(world: World, place: Place, task: Task): Attempt {
  const paper = paperOf(questionsFor(task.category));
  const { id: placeId, userId } = place;
  const attempt = { id: newId(world), userId, placeId, orders: paper };
  world.state.tasks.attempts.push(attempt);
  return attempt;
}

const unfinishedAttempt = (world: World, { id }: Place) =>
  world.state.tasks.attempts.find(({ placeId, result }) => placeId === id && !result);

/** Marks an attempt once. A repeated call returns the same result. */
export function judgeAttempt(
  world: World,
  caller: Account,
  id: number,
  answers: Map<number, number>,
) {
  const { attempts, places } = world.state.tasks;
  const attempt = attempts.find((one) => one.id === id);
  if (attempt?.userId !== caller.id || (isPlain() && attempt.result)) {
    throw new Refusal('That quiz is no longer open.');
  }
  if (!attempt.result) {
    const place = places.find(({ id: placeId }) => placeId === attempt.placeId);
    if (!place) throw new Refusal('This task has closed. You can no longer work on it.');
    const score = countRightAnswers(attempt.orders, answers);
    attempt.result = { score, passed: score >= Math.ceil(attempt.orders.length * PASS_MARK) };
    if (attempt.result.passed) placeOrQueue(world, place);
    else world.state.tasks.places = places.filter((one) => one !== place);
  }
  return { ...attempt.result, total: attempt.orders.length };
}

/** Gives a member who has qualified a place on the task, or adds them to the queue. */
function placeOrQueue(world: World, place: Place): void {
  const task = taskById(world, place.taskId);
  if (!task.queues && spotsLeft(world, task) > 0) {
    startWork(world, place);
    return;
  }
  place.state = 'queued';
  task.queueMovedAt ??= world.now();
}

export function startWork(world: World, place: Place): void {
  place.state = 'active';
  place.activeAt = world.now();
}

/**
 * Gives a place to a member who was waiting. The notification reaches them wherever they are in the
 * app.
 */
export function givePlace(world: World, place: Place): void {
  startWork(world, place);
  const { name, hours } = taskById(world, place.taskId);
  const dueAt = world.now() + hours * HOUR;
  const words = `Submit your work for ${quoted(name)} by ${timeWithZone(dueAt)}.`;
  notify(world, place.userId, 'work', 'You got the task', words, { dueAt, about: place.id });
}

const isSameWork = (one: Proof, other: Proof): boolean =>
  other.url ? one.url === other.url : one.text === other.text && one.file === other.file;

function notifyEmployer(world: World, { employerId, name }: Task, activity: Activity): void {
  const dueAt = approvedAt(world, activity);
  const words = `Work for ${quoted(name)} was submitted. Review it by ${timeWithZone(dueAt)}, or the worker will be paid automatically.`;
  const options = { dueAt, about: activity.id };
  notify(world, employerId, 'work_review', 'Work to review', words, options);
}

/** Submits a piece of work. Returns undefined if its link isn't valid. */
export function submitWork(world: World, place: Place, proof: Proof): Activity | undefined {
  const { activities } = world.state.tasks;
  if (place.state !== 'active' && place.state !== 'in_progress') {
    throw new Refusal('You can’t submit work for this task now.');
  }
  if (proof.url && !(isWebAddress(proof.url) && originOf(proof.url)?.includes('.'))) {
    return undefined;
  }
  const task = taskById(world, place.taskId);
  // A microtask accepts many proofs. So a new link only replaces one that was sent back if the task
  // has no free place left.
  const openRevisions = activities.filter(
    ({ placeId, state }) => placeId === place.id && state === 'revision',
  );
  const canAddProof = task.tier === 'L0' && spotsLeft(world, task) > 0;
  const revision =
    openRevisions.find((one) => isSameWork(one, proof)) ??
    (canAddProof ? undefined : openRevisions[0]);
  if (isTimeUp(world, task, revision?.reviewedAt ?? place.activeAt)) {
    throw new Refusal('You ran out of time for this task.');
  }
  if (task.tier === 'L0' && !revision) refuseOverLimits(world, task, place.userId);
  const submission = {
    ...proof,
    // If the same link is sent again, its screenshot is kept.
    file: proof.file || (revision && isSameWork(revision, proof) ? revision.file : ''),
    state: 'submitted',
    submittedAt: world.now(),
  } as const;
  const activity: Activity = revision ?? {
    id: newId(world),
    placeId: place.id,
    taskId: task.id,
    userId: place.userId,
    revisions: 0,
    note: '',
    feedback: '',
    ...submission,
  };
  if (revision) Object.assign(revision, submission);
  else activities.push(activity);
  if (place.state === 'active') place.state = 'submitted';
  for (const id of [place.id, activity.id]) removeDeadline(world, id);
  notifyEmployer(world, task, activity);
  return activity;
}

const isToday = (world: World, { submittedAt }: Activity): boolean =>
  utcDay(submittedAt) === utcDay(world.now());

function refuseOverLimits(world: World, task: Task, userId: number): void {
  const work = world.state.tasks.activities.filter(
    (activity) =>
      activity.userId === userId &&
      activity.state !== 'rejected' &&
      isToday(world, activity) &&
      taskById(world, activity.taskId).tier === 'L0',
  );
  const cents = work.reduce((sum, { taskId }) => sum + taskById(world, taskId).cents, task.cents);
  // A single piece of work may pay more than the daily limit, if it is the only one that day.
  if (work.length >= LIMITS.activities || (work.length > 0 && cents > LIMITS.cents)) {
    throw new Refusal('You have reached today’s limit. You can submit more work after 3:00 am.');
  }
  if (spotsLeft(world, task) === 0) throw new Refusal('All places on this task are taken.');
}

/** Frees the places of a member who deletes the account. */
export function leaveTasks(world: World, userId: number): void {
  const { tasks } = world.state;
  const isKept = ({ state }: Place) => ['in_progress', 'paid', 'rejected'].includes(state);
  tasks.places = tasks.places.filter((place) => place.userId !== userId || isKept(place));
}
