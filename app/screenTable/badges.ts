import type { BadgesParams } from '../../utils/routes/badges';
import { type Screens, screen, standard, withParams, withParamsAndBalance } from './row';

export const badgesScreens: Screens<BadgesParams> = {
  badges: screen(() => import('../../screens/badges/Badges'), standard),
  'badge-detail': screen(() => import('../../screens/badges/BadgeDetail'), withParams),
  'badge-test': screen(() => import('../../screens/badges/BadgeTest'), withParams),
  'badge-purchase': screen(
    () => import('../../screens/badges/BadgePurchase'),
    withParamsAndBalance,
  ),
  'badge-earned': screen(() => import('../../screens/badges/BadgeEarned'), withParams),
};
