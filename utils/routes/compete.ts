import type { Id, None } from './params';

export interface CompeteParams {
  compete: None;
  tournament: None;
  leaderboard: None;
  'squad-pools': None;

  /** The category's name; without one it is the board of all. */
  'category-leaderboard': { categoryName?: string; category?: string };

  'silver-bonus': None;
  practice: None;

  /** The stake to begin with, in US dollars. */
  crash: { stake?: number };

  /** A game that was started: its stake in US dollars, and its first question as the server sent it. */
  'crash-play': { gameId?: Id; stake?: number; questions?: unknown };

  /** Money is in US dollars. */
  'crash-result': {
    cashed?: boolean;
    multiplier?: number;
    amount?: number;
    questionsAnswered?: number;
    stake?: number;
  };

  'season-battlepass': None;

  leagues: None;
  'weekly-challenge': None;

  spectate: None;

  'create-pool': None;

  /** An invite code, or a squad of the member's with what is known of it; its fee in US dollars. */
  'squad-pool-invite': { code?: string; squadId?: Id; fee?: number };

  'squad-battles': None;
}
