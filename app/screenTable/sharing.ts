/*
 * Ties the sharing pages to their screens. Most keys open the same catalogue, one key for each
 * kind of thing to share, so a new kind needs a key in `SharingParams` and a row here.
 */
import type { SharingParams } from '@/utils/routes/sharing';
import { type Screens, screen } from './row';

/**
 * One function for all these keys, so that they share a component.
 */
const catalogue = () => import('@/screens/sharing/ShareCatalogue');

/**
 * The review screen is a named export of the catalogue's module, which keeps their common code
 * together. `screen` expects it as `default`.
 */
const review = async () => ({ default: (await catalogue()).ShareReview });

export const sharingScreens: Screens<SharingParams> = {
  'community-gifts': screen(() => import('@/screens/sharing/Gifts')),
  'community-gift-send': screen(() => import('@/screens/sharing/GiftSend')),
  'community-share-review': screen(review),
  'community-jobs': screen(() => import('@/screens/sharing/Jobs')),
  'community-share-event': screen(catalogue),
  'community-share-profile': screen(catalogue),
  'community-share-group': screen(catalogue),
  'community-share-merchant': screen(catalogue),
  'community-share-product': screen(catalogue),
  'community-share-service': screen(catalogue),
  'community-share-task': screen(catalogue),
  'community-share-quiz': screen(catalogue),
  'community-share-badge': screen(catalogue),
  'community-share-community': screen(catalogue),
  'community-share-follow_us': screen(catalogue),
  'community-share-bazelo_app': screen(catalogue),
  'community-share-mission': screen(catalogue),
  'community-share-brivano_plus': screen(catalogue),
  'community-share-location': screen(catalogue),
  'community-share-course': screen(catalogue),
  'community-share-job': screen(catalogue),
};
