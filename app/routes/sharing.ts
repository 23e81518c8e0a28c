import type { RouteParams, SharingKey } from '../../utils/routes';
import { notBuilt, type Routes, screen, withForward, withParams } from './row';

/** Another mission starts afresh: nobody gives to the one that stood there before. */
const ofMission = { identity: ({ missionId, id }: RouteParams) => String(missionId || id) };

export const sharingRoutes: Routes<SharingKey> = {
  'community-gifts': notBuilt('CommunityGifts', withParams),
  'community-gift-send': notBuilt('CommunityGiftSend', withParams),
  'community-share-review': notBuilt('CommunityShareReview', withParams),
  'community-mission': screen(
    () => import('../../screens/missions/Mission'),
    withParams,
    ofMission,
  ),
  'community-jobs': notBuilt('CommunityJobsScreen', withParams),
  'community-mission-create': screen(() => import('../../screens/missions/Create'), withForward),
  'community-mission-contribute': screen(
    () => import('../../screens/missions/Contribute'),
    withForward,
    ofMission,
  ),
  'community-mission-release': screen(
    () => import('../../screens/missions/Release'),
    withForward,
    ofMission,
  ),
  'community-share-event': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-profile': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-group': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-merchant': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-product': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-service': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-task': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-quiz': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-badge': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-community': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-follow_us': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-bazelo_app': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-mission': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-brivano_plus': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-location': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-course': notBuilt('CommunityShareCatalogue', withParams),
  'community-share-job': notBuilt('CommunityShareCatalogue', withParams),
};
