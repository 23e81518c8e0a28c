import { record } from '../../utils/json';
import type { RouteParams } from '../../utils/routes';
import type { SharingKey } from '../../utils/routes/sharing';
import { type Routes, screen, withForward, withParams } from './row';

/** Another mission starts afresh: nobody gives to the one that stood there before. */
const ofMission = { identity: ({ missionId, id }: RouteParams) => String(missionId || id) };

const catalogue = () => import('../../screens/sharing/ShareCatalogue');

/** The things of another kind are chosen from afresh. */
const ofKind = {
  identity: ({ shareType, conversationId }: RouteParams) => `${shareType}/${conversationId}`,
};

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
  'community-share-event': screen(catalogue, withParams, ofKind),
  'community-share-profile': screen(catalogue, withParams, ofKind),
  'community-share-group': screen(catalogue, withParams, ofKind),
  'community-share-merchant': screen(catalogue, withParams, ofKind),
  'community-share-product': screen(catalogue, withParams, ofKind),
  'community-share-service': screen(catalogue, withParams, ofKind),
  'community-share-task': screen(catalogue, withParams, ofKind),
  'community-share-quiz': screen(catalogue, withParams, ofKind),
  'community-share-badge': screen(catalogue, withParams, ofKind),
  'community-share-community': screen(catalogue, withParams, ofKind),
  'community-share-follow_us': screen(catalogue, withParams, ofKind),
  'community-share-bazelo_app': screen(catalogue, withParams, ofKind),
  'community-share-mission': screen(catalogue, withParams, ofKind),
  'community-share-brivano_plus': screen(catalogue, withParams, ofKind),
  'community-share-location': screen(catalogue, withParams, ofKind),
  'community-share-course': screen(catalogue, withParams, ofKind),
  'community-share-job': screen(catalogue, withParams, ofKind),
};
