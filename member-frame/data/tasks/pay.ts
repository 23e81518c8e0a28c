import { count, countOr } from '../../../api/fields';

/**
 * What one piece of work pays, in dollars. The server has several names for it, and each page has
 * an order of its own in which it goes through them.
 */
export const payOn = {
  findCard: countOr(['payout', 'task_payout', 'reward', 'budget_per_unit'], 0),
  findSort: countOr(['payout', 'task_payout', 'reward'], 0),
  page: countOr(['reward', 'task_payout'], 0),
  myTask: countOr(['reward_usd', 'reward', 'task_payout', 'budget_per_unit'], 0),
  myTaskSum: countOr(['reward_usd', 'reward', 'task_payout'], 0),
  pipeline: countOr(['reward_usd', 'payout', 'task_payout', 'reward'], 0),
  sheet: countOr(['payout', 'task_payout'], 0),
  room: countOr(['reward', 'budget_per_unit'], 0),
  /** Here a 0 ends the search. */
  submit: count(['reward_usd', 'reward', 'task_payout', 'budget_per_unit']),
  microtask: countOr(['reward', 'budget_per_unit'], 1.5),
  feed: count('reward_usd'),
  profile: count('reward'),
} as const;
