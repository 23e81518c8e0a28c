/*
 * Lists the reward keys: the rewards page, daily challenge, daily tasks and streak import their
 * screens on demand, and the gift and sharing keys are notBuilt rows with a name.
 */
import type { RewardKey } from '../../utils/routes/rewards';
import { notBuilt, type Routes, screen, standard, withParams } from './row';

/**
 * Among the notBuilt rows, share-card, reward-revealed and viral-landing take withParams; the
 * others take standard.
 */
export const rewardsRoutes: Routes<RewardKey> = {
  rewards: screen(() => import('../../screens/rewards/Rewards'), standard),

  gifts: notBuilt('GiftsScreen', standard),

  'share-gift': notBuilt('ShareGiftScreen', standard),

  'share-card': notBuilt('ShareCardViewScreen', withParams),

  'daily-challenge': screen(() => import('../../screens/rewards/DailyChallenge'), standard),

  'daily-tasks': screen(() => import('../../screens/rewards/DailyTasks'), standard),

  'gift-box': notBuilt('GiftBoxScreen', standard),
  'reward-revealed': notBuilt('RewardRevealedScreen', withParams),

  'gifts-hub': notBuilt('GiftsHubScreen', standard),

  'send-gift': notBuilt('SendGiftScreen', standard),

  'viral-landing': notBuilt('ViralLandingScreen', withParams),

  streak: screen(() => import('../../screens/rewards/Streak'), standard),
};
