import type { View } from '../../screens/compete/hub/views';
import type { Forward } from '../../utils/routes';
import type { CompeteParams } from '../../utils/routes/compete';
import {
  type Frame,
  type Screens,
  screen,
  standard,
  withBalance,
  withForward,
  withParams,
  withRestored,
} from './row';

/** Nobody goes back into a game that is over, nor to the lobby in which it began. */
const crashPlay = (frame: Frame) => ({
  ...withRestored(frame),
  ...withBalance(frame),
  onForward: ((key, params) => frame.forward(key, params, ['crash'])) as Forward,
});

const hub = () => import('../../screens/compete/Compete');

const openAt = (initialView: View) => (frame: Frame) => ({ ...standard(frame), initialView });

export const competeScreens: Screens<CompeteParams> = {
  compete: screen(hub, openAt('Overview'), { identity: () => 'Overview' }),
  'squad-pools': screen(hub, openAt('Pools'), { identity: () => 'Pools' }),
  tournament: screen(hub, openAt('Tournament'), { identity: () => 'Tournament' }),
  leaderboard: screen(hub, openAt('Friends'), { identity: () => 'Friends' }),

  'category-leaderboard': screen(
    () => import('../../screens/compete/CategoryLeaderboard'),
    withParams,
  ),

  'silver-bonus': screen(
    () => import('../../screens/compete/SilverBonus'),
    (frame) => ({ onNext: () => frame.go('practice') }),
  ),
  practice: screen(() => import('../../screens/compete/Practice'), standard),

  crash: screen(() => import('../../screens/compete/CrashLobby'), withParams),

  'crash-play': screen(() => import('../../screens/compete/CrashPlay'), crashPlay),

  'crash-result': screen(() => import('../../screens/compete/CrashResult'), withForward, {
    tells: { of: 'questionsAnswered', otherwise: 'crash' },
  }),

  'season-battlepass': screen(() => import('../../screens/compete/BattlePass'), standard),

  leagues: screen(() => import('../../screens/compete/Leagues'), standard),
  'weekly-challenge': screen(() => import('../../screens/compete/WeeklyChallenge'), standard),

  spectate: screen(() => import('../../screens/compete/Spectate'), standard),

  'create-pool': screen(() => import('../../screens/compete/CreatePool'), withForward),

  'squad-pool-invite': screen(() => import('../../screens/compete/SquadPoolInvite'), withForward),

  'squad-battles': screen(() => import('../../screens/compete/SquadBattles'), standard),
};
