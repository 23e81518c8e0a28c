/*
 * Maps the tournament route keys to screens whose modules are imported when their loaders are
 * called.
 */
import type { TournamentsParams } from '@/utils/routes/tournaments';
import { type Screens, screen } from './row';

export const tournamentsScreens: Screens<TournamentsParams> = {
  'create-tournament': screen(() => import('@/screens/tournaments/CreateTournament')),
  'tournament-bracket': screen(() => import('@/screens/tournaments/TournamentBracket')),
};
