/*
 * Ties the pages for viewing, creating, contributing to and releasing a mission to lazily loaded
 * screens. They have no options, so changed params start a page again.
 */
import type { MissionsParams } from '@/utils/routes/missions';
import { type Screens, screen } from './row';

export const missionsScreens: Screens<MissionsParams> = {
  'community-mission': screen(() => import('@/screens/missions/Mission')),
  'community-mission-create': screen(() => import('@/screens/missions/Create')),
  'community-mission-contribute': screen(() => import('@/screens/missions/Contribute')),
  'community-mission-release': screen(() => import('@/screens/missions/Release')),
};
