/*
 * Ties the member's own profile, settings and list of blocked members to lazily loaded screens,
 * which get the usual props without additions.
 */
import type { OwnProfileParams } from '@/utils/routes/ownProfile';
import { type Screens, screen } from './row';

export const ownProfileScreens: Screens<OwnProfileParams> = {
  'community-profile': screen(() => import('@/screens/ownProfile/Profile')),
  'community-edit-profile': screen(() => import('@/screens/ownProfile/EditProfile')),
  'community-settings': screen(() => import('@/screens/ownProfile/Settings')),
  'community-blocked': screen(() => import('@/screens/ownProfile/Blocked')),
};
