import type { CompeteKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams, withParamsAndBalance } from './row';

export const competeRoutes: Routes<CompeteKey> = {
  compete: screen('CompeteScreen', standard),
  tournament: screen('CompeteScreen', (frame) => ({
    ...standard(frame),
    initialView: 'Tournament',
  })),
  leaderboard: screen('CompeteScreen', (frame) => ({ ...standard(frame), initialView: 'Friends' })),
  'squad-pools': screen('CompeteScreen', (frame) => ({ ...standard(frame), initialView: 'Pools' })),
  'category-leaderboard': screen('CategoryLeaderboardScreen', withParams),
  'silver-bonus': screen('SilverBonusScreen', (frame) => ({
    ...standard(frame),
    onNext: () => frame.go('practice'),
  })),
  practice: screen('PracticeScreen', standard),
  crash: screen('CrashLobbyScreen', standard),
  'crash-play': screen('CrashPlayScreen', withParamsAndBalance),
  'crash-result': screen('CrashResultScreen', withParams),
  'season-battlepass': screen('SeasonBattlepassScreen', standard),
  leagues: screen('LeaguesScreen', standard),
  'weekly-challenge': screen('WeeklyChallengeScreen', standard),
  spectate: screen('SpectateScreen', standard),
  'create-pool': screen('CreatePoolScreen', standard),
  'squad-pool-invite': screen('SquadPoolInviteScreen', withParams),
  'squad-battles': screen('SquadBattleScreen', standard),
};
