import type { CompetitionKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams, withParamsAndBalance } from './row';

export const competitionsRoutes: Routes<CompetitionKey> = {
  pools: screen('PoolsScreen', standard),
  'pool-play': screen('PoolPlayScreen', withParamsAndBalance),
  'pool-results': screen('PoolResultsScreen', withParams),
  'create-tournament': screen('CreateTournamentScreen', standard),
  'tournament-bracket': screen('TournamentBracketScreen', withParamsAndBalance),
  battles: screen('BattlesScreen', standard),
  'battles-create': screen('BattleCreateScreen', standard),
  'battle-play': screen('BattlePlayScreen', withParams),
  teams: screen('TeamsListScreen', standard),
  'team-detail': screen('TeamDetailScreen', withParams),
  'create-team': screen('CreateTeamScreen', standard),
  'live-quiz': screen('LiveQuizScreen', standard),
  'live-quiz-listing': screen('LiveQuizScreen', standard),
  'live-quiz-room': screen('LiveQuizRoomScreen', withParams),
  'live-quiz-host': screen('LiveQuizHostScreen', withParams),
};
