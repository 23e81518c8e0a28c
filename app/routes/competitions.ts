/*
 * Connects pools, tournaments, battles, teams and live quizzes to their screens, which are
 * imported on demand. Rows for one particular play or show also give an identity worked out from
 * the params, so that two of them can be told apart.
 */
import type { RouteParams } from '../../utils/routes';
import type { CompetitionKey } from '../../utils/routes/competitions';
import { type Routes, screen, standard, withParams, withParamsAndBalance } from './row';

/**
 * Shared by live-quiz and live-quiz-listing, so both keys open one module.
 */
const liveShows = () => import('../../screens/quiz/LiveShows');

/**
 * A missing, empty or zero quiz_id gives way to quizId: { quizId: 5 } yields '5', and { quiz_id:
 * 3, quizId: 5 } yields '3'.
 */
const ofShow = ({ quiz_id, quizId }: RouteParams) => String(quiz_id || quizId);

export const competitionsRoutes: Routes<CompetitionKey> = {
  pools: screen(() => import('../../screens/quiz/Pools'), standard),

  'pool-play': screen(() => import('../../screens/quiz/PoolPlay'), withParamsAndBalance, {
    // Pool 4 has the identity '4', whether poolId came as a number or as text.
    identity: ({ poolId }) => String(poolId),
  }),

  'pool-results': screen(() => import('../../screens/quiz/PoolResults'), withParams, {
    tells: { of: 'poolId', otherwise: 'pools' },
  }),

  'create-tournament': screen(
    () => import('../../screens/tournaments/CreateTournament'),
    withParams,
  ),
  'tournament-bracket': screen(
    () => import('../../screens/tournaments/TournamentBracket'),
    withParamsAndBalance,
  ),

  battles: screen(() => import('../../screens/battles/Battles'), standard),
  'battles-create': screen(() => import('../../screens/battles/BattleCreate'), withParams),

  'battle-play': screen(() => import('../../screens/battles/BattlePlay'), withParams),

  teams: screen(() => import('../../screens/teams/Teams'), standard),

  'team-detail': screen(() => import('../../screens/teams/TeamDetail'), withParams),

  'create-team': screen(() => import('../../screens/teams/CreateTeam'), standard),

  'live-quiz': screen(liveShows, standard),
  'live-quiz-listing': screen(liveShows, standard),
  'live-quiz-room': screen(() => import('../../screens/quiz/LiveRoom'), withParams, {
    identity: ofShow,
  }),

  'live-quiz-host': screen(() => import('../../screens/quiz/LiveHost'), withParams, {
    identity: ofShow,
  }),
};
