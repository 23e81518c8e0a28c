import type { Reply } from '@/utils/reply';

/**
 * The fields that the app uses from replies that several areas share. Any of them may be missing.
 */

export interface CashBalance extends Reply {
  balance?: number;
  cash_balance?: number | string;
  wallets?: Record<string, unknown>;
}

export interface CoinWallet extends Reply {
  balance_earned?: number;
  matured?: number;
  balance_promo?: number;
  maturing?: number;
  balance_silver?: number;
  balance_archived?: number;
}

/** The member's own profile as the server sends it. */
export interface AccountProfile extends Reply {
  id?: number;
  name?: string;
  email?: string;
  login?: string;
  phone?: string;
  handle?: string;
  username?: string;
  avatar_url?: string;
  city?: string;
  verified?: boolean;
  bio?: string;
  country?: string;
  timezone?: string;
  level?: number;
  level_name?: string;
  /** In words, such as "March 2026". */
  join_date?: string;
  quizzes_played?: number;
  won?: number;
  win_rate?: number;
  streak?: number;
  followers?: number;
  following?: number;
  top_categories?: { name?: string; total?: number; won?: number }[];
  badges?: { name?: string; icon?: string; icon_name?: string; description?: string }[];
  recent_attempts?: { name?: string; date?: string; score?: number; passed?: boolean }[];
  tasks_delivered?: number;
  /** In dollars. */
  total_withdrawn?: number;
}
