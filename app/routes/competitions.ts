import type { CompetitionKey } from '../../utils/routes/competitions';
import { notBuilt, type Routes, screen, standard, withParams, withParamsAndBalance } from './row';

export const competitionsRoutes: Routes<CompetitionKey> = {
  pools: screen(() => import('../../screens/quiz/Pools'), standard),

  'pool-play': screen(() => import('../../screens/quiz/PoolPlay'), withParamsAndBalance, {
    identity: ({ poolId }) => String(poolId),
  }),

  'pool-results': screen(() => import('../../screens/quiz/PoolResults'), withParams),

  'create-tournament': notBuilt('CreateTournamentScreen', standard),
  'tournament-bracket': notBuilt('TournamentBracketScreen', withParamsAndBalance),

  battles: notBuilt('BattlesScreen', standard),
  'battles-create': notBuilt('BattleCreateScreen', standard),

  'battle-play': notBuilt('BattlePlayScreen', withParams),

  teams: notBuilt('TeamsListScreen', standard),

  'team-detail': notBuilt('TeamDetailScreen', withParams),

  'create-team': notBuilt('CreateTeamScreen', standard),

  'live-quiz': notBuilt('LiveQuizScreen', standard),
  'live-quiz-listing': notBuilt('LiveQuizScreen', standard),
  'live-quiz-room': notBuilt('LiveQuizRoomScreen', withParams),

  'live-quiz-host': notBuilt('LiveQuizHostScreen', withParams),
};
