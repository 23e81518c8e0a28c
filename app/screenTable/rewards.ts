/*
 * Ties the pages for rewards, gifts, daily tasks and streaks to lazily loaded screens. Every row
 * has its own import function and no options, so no two keys share a screen or its state, and each
 * screen reads its params from the usual props.
 */
import type { RewardsParams } from '@/utils/routes/rewards';
import { type Screens, screen } from './row';

export const rewardsScreens: Screens<RewardsParams> = {
  rewards: screen(() => import('@/screens/rewards/Rewards')),
  gifts: screen(() => import('@/screens/rewards/Gifts')),
  'share-gift': screen(() => import('@/screens/rewards/ShareGift')),
  'share-card': screen(() => import('@/screens/rewards/ShareCardView')),
  'daily-challenge': screen(() => import('@/screens/rewards/DailyChallenge')),
  'daily-tasks': screen(() => import('@/screens/rewards/DailyTasks')),
  'gift-box': screen(() => import('@/screens/rewards/GiftBox')),
  'reward-revealed': screen(() => import('@/screens/rewards/RewardRevealed')),
  'gifts-hub': screen(() => import('@/screens/rewards/GiftsHub')),
  'send-gift': screen(() => import('@/screens/rewards/SendGift')),
  'viral-landing': screen(() => import('@/screens/rewards/ViralLanding')),
  streak: screen(() => import('@/screens/rewards/Streak')),
};
