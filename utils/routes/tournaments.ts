import type { Id } from './params';

export interface TournamentsParams {
  /** The entry fee to begin with, in US dollars, and the number of places. */
  'create-tournament': { fee?: number; size?: number };
  'tournament-bracket': { tournamentId: Id; tournamentName?: string };
}
