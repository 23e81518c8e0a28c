import type { Unnamed } from './params';

export interface CompeteParams {
  compete: Unnamed;
  tournament: Unnamed;
  leaderboard: Unnamed;
  'squad-pools': Unnamed;

  'category-leaderboard': Unnamed;

  'silver-bonus': Unnamed;
  practice: Unnamed;

  crash: Unnamed;

  'crash-play': Unnamed;

  'crash-result': Unnamed;

  'season-battlepass': Unnamed;

  leagues: Unnamed;
  'weekly-challenge': Unnamed;

  spectate: Unnamed;

  'create-pool': Unnamed;

  'squad-pool-invite': Unnamed;

  'squad-battles': Unnamed;
}

export type CompeteKey = keyof CompeteParams;
