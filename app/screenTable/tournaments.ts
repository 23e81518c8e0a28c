import type { TournamentsParams } from '../../utils/routes/tournaments';
import { type Screens, screen, withParams, withParamsAndBalance } from './row';

export const tournamentsScreens: Screens<TournamentsParams> = {
  'create-tournament': screen(
    () => import('../../screens/tournaments/CreateTournament'),
    withParams,
  ),
  'tournament-bracket': screen(
    () => import('../../screens/tournaments/TournamentBracket'),
    withParamsAndBalance,
  ),
};
