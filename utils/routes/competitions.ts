import type { Id, None, Unnamed } from './params';

export interface CompetitionParams {
  pools: None;

  'pool-play': { poolId: Id; poolName?: string; entryFee?: number; syncMode?: boolean };

  'pool-results': { poolId: Id };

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
