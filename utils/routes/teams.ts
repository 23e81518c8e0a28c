import type { Id, None } from './params';

export interface TeamsParams {
  teams: None;

  'team-detail': { teamId: Id };

  'create-team': None;
}
