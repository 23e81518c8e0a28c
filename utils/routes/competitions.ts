import type { Id, None } from './params';

/** Either names the show. */
type ShowParams = { quiz_id: Id } | { quizId: Id };

export interface CompetitionParams {
  pools: None;

  'pool-play': { poolId: Id; poolName?: string; entryFee?: number; syncMode?: boolean };

  'pool-results': { poolId: Id };

  /** The entry fee to begin with, in US dollars, and the number of places. */
  'create-tournament': { fee?: number; size?: number };
  'tournament-bracket': { tournamentId: Id; tournamentName?: string };

  battles: None;
  /** The stake to begin with, in US dollars. */
  'battles-create': { wager?: number };

  'battle-play': { battleId: Id };

  teams: None;

  'team-detail': { teamId: Id };

  'create-team': None;

  'live-quiz': None;
  'live-quiz-listing': None;
  'live-quiz-room': ShowParams;

  'live-quiz-host': ShowParams;
}

export type CompetitionKey = keyof CompetitionParams;
