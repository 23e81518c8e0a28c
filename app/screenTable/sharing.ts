import type { SharingParams } from '../../utils/routes/sharing';
import { type Screens, screen, withForward, withParams } from './row';

const catalogue = () => import('../../screens/sharing/ShareCatalogue');

export const sharingScreens: Screens<SharingParams> = {
  'community-gifts': screen(() => import('../../screens/sharing/Gifts'), withParams),
  'community-gift-send': screen(() => import('../../screens/sharing/GiftSend'), withForward),
  'community-share-review': screen(() => import('../../screens/sharing/ShareReview'), withParams),
  'community-jobs': screen(() => import('../../screens/sharing/Jobs'), withParams),
  'community-share-event': screen(catalogue, withParams),
  'community-share-profile': screen(catalogue, withParams),
  'community-share-group': screen(catalogue, withParams),
  'community-share-merchant': screen(catalogue, withParams),
  'community-share-product': screen(catalogue, withParams),
  'community-share-service': screen(catalogue, withParams),
  'community-share-task': screen(catalogue, withParams),
  'community-share-quiz': screen(catalogue, withParams),
  'community-share-badge': screen(catalogue, withParams),
  'community-share-community': screen(catalogue, withParams),
  'community-share-follow_us': screen(catalogue, withParams),
  'community-share-bazelo_app': screen(catalogue, withParams),
  'community-share-mission': screen(catalogue, withParams),
  'community-share-brivano_plus': screen(catalogue, withParams),
  'community-share-location': screen(catalogue, withParams),
  'community-share-course': screen(catalogue, withParams),
  'community-share-job': screen(catalogue, withParams),
};
