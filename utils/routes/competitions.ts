import type { Unnamed } from './params';

export interface CompetitionParams {
  pools: Unnamed;

  'pool-play': Unnamed;

  'pool-results': Unnamed;

  'create-tournament': Unnamed;
  'tournament-bracket': Unnamed;

  battles: Unnamed;
  'battles-create': Unnamed;

  'battle-play': Unnamed;

  teams: Unnamed;

  'team-detail': Unnamed;

  'create-team': Unnamed;

  'live-quiz': Unnamed;
  'live-quiz-listing': Unnamed;
  'live-quiz-room': Unnamed;

  'live-quiz-host': Unnamed;
}

export type CompetitionKey = keyof CompetitionParams;
