/*
 * Ties the bonus route keys to their screens, each wrapped in a function so that building the
 * table imports none of them.
 */
import type { BonusesParams } from '@/utils/routes/bonuses';
import { type Screens, screen } from './row';

export const bonusesScreens: Screens<BonusesParams> = {
  'community-earn': screen(() => import('@/screens/bonuses/EarnHub')),
  'community-chat-bonus': screen(() => import('@/screens/bonuses/ChatBonus')),
  'community-engagement': screen(() => import('@/screens/bonuses/Engagement')),
  'community-creator-submit': screen(() => import('@/screens/bonuses/CreatorSubmit')),
};
