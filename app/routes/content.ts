/*
 * Connects the bonus, event, learning and reading keys to screens that are imported on demand.
 * Most rows use a shared props function as it is; the blog page gets one built here, which adds a
 * recording callback to its params.
 */
import { offerRecorder } from '../../services/recording';
import type { ContentKey } from '../../utils/routes/content';
import { type Frame, type Routes, screen, standard, withBalance, withParams } from './row';

/**
 * Passes offerRecorder itself without calling it, so nothing is offered until the screen calls
 * onRecReady. It follows the spread, so a property of that name coming from withParams can't
 * replace it.
 */
const withOfferedRecorder = (frame: Frame) => ({
  ...withParams(frame),
  onRecReady: offerRecorder,
});

/**
 * The news and news-page keys open the same module with the same props function. The
 * event-leaderboard row gets onBack and nothing else from its frame.
 */
export const contentRoutes: Routes<ContentKey> = {
  'community-earn': screen(() => import('../../screens/bonuses/EarnHub'), standard),

  'community-chat-bonus': screen(() => import('../../screens/bonuses/ChatBonus'), withBalance),

  'community-engagement': screen(() => import('../../screens/bonuses/Engagement'), standard),

  'community-creator-submit': screen(() => import('../../screens/bonuses/CreatorSubmit'), standard),

  events: screen(() => import('../../screens/megaEvents/Events'), standard),

  'event-detail': screen(() => import('../../screens/megaEvents/EventDetail'), standard),

  'event-leaderboard': screen(
    () => import('../../screens/megaEvents/EventLeaderboard'),
    ({ back }) => ({ onBack: back }),
  ),

  'flash-challenge': screen(() => import('../../screens/megaEvents/FlashChallenge'), standard),

  learn: screen(() => import('../../screens/watching/Learn'), standard),

  'learn-video': screen(() => import('../../screens/watching/LearnVideo'), withParams),

  'news-page': screen(() => import('../../screens/reading/News'), standard),
  news: screen(() => import('../../screens/reading/News'), standard),

  'blog-detail': screen(() => import('../../screens/reading/BlogDetail'), withOfferedRecorder),

  'creator-tips': screen(() => import('../../screens/reading/CreatorTips'), standard),

  industries: screen(() => import('../../screens/reading/Industries'), standard),

  'transformation-stories': screen(() => import('../../screens/reading/Stories'), standard),
};
