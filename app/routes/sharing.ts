import { record } from '../../utils/json';
import type { RouteParams, SharingKey } from '../../utils/routes';
import { type Routes, screen, withForward, withParams } from './row';

/** Another mission starts afresh: nobody gives to the one that stood there before. */
const ofMission = { identity: ({ missionId, id }: RouteParams) => String(missionId || id) };

/** The things of another kind are chosen from afresh. */
const shareable = screen(() => import('../../screens/sharing/ShareCatalogue'), withParams, {
  identity: ({ shareType, conversationId }) => [shareType, conversationId].join('/'),
});

export const sharingRoutes: Routes<SharingKey> = {
  'community-gifts': screen(() => import('../../screens/sharing/Gifts'), withParams),
  'community-gift-send': screen(() => import('../../screens/sharing/GiftSend'), withForward, {
    identity: ({ giftId, conversationId }) => [giftId, conversationId].join('/'),
  }),
  'community-share-review': screen(() => import('../../screens/sharing/ShareReview'), withParams, {
    identity: ({ shareType, item }) => [shareType, record(item).id].join('/'),
  }),
  'community-mission': screen(
    () => import('../../screens/missions/Mission'),
    withParams,
    ofMission,
  ),
  'community-jobs': screen(() => import('../../screens/sharing/Jobs'), withParams, {
    identity: ({ id }) => String(id),
  }),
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
  'community-share-event': shareable,
  'community-share-profile': shareable,
  'community-share-group': shareable,
  'community-share-merchant': shareable,
  'community-share-product': shareable,
  'community-share-service': shareable,
  'community-share-task': shareable,
  'community-share-quiz': shareable,
  'community-share-badge': shareable,
  'community-share-community': shareable,
  'community-share-follow_us': shareable,
  'community-share-bazelo_app': shareable,
  'community-share-mission': shareable,
  'community-share-brivano_plus': shareable,
  'community-share-location': shareable,
  'community-share-course': shareable,
  'community-share-job': shareable,
};
