/*
 * Maps the team route keys to screens whose modules are imported when their loaders are called.
 */
import type { TeamsParams } from '@/utils/routes/teams';
import { type Screens, screen } from './row';

export const teamsScreens: Screens<TeamsParams> = {
  teams: screen(() => import('@/screens/teams/Teams')),
  'team-detail': screen(() => import('@/screens/teams/TeamDetail')),
  'create-team': screen(() => import('@/screens/teams/CreateTeam')),
};
