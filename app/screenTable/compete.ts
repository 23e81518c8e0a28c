/*
 * Ties the compete route keys to lazily imported screens. Four keys open one hub at different
 * views, and some rows add conditions on params or on the way back.
 */
import type { View } from '@/screens/compete/hub/views';
import type { CompeteParams } from '@/utils/routes/compete';
import { type Screens, screen } from './row';

/**
 * Every hubAt row uses this one loader, so the hub is a single module whichever key opens it.
 */
const hub = () => import('@/screens/compete/Compete');

/** Opens the hub at one of its views. */
const hubAt = (initialView: View) =>
  screen(hub, {
    // The key 'leaderboard', for example, hands the hub 'Friends' as its initial view.
    props: () => ({ initialView }),
    // Tells the four hub keys apart, since their loader is the same: 'compete' gives "Overview"
    // and 'squad-pools' gives "Pools".
    identity: () => initialView,
    isWide: true,
  });

export const competeScreens: Screens<CompeteParams> = {
  compete: hubAt('Overview'),
  'squad-pools': hubAt('Pools'),
  tournament: hubAt('Tournament'),
  leaderboard: hubAt('Friends'),
  'category-leaderboard': screen(() => import('@/screens/compete/CategoryLeaderboard')),
  'silver-bonus': screen(() => import('@/screens/compete/SilverBonus'), {
    // The wrapper drops whatever the screen passes to onNext, so 'practice' is opened by its key
    // alone.
    props: ({ onNavigate }) => ({ onNext: () => onNavigate('practice') }),
  }),
  practice: screen(() => import('@/screens/compete/Practice')),
  crash: screen(() => import('@/screens/compete/CrashLobby')),
  // Members can't go back to a finished game or its lobby.
  'crash-play': screen(() => import('@/screens/compete/CrashPlay'), {
    finishedKeys: ['crash'],
  }),
  'crash-result': screen(() => import('@/screens/compete/CrashResult'), {
    needs: { param: 'questionsAnswered', otherwise: 'crash' },
  }),
  'season-battlepass': screen(() => import('@/screens/compete/BattlePass')),
  leagues: screen(() => import('@/screens/compete/Leagues')),
  'weekly-challenge': screen(() => import('@/screens/compete/WeeklyChallenge')),
  spectate: screen(() => import('@/screens/compete/Spectate')),
  'create-pool': screen(() => import('@/screens/compete/CreatePool')),
  'squad-pool-invite': screen(() => import('@/screens/compete/SquadPoolInvite')),
  'squad-battles': screen(() => import('@/screens/compete/SquadBattles')),
};
