import type { GrowthKey } from '../../utils/routes';
import { type Frame, type Routes, screen, standard } from './row';

const withToken = (frame: Frame) => ({ ...standard(frame), token: frame.params.token ?? '' });

export const growthRoutes: Routes<GrowthKey> = {
  social: screen('SocialScreen', standard),
  'refer-earn': screen('ReferEarnScreen', standard),
  ambassador: screen('AmbassadorScreen', standard),
  'friend-quiz-create': screen('FriendQuizCreateScreen', standard),
  'friend-quiz-play': screen('FriendQuizPlayScreen', withToken),
  'friend-quiz-results': screen('FriendQuizResultsScreen', (frame) => ({
    ...withToken(frame),
    justCreated: frame.params.justCreated,
  })),
  'friend-quiz-mine': screen('FriendQuizMineScreen', standard),
  'friend-quiz': screen('FriendQuizMineScreen', standard),
  spills: screen('SpillsHomeScreen', standard),
  'spills-inbox': screen('SpillsInboxScreen', withToken),
  'spills-send': screen('SpillsSendScreen', withToken),
  dares: screen('DaresScreen', standard),
  'my-dares': screen('MyDaresScreen', standard),
  'dare-respond': screen('DareRespondScreen', withToken),
  polls: screen('PollsScreen', standard),
  surveys: screen('SurveysScreen', standard),
  'agent-dashboard': screen('AgentDashboardScreen', standard),
  'agent-starter-pack': screen('AgentStarterPackScreen', standard),
  marketing: screen('MarketingScreen', standard),
  'host-leaderboard': screen('HostLeaderboardScreen', standard),
};
