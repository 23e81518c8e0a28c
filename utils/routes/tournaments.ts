import type { Id } from './params';

export interface TournamentsParams {
  /** The entry fee (in US dollars) and the number of players that are selected at first. */
  'create-tournament': { fee?: number; size?: number };
  'tournament-bracket': { tournamentId: Id; tournamentName?: string };
}
