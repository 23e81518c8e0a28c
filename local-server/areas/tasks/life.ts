import { isWebAddress, originOf } from '../../../utils/url';
import { DAY, HOUR, kenyanClock } from '../../kernel/days';
import { newId } from '../../kernel/ids';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { balance, move } from '../money';
import { notify } from '../notifications';
import { shuffled } from '../quizzes';
import { tierOf } from '../rewards';
import { missingFor, pay } from './gates';
import { questionsFor } from './questions';
import { type Activity, type Attempt, type Place, type Proof, type Task, TIERS } from './state';

/** Work that nobody looked at for so long counts as approved. */
const REVIEW_MS = 72 * HOUR;
/** How often a place comes free for whoever waits. */
const QUEUE_MS = 30_000;
/** Clients who choose for themselves take so long. */
const CHOICE_MS = 2 * DAY;
const MOST_REVISIONS = 2;
const PASS_MARK = 0.6;
export const NO_BUDGET = 'This task has no budget left to pay the work with.';
/** Of a microtask, in a day (UTC). */
const DAILY = { activities: 10, cents: 100 };

const FEE_RATE = 0.15;

/** What so many pieces of work cost with the fee, in whole cents: the amount that the app shows. */
export function costOf({ cents }: Pick<Task, 'cents'>, pieces: number): number {
  const pay = (cents / 100) * pieces;
  return Math.round(Number((pay + pay * FEE_RATE).toFixed(2)) * 100);
}

export const escrowOf = ({ id }: Pick<Task, 'id'>) => `escrow ${id}` as const;
export const budgetOf = (employerId: number) => `budget ${employerId}` as const;
export const earningsOf = (userId: number) => `cash task ${userId}` as const;

export function taskById(world: World, id: number): Task {
  const task = world.state.tasks.list.find((known) => known.id === id);
  if (!task) throw new Refusal('We could not find that task.');
  return task;
}

export const placeOf = (world: World, userId: number, taskId: number): Place | undefined =>
  world.state.tasks.places.find((place) => place.userId === userId && place.taskId === taskId);

/** Puts a task on the market; all that it can cost is held from then on. */
export function post(world: World, task: Task): Task {
  const hold = costOf(task, task.spots);
  if (balance(world, budgetOf(task.employerId)) < hold) {
    throw new Refusal('There is not enough budget for that task.');
  }
  move(world, budgetOf(task.employerId), escrowOf(task), hold, `Task: ${task.name}`);
  world.state.tasks.list.push(task);
  return task;
}

/** Ends a task. Whoever works on it has the rest of their time; what nobody will earn goes back. */
export function close(world: World, task: Task): void {
  task.closed = true;
  for (const place of world.state.tasks.places.filter(({ taskId }) => taskId === task.id)) {
    const until = lastHour(world, task, place);
    if (place.state === 'paid' || place.state === 'rejected' || place.state === 'submitted')
      continue;
    const words =
      until > world.now()
        ? `Hand in your work for ${task.name} until ${kenyanClock(until)}. After that it is not paid any more.`
        : `${task.name} takes nobody any more.`;
    notify(world, place.userId, 'work', 'A task was closed', words);
  }
  clearPlaces(world);
  refundRest(world, task);
}

/** Until when work can still come in at this place of a closed task; 0 when none can. */
function lastHour(world: World, task: Task, place: Place): number {
  if (place.state === 'active') return (place.activeAt ?? 0) + task.hours * HOUR;
  // What was sent back from a microtask may still be mended; new proofs find no budget.
  const sentBack = world.state.tasks.activities.filter(
    ({ placeId, state }) => placeId === place.id && state === 'revision',
  );
  return Math.max(0, ...sentBack.map(({ reviewedAt = 0 }) => reviewedAt + task.hours * HOUR));
}

/** Nobody keeps a place on a closed task when no work can come from it any more. */
function clearPlaces(world: World): void {
  const { tasks } = world.state;
  const over = new Set(tasks.places.filter((place) => isOver(world, place)));
  if (over.size === 0) return;
  for (const place of over) {
    const work = tasks.activities.filter(({ placeId }) => placeId === place.id);
    for (const activity of work) if (activity.state === 'revision') activity.state = 'voided';
    const paidAt = Math.max(0, ...work.map((activity) => activity.paidAt ?? 0));
    if (paidAt === 0) continue;
    Object.assign(place, { state: 'paid', paidAt });
    over.delete(place);
  }
  tasks.places = tasks.places.filter((place) => !over.has(place));
}

function isOver(world: World, place: Place): boolean {
  if (['paid', 'rejected', 'submitted'].includes(place.state)) return false;
  const task = taskById(world, place.taskId);
  if (!task.closed || lastHour(world, task, place) > world.now()) return false;
  return !world.state.tasks.activities.some(
    ({ placeId, state }) => placeId === place.id && state === 'submitted',
  );
}

function refundRest(world: World, task: Task): void {
  const held = balance(world, escrowOf(task));
  if (!task.closed || held === 0) return;
  const rest = held - costOfNext(world, task, openWork(world, task));
  if (rest <= 0) return;
  move(world, escrowOf(task), budgetOf(task.employerId), rest, `Not spent: ${task.name}`);
}

const paidWork = (world: World, { id }: Task): number =>
  world.state.tasks.activities.filter(({ taskId, paidAt }) => taskId === id && paidAt !== undefined)
    .length;

/** Counted from what was paid so far, so that the roundings of single pieces add up to the whole. */
function costOfNext(world: World, task: Task, pieces: number): number {
  const paid = paidWork(world, task);
  return costOf(task, paid + pieces) - costOf(task, paid);
}

/** Whether enough is held for one more piece of work. */
export const canPay = (world: World, task: Task): boolean =>
  balance(world, escrowOf(task)) >= costOfNext(world, task, 1);

/** Pieces of work that may still have to be paid. */
function openWork(world: World, task: Task): number {
  const { places, activities } = world.state.tasks;
  if (task.tier === 'L0') {
    return activities.filter(
      ({ taskId, state, reviewedAt }) =>
        taskId === task.id &&
        (state === 'submitted' || (state === 'revision' && !isGivenUp(world, task, reviewedAt))),
    ).length;
  }
  return places.filter(
    ({ taskId, state, activeAt }) =>
      taskId === task.id &&
      (state === 'submitted' || (state === 'active' && !isGivenUp(world, task, activeAt))),
  ).length;
}

/** On a closed task the pay of work under way is held only until the worker's time is over. */
const isGivenUp = (world: World, task: Task, begunAt = 0): boolean =>
  task.closed && begunAt + task.hours * HOUR <= world.now();

/** Places that nobody has yet: what is held for the task and for no work under way. */
export function spotsLeft(world: World, task: Task): number {
  if (task.closed) return 0;
  return Math.max(0, task.spots - paidWork(world, task) - openWork(world, task));
}

/** Whether anybody new can still apply. */
export const isOffered = (world: World, task: Task): boolean =>
  !task.closed && task.closesAt > world.now() && spotsLeft(world, task) > 0;

export const REJECTED = 'Your work on this task was rejected.';

/** Why a member may not apply, in words; none when nothing stands in the way. */
export function refusalFor(world: World, userId: number, task: Task): string | undefined {
  if (task.employerId === userId) return 'You posted this task yourself.';
  const [missing] = missingFor(world, userId, task);
  if (missing) return `You still need this first: ${missing}.`;
  return isOffered(world, task) ? undefined : 'This task takes no more applications.';
}

type Applied = { place: Place; attempt?: Attempt };

/** Takes the fee once. Whoever applied already goes on where they are. */
export function apply(world: World, caller: Account, task: Task): Applied {
  const before = placeOf(world, caller.id, task.id);
  if (before?.state === 'rejected') throw new Refusal(REJECTED);
  if (before) return { place: before, attempt: openAttempt(world, before) };
  const refusal = refusalFor(world, caller.id, task);
  if (refusal) throw new Refusal(refusal);
  if (task.standard && tierOf(world, caller.id).is_free) {
    const words = 'This task is for members with the Standard membership.';
    throw new Refusal(words, '', { error_code: 'membership_required' });
  }
  pay(world, caller.id, TIERS[task.tier].fee, `Applied: ${task.name}`);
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
  const orders = shuffled(questionsFor(task.category).map((row, at) => ({ row, at }))).map(
    ({ row, at }) => ({
      questionId: at + 1,
      order: shuffled(row.slice(1).map((_, answer) => answer)),
    }),
  );
  const { id: placeId, userId, taskId } = place;
  const attempt = { id: newId(world), userId, taskId, placeId, orders };
  world.state.tasks.attempts.push(attempt);
  return attempt;
}

const openAttempt = (world: World, { id }: Place) =>
  world.state.tasks.attempts.find(({ placeId, result }) => placeId === id && !result);

/** Judges an attempt once; asked again, it gives the same result. */
export function judge(world: World, caller: Account, id: number, chosen: Map<number, number>) {
  const { attempts, places } = world.state.tasks;
  const attempt = attempts.find((known) => known.id === id);
  if (attempt?.userId !== caller.id) throw new Refusal('That quiz is no longer open.');
  if (!attempt.result) {
    const place = places.find(({ id: known }) => known === attempt.placeId);
    if (!place) throw new Refusal('This task was closed and takes nobody any more.');
    const right = attempt.orders.filter(
      ({ questionId, order }) => order[(chosen.get(questionId) ?? 0) - 1] === 0,
    );
    const score = right.length;
    attempt.result = { score, passed: score >= Math.ceil(attempt.orders.length * PASS_MARK) };
    if (attempt.result.passed) enter(world, place);
    else world.state.tasks.places = places.filter((one) => one !== place);
  }
  return { ...attempt.result, total: attempt.orders.length };
}

/** Lets in whoever qualified, or has them wait. */
function enter(world: World, place: Place): void {
  const task = taskById(world, place.taskId);
  if (!task.queues && spotsLeft(world, task) > 0) {
    begin(world, place);
    return;
  }
  place.state = 'queued';
  task.queueMovedAt ??= world.now();
}

function begin(world: World, place: Place, at = world.now()): void {
  place.state = 'active';
  place.activeAt = at;
}

export const queueOf = (world: World, taskId: number): Place[] =>
  world.state.tasks.places.filter((place) => place.taskId === taskId && place.state === 'queued');

function moveQueue(world: World, task: Task): void {
  for (const place of queueOf(world, task.id)) {
    if (task.queueMovedAt === undefined || task.queueMovedAt + QUEUE_MS > world.now()) return;
    if (spotsLeft(world, task) === 0) return;
    task.queueMovedAt += QUEUE_MS;
    begin(world, place);
    notify(world, place.userId, 'work', 'You have the task', `${task.name} is yours to do now.`);
  }
  delete task.queueMovedAt;
}

const isSameWork = (one: Proof, other: Proof): boolean =>
  other.url ? one.url === other.url : one.text === other.text && one.file === other.file;

/** Takes in a piece of work; none when its link leads nowhere. The same one again is the same. */
export function handIn(world: World, place: Place, proof: Proof): Activity | undefined {
  const { activities } = world.state.tasks;
  const before = activities.filter(({ placeId }) => placeId === place.id);
  const same = before.find(
    (one) => isSameWork(one, proof) && one.state !== 'revision' && one.state !== 'rejected',
  );
  if (same) {
    // Sent again after a lost answer, it may bring what was added meanwhile.
    if (same.state === 'submitted') {
      same.text = proof.text || same.text;
      same.file = proof.file || same.file;
    }
    return same;
  }
  if (place.state !== 'active' && place.state !== 'in_progress') {
    throw new Refusal('This task takes no work from you now.');
  }
  if (proof.url && !(isWebAddress(proof.url) && originOf(proof.url)?.includes('.'))) {
    return undefined;
  }
  const task = taskById(world, place.taskId);
  // A microtask takes one proof after the other: only the same one answers what was sent back.
  const sentBack = before.find(
    (one) => one.state === 'revision' && (task.tier !== 'L0' || isSameWork(one, proof)),
  );
  if (isGivenUp(world, task, sentBack?.reviewedAt ?? place.activeAt)) {
    throw new Refusal('This task was closed, and your time for it is over.');
  }
  if (task.tier === 'L0' && !sentBack) refuseBeyondToday(world, task, place.userId);
  const news = { ...proof, state: 'submitted', submittedAt: world.now() } as const;
  const activity: Activity = sentBack ?? {
    id: newId(world),
    placeId: place.id,
    taskId: task.id,
    userId: place.userId,
    revisions: 0,
    note: '',
    feedback: '',
    ...news,
  };
  if (sentBack) Object.assign(sentBack, news);
  else activities.push(activity);
  if (place.state === 'active') place.state = 'submitted';
  notify(
    world,
    task.employerId,
    'work_review',
    'Work to review',
    `${task.name} has been handed in.`,
  );
  return activity;
}

const utcDay = (ms: number): number => Math.floor(ms / DAY);

export const isToday = (world: World, { submittedAt }: Activity): boolean =>
  utcDay(submittedAt) === utcDay(world.now());

function refuseBeyondToday(world: World, task: Task, userId: number): void {
  const today = world.state.tasks.activities.filter(
    (activity) =>
      activity.userId === userId &&
      activity.state !== 'rejected' &&
      isToday(world, activity) &&
      taskById(world, activity.taskId).tier === 'L0',
  );
  const cents = today.reduce((sum, { taskId }) => sum + taskById(world, taskId).cents, task.cents);
  // One that alone pays more than a day's limit is the only one of its day.
  if (today.length >= DAILY.activities || (today.length > 0 && cents > DAILY.cents)) {
    throw new Refusal('You have reached today’s limit. It starts again at midnight UTC.');
  }
  if (spotsLeft(world, task) === 0) throw new Refusal('This task is used up.');
}

/** What the employer does with work that was handed in; nobody else may. */
export function reviewed(world: World, caller: Account, id: number): Activity {
  const activity = activityFor(world, caller, id);
  if (!mayReview(world, caller.id, activity)) {
    throw new Refusal('Only who posted the task can decide on this.');
  }
  return activity;
}

export function activityFor(world: World, caller: Account, id: number): Activity {
  const activity = world.state.tasks.activities.find((known) => known.id === id);
  const isTheirs =
    activity && (activity.userId === caller.id || mayReview(world, caller.id, activity));
  if (!isTheirs) throw new Refusal('We could not find that activity.');
  return activity;
}

export const mayReview = (world: World, userId: number, { taskId }: Activity): boolean =>
  taskById(world, taskId).employerId === userId;

function refuseDecided({ state }: Activity): void {
  if (state !== 'submitted') throw new Refusal('This work has been decided on already.');
}

/** Pays the worker what was held. Asked again, it pays nothing more. */
export function approve(world: World, activity: Activity, rating?: number, feedback = ''): void {
  if (activity.paidAt !== undefined) return;
  refuseDecided(activity);
  if (!canPay(world, taskById(world, activity.taskId))) throw new Refusal(NO_BUDGET);
  payOut(world, activity, 'paid', world.now());
  Object.assign(activity, { rating, feedback });
}

function payOut(world: World, activity: Activity, state: 'paid' | 'auto_approved', at: number) {
  const task = taskById(world, activity.taskId);
  const fee = costOfNext(world, task, 1) - task.cents;
  move(world, escrowOf(task), earningsOf(activity.userId), task.cents, `Task: ${task.name}`);
  move(world, escrowOf(task), 'fees usd', fee, `Fee: ${task.name}`);
  Object.assign(activity, { state, reviewedAt: at, paidAt: at });
  const place = placeById(world, activity.placeId);
  if (place.state === 'submitted') Object.assign(place, { state: 'paid', paidAt: at });
  notify(world, activity.userId, 'work', 'You have been paid', `For ${task.name}.`);
}

const placeById = (world: World, id: number): Place =>
  world.state.tasks.places.find((place) => place.id === id) as Place;

export function sendBack(world: World, activity: Activity, note: string): void {
  refuseDecided(activity);
  if (activity.revisions >= MOST_REVISIONS) {
    throw new Refusal('This work was sent back twice already. Approve or reject it.');
  }
  activity.revisions += 1;
  decide(world, activity, 'revision', note);
  reopen(world, placeById(world, activity.placeId));
}

/** The first time the member may try once more. */
export function reject(world: World, activity: Activity, note: string): void {
  refuseDecided(activity);
  decide(world, activity, 'rejected', note);
  const place = placeById(world, activity.placeId);
  const { activities } = world.state.tasks;
  const times = activities.filter(
    ({ placeId, state }) => placeId === place.id && state === 'rejected',
  ).length;
  if (place.state === 'submitted' && times > 1) place.state = 'rejected';
  else reopen(world, place);
  refundRest(world, taskById(world, activity.taskId));
}

function reopen(world: World, place: Place): void {
  if (place.state === 'submitted') begin(world, place);
}

function decide(world: World, activity: Activity, state: 'revision' | 'rejected', note: string) {
  Object.assign(activity, { state, note, reviewedAt: world.now() });
  const title = state === 'revision' ? 'Your work was sent back' : 'Your work was rejected';
  const { name } = taskById(world, activity.taskId);
  notify(world, activity.userId, 'work', title, note ? `${name}: ${note}` : name);
}

/** Carries out what became due since the last look: there are no timers. */
export function settle(world: World): void {
  const { list, places, activities } = world.state.tasks;
  for (const activity of activities) {
    const due = activity.submittedAt + REVIEW_MS;
    if (activity.state !== 'submitted' || due > world.now()) continue;
    if (canPay(world, taskById(world, activity.taskId))) {
      payOut(world, activity, 'auto_approved', due);
    }
  }
  for (const place of places) {
    const due = place.at + CHOICE_MS;
    if (place.state !== 'applied' || due > world.now()) continue;
    if (spotsLeft(world, taskById(world, place.taskId)) > 0) begin(world, place, due);
  }
  for (const task of list) {
    if (task.queueMovedAt !== undefined) moveQueue(world, task);
    if (!task.closed && task.closesAt <= world.now()) close(world, task);
    else refundRest(world, task);
  }
  clearPlaces(world);
}
