import type { TeamsParams } from '../../utils/routes/teams';
import { type Screens, screen, standard, withForward, withParams } from './row';

export const teamsScreens: Screens<TeamsParams> = {
  teams: screen(() => import('../../screens/teams/Teams'), standard),

  'team-detail': screen(() => import('../../screens/teams/TeamDetail'), withParams),

  'create-team': screen(() => import('../../screens/teams/CreateTeam'), withForward),
};
