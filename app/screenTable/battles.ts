/*
 * Ties the battle route keys to lazily imported screens, with no options on any row.
 */
import type { BattlesParams } from '@/utils/routes/battles';
import { type Screens, screen } from './row';

export const battlesScreens: Screens<BattlesParams> = {
  battles: screen(() => import('@/screens/battles/Battles')),
  'battles-create': screen(() => import('@/screens/battles/BattleCreate')),
  'battle-play': screen(() => import('@/screens/battles/BattlePlay')),
};
