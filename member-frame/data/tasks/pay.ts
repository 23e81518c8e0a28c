import { numberOr } from '@/api/fields';
import type { Wire } from '@/utils/json';

const anyPay = numberOr(['payout', 'task_payout', 'reward', 'budget_per_unit', 'reward_usd'], 0);

/**
 * The server has several names for the pay. Each page tries the names that it prefers, then all
 * others.
 */
const payFrom =
  (...preferred: string[]) =>
  (wire: Wire): number =>
    numberOr(preferred, 0)(wire) || anyPay(wire);

/** What one piece of work pays, in dollars. */
export const payOn = {
  findCard: anyPay,
  page: payFrom('reward', 'task_payout'),
  myTask: payFrom('reward_usd', 'reward', 'task_payout', 'budget_per_unit'),
  pipeline: payFrom('reward_usd'),
  room: payFrom('reward', 'budget_per_unit'),
  microtask: payFrom('reward', 'budget_per_unit'),
  feed: payFrom('reward_usd'),
  home: payFrom('reward_usd', 'task_payout'),
  catalogue: payFrom('task_payout'),
  profile: payFrom('reward'),
} as const;

const anyFee = numberOr(['application_cost', 'coin_cost', 'entry_fee', 'diamond_entry'], 20);

/**
 * Returns what applying costs, in diamonds. 0 only for microtasks, on a day that is already paid
 * for.
 */
export const feeOf = (wire: Wire): number => (wire.day_paid ? 0 : anyFee(wire));
