/*
 * Ties each sharing route key to a screen and to the function that draws its props from the frame.
 * The screens are passed as functions around import(), so building this table requests none of
 * them; a module is fetched when its function is first called. Rows with withParams give their
 * screen onNavigate, onBack and the route's params.
 */
import type { SharingKey } from '../../utils/routes/sharing';
import { type Routes, screen, withForward, withParams } from './row';

/**
 * One loader for the run of keys from 'community-share-event' to 'community-share-job', so they
 * all share one module. 'community-share-review' stays outside it with a screen of its own.
 */
const catalogue = () => import('../../screens/sharing/ShareCatalogue');

/**
 * Routes is a Record over SharingKey, so a key without a row fails the type check, as does a row
 * for an unknown key.
 */
export const sharingRoutes: Routes<SharingKey> = {
  'community-gifts': screen(() => import('../../screens/sharing/Gifts'), withParams),
  'community-gift-send': screen(() => import('../../screens/sharing/GiftSend'), withForward),
  'community-share-review': screen(() => import('../../screens/sharing/ShareReview'), withParams),
  'community-mission': screen(() => import('../../screens/missions/Mission'), withParams),
  'community-jobs': screen(() => import('../../screens/sharing/Jobs'), withParams),
  'community-mission-create': screen(() => import('../../screens/missions/Create'), withForward),
  'community-mission-contribute': screen(
    () => import('../../screens/missions/Contribute'),
    withForward,
  ),
  'community-mission-release': screen(() => import('../../screens/missions/Release'), withForward),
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
