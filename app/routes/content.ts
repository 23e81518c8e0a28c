import type { ContentKey } from '../../utils/routes/content';
import { notBuilt, type Routes, standard, withParams, withRecorder } from './row';

export const contentRoutes: Routes<ContentKey> = {
  'community-earn': notBuilt('EarnHub', standard),

  'community-chat-bonus': notBuilt('V1ChatBonus', standard),

  'community-engagement': notBuilt('V1Engagement', standard),

  'community-creator-submit': notBuilt('V1CreatorSubmit', standard),

  events: notBuilt('EventsScreen', standard),

  'event-detail': notBuilt('EventDetailScreen', standard),

  'event-leaderboard': notBuilt('EventLeaderboardScreen', ({ back }) => ({ onBack: back })),

  'flash-challenge': notBuilt('FlashChallengeScreen', standard),

  learn: notBuilt('LearnScreen', standard),

  'learn-video': notBuilt('VideoDetailScreen', withParams),

  'news-page': notBuilt('NewsScreen', standard),
  news: notBuilt('NewsScreen', standard),

  'blog-detail': notBuilt('BlogDetailScreen', withRecorder),

  'creator-tips': notBuilt('CreatorTipsScreen', standard),

  industries: notBuilt('IndustriesScreen', standard),

  'transformation-stories': notBuilt('TransformationStoriesScreen', standard),
};
