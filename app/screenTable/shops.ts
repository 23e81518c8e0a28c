import type { ShopsParams } from '../../utils/routes/shops';
import { type Screens, screen, standard, withParams } from './row';

const shops = () => import('../../screens/shops/Merchants');

export const shopsScreens: Screens<ShopsParams> = {
  community: screen(shops, standard),
  'community-merchants': screen(shops, standard),
  'community-merchant': screen(() => import('../../screens/shops/Merchant'), withParams),
  'community-offer': screen(() => import('../../screens/shops/Offer'), withParams),
  'community-item': screen(() => import('../../screens/shops/Item'), withParams),
  'community-saved': screen(() => import('../../screens/shops/Saved'), standard),
};
