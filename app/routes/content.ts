import type { ContentKey } from '../../utils/routes';
import { type Routes, screen, standard, withParams, withRecorder } from './row';

export const contentRoutes: Routes<ContentKey> = {
  'community-earn': screen('EarnHub', standard),
  'community-chat-bonus': screen('V1ChatBonus', standard),
  'community-engagement': screen('V1Engagement', standard),
  'community-creator-submit': screen('V1CreatorSubmit', standard),
  events: screen('EventsScreen', standard),
  'event-detail': screen('EventDetailScreen', standard),
  'event-leaderboard': screen('EventLeaderboardScreen', ({ back }) => ({ onBack: back })),
  'flash-challenge': screen('FlashChallengeScreen', standard),
  learn: screen('LearnScreen', standard),
  'learn-video': screen('VideoDetailScreen', withParams),
  'news-page': screen('NewsScreen', standard),
  news: screen('NewsScreen', standard),
  'blog-detail': screen('BlogDetailScreen', withRecorder),
  'creator-tips': screen('CreatorTipsScreen', standard),
  industries: screen('IndustriesScreen', standard),
  'transformation-stories': screen('TransformationStoriesScreen', standard),
};
