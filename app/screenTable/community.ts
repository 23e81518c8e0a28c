import type { CommunityParams } from '../../utils/routes/community';
import { type Screens, screen, standard, withParams } from './row';

export const communityScreens: Screens<CommunityParams> = {
  'community-explore': screen(() => import('../../screens/community/Explore'), standard),
  'community-interests': screen(() => import('../../screens/community/Interests'), standard),
  'community-search': screen(() => import('../../screens/community/Search'), withParams),
  'community-filters': screen(() => import('../../screens/community/Filters'), standard),
};
