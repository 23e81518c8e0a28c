import type { RewardsParams } from '../../utils/routes/rewards';
import { type Screens, screen, standard, withParams } from './row';

export const rewardsScreens: Screens<RewardsParams> = {
  rewards: screen(() => import('../../screens/rewards/Rewards'), standard),

  gifts: screen(() => import('../../screens/rewards/Gifts'), standard),

  'share-gift': screen(() => import('../../screens/rewards/ShareGift'), standard),

  'share-card': screen(() => import('../../screens/rewards/ShareCardView'), withParams),

  'daily-challenge': screen(() => import('../../screens/rewards/DailyChallenge'), standard),

  'daily-tasks': screen(() => import('../../screens/rewards/DailyTasks'), standard),

  'gift-box': screen(() => import('../../screens/rewards/GiftBox'), standard),
  'reward-revealed': screen(() => import('../../screens/rewards/RewardRevealed'), withParams),

  'gifts-hub': screen(() => import('../../screens/rewards/GiftsHub'), standard),

  'send-gift': screen(() => import('../../screens/rewards/SendGift'), standard),

  'viral-landing': screen(() => import('../../screens/rewards/ViralLanding'), withParams),

  streak: screen(() => import('../../screens/rewards/Streak'), standard),
};
