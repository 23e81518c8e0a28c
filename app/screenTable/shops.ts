/*
 * Ties the shop pages to lazily loaded screens with the usual props.
 */
import type { ShopsParams } from '@/utils/routes/shops';
import { type Screens, screen } from './row';

/**
 * Both 'community' and 'community-merchants' use it, so switching keys keeps the screen's state.
 */
const shops = () => import('@/screens/shops/Merchants');

export const shopsScreens: Screens<ShopsParams> = {
  community: screen(shops),
  'community-merchants': screen(shops),
  'community-merchant': screen(() => import('@/screens/shops/Merchant')),
  'community-offer': screen(() => import('@/screens/shops/Offer')),
  'community-item': screen(() => import('@/screens/shops/Item')),
  'community-saved': screen(() => import('@/screens/shops/Saved')),
};
