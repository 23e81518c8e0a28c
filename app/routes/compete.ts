/*
 * Lists the competition keys as notBuilt rows, each a screen name with a props function and no
 * import behind it. Four of the keys share the name CompeteScreen and differ in the initialView
 * they add.
 */
import type { CompeteKey } from '../../utils/routes/compete';
import { notBuilt, type Routes, standard, withParams, withParamsAndBalance } from './row';

/**
 * The plain compete row sets no initialView. In its three siblings the value follows the spread,
 * so it wins over a property of that name from standard.
 */
export const competeRoutes: Routes<CompeteKey> = {
  compete: notBuilt('CompeteScreen', standard),
  tournament: notBuilt('CompeteScreen', (frame) => ({
    ...standard(frame),
    initialView: 'Tournament',
  })),
  leaderboard: notBuilt('CompeteScreen', (frame) => ({
    ...standard(frame),
    initialView: 'Friends',
  })),
  'squad-pools': notBuilt('CompeteScreen', (frame) => ({
    ...standard(frame),
    initialView: 'Pools',
  })),

  'category-leaderboard': notBuilt('CategoryLeaderboardScreen', withParams),

  'silver-bonus': notBuilt('SilverBonusScreen', (frame) => ({
    ...standard(frame),
    // The arrow holds the move back until onNext is called; a bare frame.go here would navigate
    // while the props are built.
    onNext: () => frame.go('practice'),
  })),
  practice: notBuilt('PracticeScreen', standard),

  crash: notBuilt('CrashLobbyScreen', standard),

  'crash-play': notBuilt('CrashPlayScreen', withParamsAndBalance),

  'crash-result': notBuilt('CrashResultScreen', withParams),

  'season-battlepass': notBuilt('SeasonBattlepassScreen', standard),

  leagues: notBuilt('LeaguesScreen', standard),
  'weekly-challenge': notBuilt('WeeklyChallengeScreen', standard),

  spectate: notBuilt('SpectateScreen', standard),

  'create-pool': notBuilt('CreatePoolScreen', standard),

  'squad-pool-invite': notBuilt('SquadPoolInviteScreen', withParams),

  'squad-battles': notBuilt('SquadBattleScreen', standard),
};
