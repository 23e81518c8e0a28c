/*
 * Types the team screens; only `team-detail` requires a `teamId`.
 */
import type { Id, NoParams } from './params';

export interface TeamsParams {
  teams: NoParams;

  'team-detail': { teamId: Id };

  'create-team': NoParams;
}
