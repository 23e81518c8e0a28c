import type { RewardKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams } from './row';

export const rewardsRoutes: Routes<RewardKey> = {
  rewards: screen('RewardsScreen', standard),
  gifts: screen('GiftsScreen', standard),
  'share-gift': screen('ShareGiftScreen', standard),
  'share-card': screen('ShareCardViewScreen', withParams),
  'daily-challenge': screen('DailyChallengeScreen', standard),
  'daily-tasks': screen('DailyTasksScreen', standard),
  'gift-box': screen('GiftBoxScreen', standard),
  'reward-revealed': screen('RewardRevealedScreen', withParams),
  'gifts-hub': screen('GiftsHubScreen', standard),
  'send-gift': screen('SendGiftScreen', standard),
  'viral-landing': screen('ViralLandingScreen', withParams),
  streak: screen('StreakScreen', standard),
};
