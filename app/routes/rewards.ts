import type { RewardKey } from '../../utils/routes/rewards';
import { notBuilt, type Routes, standard, withParams } from './row';

export const rewardsRoutes: Routes<RewardKey> = {
  rewards: notBuilt('RewardsScreen', standard),

  gifts: notBuilt('GiftsScreen', standard),

  'share-gift': notBuilt('ShareGiftScreen', standard),

  'share-card': notBuilt('ShareCardViewScreen', withParams),

  'daily-challenge': notBuilt('DailyChallengeScreen', standard),

  'daily-tasks': notBuilt('DailyTasksScreen', standard),

  'gift-box': notBuilt('GiftBoxScreen', standard),
  'reward-revealed': notBuilt('RewardRevealedScreen', withParams),

  'gifts-hub': notBuilt('GiftsHubScreen', standard),

  'send-gift': notBuilt('SendGiftScreen', standard),

  'viral-landing': notBuilt('ViralLandingScreen', withParams),

  streak: notBuilt('StreakScreen', standard),
};
