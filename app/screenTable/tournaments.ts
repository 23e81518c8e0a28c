import type { TournamentsParams } from '../../utils/routes/tournaments';
import { type Screens, screen, withForward, withParamsAndBalance } from './row';

export const tournamentsScreens: Screens<TournamentsParams> = {
  'create-tournament': screen(
    () => import('../../screens/tournaments/CreateTournament'),
    withForward,
  ),
  'tournament-bracket': screen(
    () => import('../../screens/tournaments/TournamentBracket'),
    withParamsAndBalance,
  ),
};
