/*
 * Answers an employer's questions about their posted tasks and the money held for them, without
 * changing any state. No billing figures are stored: movementsOf reads the money entries again for
 * each reply and recognises the employer's own by the escrow names of their tasks. Totals, history
 * and monthly invoices all build on that list, so they agree with each other. Amounts stay in
 * cents until a reply divides them by 100.
 */
import { balance } from '@/local-server/areas/money';
import { kenyanMonth } from '@/local-server/kernel/days';
import type { RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { taskMember } from './calls';
import { depositsOf, escrowOf, isFinished, postedTasks, spotsLeft } from './funds';
import type { Task } from './state';

/**
 * Shared by two paths that return the same list. The sort works on the new array that postedTasks
 * gets from filter, so the stored order of tasks stays as it is. Tasks posted at the same moment
 * are ordered by the higher id.
 */
const postingsRoute = taskMember(({ world, caller }) => ({
  success: true,
  tasks: postedTasks(world, caller.id)
    .sort((a, b) => b.postedAt - a.postedAt || b.id - a.id)
    .map((task) => ({
      id: task.id,
      name: task.name,
      state: stateOf(world, task),
      pay_type: task.payType,
      category_name: task.category,
      gate_tier: task.tier,
      applicant_count: world.state.tasks.places.filter(({ taskId }) => taskId === task.id).length,
      task_spots: task.spots,
      task_payout: task.cents / 100,
    })),
}));

/**
 * The check for finished tasks must come first, because spotsLeft is 0 for them too and they would
 * read as "full". With 5 spots, 2 paid and 3 in progress give "full", while 5 paid give "closed".
 */
function stateOf(world: World, task: Task): string {
  if (isFinished(world, task)) return 'closed';
  return spotsLeft(world, task) > 0 ? 'open' : 'full';
}

interface Movement {
  id: number;
  type: 'escrow_deposit' | 'escrow_release' | 'escrow_refund';
  name: string;
  taskName: string;
  /** In cents. Negative if it was spent. */
  amount: number;
  /**
   * A time in milliseconds, from which the Kenyan month is worked out.
   */
  at: number;
}

/**
 * Both a text for the employer and the key by which the billing route tells pay from fees, so both
 * uses must share this constant.
 */
const WORKER_PAID = 'Worker paid';

/** Returns everything that changed the money held for an employer's tasks, latest first. */
function movementsOf(world: World, userId: number): Movement[] {
  // Keyed by escrow account, so one lookup tells whether an account belongs to this employer and
  // which task it is for.
  const taskNames = new Map<string, string>(
    postedTasks(world, userId).map((task) => [escrowOf(task), task.name]),
  );
  return world.state.money
    .flatMap(({ id, from, to, amount, at }): Movement[] => {
      // An entry touches a task either as the receiver or as the payer. If neither account is an
      // escrow of this employer, the entry is left out.
      const taskName = taskNames.get(to) ?? taskNames.get(from);
      if (!taskName) return [];
      if (taskNames.has(to)) {
        return [{ id, type: 'escrow_deposit', name: 'Held for a task', taskName, amount, at }];
      }
      // Money that returns to the employer's own deposits is a refund, not spending, so it must be
      // told apart before everything else that leaves an escrow counts as released.
      if (to === depositsOf(userId)) {
        const name = 'Sent back to My Deposits';
        return [{ id, type: 'escrow_refund', name, taskName, amount: -amount, at }];
      }
      const name = to === 'fees usd' ? 'Platform fee' : WORKER_PAID;
      return [{ id, type: 'escrow_release', name, taskName, amount: -amount, at }];
    })
    .reverse();
}

/**
 * Releases are negative, so subtracting them gives a positive total: -500 and -75 become 575.
 * Deposits and refunds count as 0.
 */
const spentOf = (movements: Movement[]): number =>
  movements.reduce((sum, { type, amount }) => sum - (type === 'escrow_release' ? amount : 0), 0);

/** Returns what an employer spent in each month, keyed by months such as "2026-03". */
const spentByMonth = (world: World, userId: number): Map<string, number> =>
  movementsOf(world, userId).reduce((months, { type, amount, at }) => {
    if (type !== 'escrow_release') return months;
    const month = kenyanMonth(at);
    // The map keeps the order in which months first appear, so invoices come in the order of the
    // movements.
    return months.set(month, (months.get(month) ?? 0) - amount);
  }, new Map<string, number>());

/** Returns the first day of the next month, on which the invoice of a month is written. */
function invoiceDate(month: string): string {
  // Months count from 1 in the key but from 0 in Date.UTC, so the unchanged number already means
  // the next month: "2026-03" gives 1 April. For December, 12 rolls over into January of the next
  // year.
  const [year = 0, monthNumber = 0] = month.split('-').map(Number);
  return toServerTime(Date.UTC(year, monthNumber)).slice(0, 10);
}

/** Routes for employers, about the same tasks and the same money. */
export const employingRoutes: RpcRoutes = {
  '/api/employer/my-postings': postingsRoute,
  '/api/tasks/my-posted': postingsRoute,

  '/api/employer/billing': taskMember(({ world, caller }) => {
    const tasks = postedTasks(world, caller.id);
    const movements = movementsOf(world, caller.id);
    const heldAmounts = tasks.map((task) => balance(world, escrowOf(task)));
    const heldCents = heldAmounts.reduce((sum, cents) => sum + cents, 0);
    const thisMonth = kenyanMonth(world.now());
    // Leaves out platform fees, which total_spent includes. After 500 cents to a worker and a fee
    // of 75, escrow_released is 5 and total_spent is 5.75.
    const workerPayments = movements.filter(({ name }) => name === WORKER_PAID);
    return {
      success: true,
      escrow_balance: heldCents / 100,
      escrow_held: heldCents / 100,
      escrow_released: spentOf(workerPayments) / 100,
      total_spent: spentOf(movements) / 100,
      // This includes a closed task on which somebody is still working.
      active_tasks: heldAmounts.filter((cents) => cents > 0).length,
      plan: 'Pay as you go',
      ...(spentByMonth(world, caller.id).has(thisMonth) && {
        next_invoice_date: invoiceDate(thisMonth),
      }),
    };
  }),

  '/api/employer/billing/history': taskMember(({ world, caller }) => ({
    success: true,
    transactions: movementsOf(world, caller.id).map(({ id, type, name, taskName, amount, at }) => ({
      id,
      type,
      name,
      task_name: taskName,
      amount: amount / 100,
      date: toServerTime(at),
    })),
  })),

  /** Returns an invoice for each past month in which something was spent. */
  '/api/employer/billing/invoices': taskMember(({ world, caller }) => ({
    success: true,
    invoices: [...spentByMonth(world, caller.id)]
      .filter(([month]) => month !== kenyanMonth(world.now()))
      .map(([month, cents]) => ({
        id: Number(month.replace('-', '')),
        name: `Invoice ${month}`,
        date: invoiceDate(month),
        amount: cents / 100,
        // Everything on an invoice was already paid from the escrow.
        state: 'paid',
      })),
  })),
};
