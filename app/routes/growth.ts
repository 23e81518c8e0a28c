/*
 * Connects the growth keys to rows, some importing a screen and others notBuilt with a name. Pages
 * that open on one quiz, spill or dare get their token from the params through a shared helper.
 */
import type { GrowthKey } from '../../utils/routes/growth';
import { type Frame, notBuilt, type Routes, screen, standard } from './row';

/**
 * The screen gets an empty string instead of undefined when the params hold no token, so it can
 * treat the prop as present.
 */
const withToken = (frame: Frame) => ({ ...standard(frame), token: frame.params.token ?? '' });

/**
 * The friend-quiz-results row builds on withToken and adds justCreated without a default, so that
 * prop is undefined when the param is absent. Both friend-quiz and friend-quiz-mine name the same
 * screen.
 */
export const growthRoutes: Routes<GrowthKey> = {
  social: notBuilt('SocialScreen', standard),

  'refer-earn': screen(() => import('../../screens/growth/ReferEarn'), standard),

  ambassador: screen(() => import('../../screens/growth/Ambassador'), standard),

  'friend-quiz-create': notBuilt('FriendQuizCreateScreen', standard),

  'friend-quiz-play': notBuilt('FriendQuizPlayScreen', withToken),
  'friend-quiz-results': notBuilt('FriendQuizResultsScreen', (frame) => ({
    ...withToken(frame),
    justCreated: frame.params.justCreated,
  })),

  'friend-quiz-mine': notBuilt('FriendQuizMineScreen', standard),
  'friend-quiz': notBuilt('FriendQuizMineScreen', standard),

  spills: notBuilt('SpillsHomeScreen', standard),
  'spills-inbox': notBuilt('SpillsInboxScreen', withToken),
  'spills-send': notBuilt('SpillsSendScreen', withToken),

  dares: notBuilt('DaresScreen', standard),
  'my-dares': notBuilt('MyDaresScreen', standard),
  'dare-respond': notBuilt('DareRespondScreen', withToken),

  polls: notBuilt('PollsScreen', standard),

  surveys: screen(() => import('../../screens/growth/Surveys'), standard),

  'agent-dashboard': screen(() => import('../../screens/growth/AgentDashboard'), standard),
  'agent-starter-pack': screen(() => import('../../screens/growth/AgentStarterPack'), standard),

  marketing: screen(() => import('../../screens/growth/Marketing'), standard),

  'host-leaderboard': screen(() => import('../../screens/growth/HostLeaderboard'), standard),
};
