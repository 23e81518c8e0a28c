import type { Id, NoParams } from './params';

export interface CompeteParams {
  compete: NoParams;
  tournament: NoParams;
  leaderboard: NoParams;
  'squad-pools': NoParams;

  /** The name of the category. Without one, shows the leaderboard for all categories. */
  'category-leaderboard': { categoryName?: string; category?: string };

  'silver-bonus': NoParams;
  practice: NoParams;

  /** The stake that is selected at first, in US dollars. */
  crash: { stake?: number };

  /**
   * A game that was started. The stake is in US dollars, and the questions are as the server sent
   * them.
   */
  'crash-play': { gameId?: Id; stake?: number; questions?: unknown };

  /** Money is in US dollars. */
  'crash-result': {
    cashed?: boolean;
    multiplier?: number;
    amount?: number;
    questionsAnswered?: number;
    stake?: number;
  };

  'season-battlepass': NoParams;

  leagues: NoParams;
  'weekly-challenge': NoParams;

  spectate: NoParams;

  'create-pool': NoParams;

  /** An invite code, or one of the member's squads. The fee is in US dollars. */
  'squad-pool-invite': { code?: string; squadId?: Id; fee?: number };

  'squad-battles': NoParams;
}
