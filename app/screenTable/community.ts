/*
 * Ties the community route keys to their screens, each behind its own import() so that its module
 * is requested only when the loader runs.
 */
import type { CommunityParams } from '@/utils/routes/community';
import { type Screens, screen } from './row';

export const communityScreens: Screens<CommunityParams> = {
  'community-explore': screen(() => import('@/screens/community/Explore')),
  'community-interests': screen(() => import('@/screens/community/Interests')),
  'community-search': screen(() => import('@/screens/community/Search')),
  'community-filters': screen(() => import('@/screens/community/Filters')),
};
