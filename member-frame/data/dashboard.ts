import { api } from '@/api/backend';
import { flag, listOf, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';

const toAttempt = recordOf({
  id: numberFrom('id'),
  name: textFrom('name', 'Quiz'),
  score: numberFrom('score'),
  total: numberFrom('total', 10),
  passed: flag('passed'),
  payout: numberFrom('payout'),
  date: textFrom('date'),
});

export type DashboardAttempt = ReturnType<typeof toAttempt>;

const toBadge = recordOf({
  id: numberFrom('id'),
  icon: textFrom('icon', '🏅'),
  name: textFrom('name'),
});

export type DashboardBadge = ReturnType<typeof toBadge>;

const toDashboard = recordOf({
  name: textFrom('user.name'),
  login: textFrom('user.login'),
  level: textFrom('level', 'Newcomer'),
  /** Such as "L3". */
  levelCode: textFrom('level_code'),
  /** 0 if the member has no rank yet. */
  rank: numberFrom('rank'),
  playedCount: numberFrom('quizzes_played'),
  /** Percent. */
  winRate: numberFrom('win_rate'),
  wonCount: numberFrom('won'),
  /** In US dollars, as the text that the server sent. */
  balance: textFrom('balance', '0'),
  /** In US dollars. */
  cash: maybeNumberFrom(['balance_usd', 'balance']),
  streak: numberFrom('streak'),
  bestStreak: numberFrom('best_streak'),
  hasDailyReward: ({ daily_reward }) => (daily_reward as Wire | undefined)?.can_claim === true,
  attempts: listOf('recent_attempts', toAttempt),
  categories: listOf(
    'top_categories',
    recordOf({ name: textFrom('name'), count: numberFrom('count') }),
  ),
  badges: listOf('badges', toBadge),
  badgesEarned: numberFrom('total_badges_earned'),
  /** How close the member is to the smallest withdrawal, in percent. */
  withdrawalProgress: numberFrom('withdrawal_progress_pct'),
  leastWithdrawal: textFrom('min_withdrawal', '0'),
  diamonds: numberFrom('coins_earned'),
  gold: numberFrom('coins_promo'),
  silver: numberFrom('coins_silver'),
  coins: numberFrom('coins'),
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
