/*
 * Ties the badge route keys to their screens, each behind its own import() so that one can load
 * without the others.
 */
import type { BadgesParams } from '@/utils/routes/badges';
import { type Screens, screen } from './row';

export const badgesScreens: Screens<BadgesParams> = {
  badges: screen(() => import('@/screens/badges/Badges')),
  'badge-detail': screen(() => import('@/screens/badges/BadgeDetail')),
  'badge-test': screen(() => import('@/screens/badges/BadgeTest')),
  'badge-purchase': screen(() => import('@/screens/badges/BadgePurchase')),
  'badge-earned': screen(() => import('@/screens/badges/BadgeEarned')),
};
