import { api } from '../../api/backend';
import { count, flag, listOf, maybeCount, recordOf, words } from '../../api/fields';
import type { Wire } from '../../utils/json';
import { requireReply } from '../../utils/reply';

const toAttempt = recordOf({
  id: count('id'),
  name: words('name', 'Quiz'),
  score: count('score'),
  total: count('total', 10),
  passed: flag('passed'),
  payout: count('payout'),
  date: words('date'),
});

export type DashboardAttempt = ReturnType<typeof toAttempt>;

const toBadge = recordOf({
  id: count('id'),
  icon: words('icon', '🏅'),
  name: words('name'),
});

export type DashboardBadge = ReturnType<typeof toBadge>;

const toDashboard = recordOf({
  name: words('user.name'),
  login: words('user.login'),
  level: words('level', 'Newcomer'),
  /** Such as "L3". */
  levelCode: words('level_code'),
  /** 0 if the member has no rank yet. */
  rank: count('rank'),
  played: count('quizzes_played'),
  /** Percent. */
  winRate: count('win_rate'),
  won: count('won'),
  /** In US dollars, as the text that the server sent. */
  balance: words('balance', '0'),
  /** In US dollars. */
  cash: maybeCount(['balance_usd', 'balance']),
  streak: count('streak'),
  bestStreak: count('best_streak'),
  hasDailyReward: ({ daily_reward }) => (daily_reward as Wire | undefined)?.can_claim === true,
  attempts: listOf('recent_attempts', toAttempt),
  categories: listOf('top_categories', recordOf({ name: words('name'), count: count('count') })),
  badges: listOf('badges', toBadge),
  badgesEarned: count('total_badges_earned'),
  /** How close the member is to the smallest withdrawal, in percent. */
  withdrawalProgress: count('withdrawal_progress_pct'),
  leastWithdrawal: words('min_withdrawal', '0'),
  diamonds: count('coins_earned'),
  gold: count('coins_promo'),
  silver: count('coins_silver'),
  coins: count('coins'),
  /** The Gold for signing up, if the member hasn't been told about it yet. */
  welcomeGold: ({ show_signup_popup, signup_bonus_credits }) =>
    show_signup_popup === true && typeof signup_bonus_credits === 'number'
      ? Math.max(0, Math.floor(signup_bonus_credits))
      : 0,
});

export type Dashboard = ReturnType<typeof toDashboard>;

/** Returns the member's figures for all quiz games. */
export const readDashboard = async (): Promise<Dashboard> =>
  toDashboard(requireReply(await api.getDashboardStats()));
