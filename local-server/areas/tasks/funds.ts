import { isBot } from '@/local-server/areas/accounts/seeds';
import { balance, moveMoney } from '@/local-server/areas/money';
import { purseOf } from '@/local-server/areas/wallet';
import { HOUR } from '@/local-server/kernel/days';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Activity, Task } from './state';

/** What is held for a task, and what it can still pay for. */

const FEE_RATE = 0.15;

/**
 * Returns what a number of pieces of work cost with the fee, in whole cents. The app shows the same
 * amount.
 */
export function costOf({ cents }: Pick<Task, 'cents'>, pieceCount: number): number {
  const pay = (cents / 100) * pieceCount;
  return Math.round(Number((pay + pay * FEE_RATE).toFixed(2)) * 100);
}

export const escrowOf = ({ id }: Pick<Task, 'id'>) => `escrow ${id}` as const;

/** The purse that pays for an employer's tasks. What isn't spent goes back there. */
export const depositsOf = (employerId: number) => purseOf(employerId, 'deposit');

export const earningsOf = (userId: number) => purseOf(userId, 'task');

export const postedTasks = ({ state }: World, userId: number): Task[] =>
  state.tasks.list.filter(({ employerId }) => employerId === userId);

export function taskById(world: World, id: number): Task {
  const task = world.state.tasks.list.find((one) => one.id === id);
  if (!task) throw new Refusal('We could not find that task.');
  return task;
}

export function refundUnspent(world: World, task: Task): void {
  const escrow = balance(world, escrowOf(task));
  if (!task.closed || escrow === 0) return;
  const unspent = escrow - costOfNext(world, task, countOpenWork(world, task));
  if (unspent <= 0) return;
  moveMoney(world, escrowOf(task), depositsOf(task.employerId), unspent, `Not spent: ${task.name}`);
}

/**
 * Returns whether this is a microtask of a client without a login. Its work is approved
 * automatically.
 */
export const isAutomatic = ({ tier, employerId }: Task): boolean =>
  tier === 'L0' && isBot(employerId);

const [AUTOMATIC_MS, REVIEW_MS] = [30_000, 72 * HOUR];

/** Returns when work counts as approved if nobody has reviewed it. */
export const approvedAt = (world: World, { taskId, submittedAt }: Activity): number =>
  submittedAt + (isAutomatic(taskById(world, taskId)) ? AUTOMATIC_MS : REVIEW_MS);

const countPaidWork = (world: World, { id }: Task): number =>
  world.state.tasks.activities.filter(({ taskId, paidAt }) => taskId === id && paidAt !== undefined)
    .length;

/** Returns whether a task was closed, or all of its work is paid. */
export const isFinished = (world: World, task: Task): boolean =>
  task.closed || countPaidWork(world, task) >= task.spots;

/**
 * Returns the cost of the next pieces of work, as the difference of two totals. So the rounded
 * parts add up to the whole.
 */
export function costOfNext(world: World, task: Task, pieceCount: number): number {
  const paidCount = countPaidWork(world, task);
  return costOf(task, paidCount + pieceCount) - costOf(task, paidCount);
}

/** Returns whether enough money is held for one more piece of work. */
export const canPay = (world: World, task: Task): boolean =>
  balance(world, escrowOf(task)) >= costOfNext(world, task, 1);

/** Returns how many pieces of work may still have to be paid. */
function countOpenWork(world: World, task: Task): number {
  const { places, activities } = world.state.tasks;
  if (task.tier === 'L0') {
    return activities.filter(
      ({ taskId, state, reviewedAt }) =>
        taskId === task.id &&
        (state === 'submitted' || (state === 'revision' && !isTimeUp(world, task, reviewedAt))),
    ).length;
  }
  return places.filter(
    ({ taskId, state, activeAt }) =>
      taskId === task.id &&
      (state === 'submitted' || (state === 'active' && !isTimeUp(world, task, activeAt))),
  ).length;
}

/**
 * Returns whether the worker's time is over, so that the place is free again. Microtasks have no
 * time limit until they are closed.
 */
export const isTimeUp = (world: World, task: Task, begunAt = 0): boolean =>
  (task.closed || task.tier !== 'L0') && begunAt + task.hours * HOUR <= world.now();

/** Returns how many places nobody has taken yet. */
export function spotsLeft(world: World, task: Task): number {
  if (task.closed) return 0;
  return Math.max(0, task.spots - countPaidWork(world, task) - countOpenWork(world, task));
}

/** Returns whether new members can still apply. */
export const isOffered = (world: World, task: Task): boolean =>
  !task.closed && task.closesAt > world.now() && spotsLeft(world, task) > 0;
