import type { BonusesParams } from '../../utils/routes/bonuses';
import { type Screens, screen, standard, withBalance } from './row';

export const bonusesScreens: Screens<BonusesParams> = {
  'community-earn': screen(() => import('../../screens/bonuses/EarnHub'), standard),

  'community-chat-bonus': screen(() => import('../../screens/bonuses/ChatBonus'), withBalance),

  'community-engagement': screen(() => import('../../screens/bonuses/Engagement'), standard),

  'community-creator-submit': screen(() => import('../../screens/bonuses/CreatorSubmit'), standard),
};
