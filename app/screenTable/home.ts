/*
 * Ties the community home page to its lazily loaded screen.
 */
import type { HomeParams } from '@/utils/routes/home';
import { type Screens, screen } from './row';

export const homeScreens: Screens<HomeParams> = {
  'community-home': screen(() => import('@/screens/home/MemberHome')),
};
