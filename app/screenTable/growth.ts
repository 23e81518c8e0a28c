import { text } from '../../utils/json';
import type { GrowthParams } from '../../utils/routes/growth';
import { type Frame, named, type Screens, screen, standard } from './row';

const withToken = (frame: Frame) => ({ ...standard(frame), token: text(frame.params.token) });

const friendQuizMine = () => import('../../screens/growth/FriendQuizMine');

export const growthScreens: Screens<GrowthParams> = {
  social: screen(() => import('../../screens/growth/Social'), standard),

  'refer-earn': screen(() => import('../../screens/growth/ReferEarn'), standard),

  ambassador: screen(() => import('../../screens/growth/Ambassador'), standard),

  'friend-quiz-create': screen(() => import('../../screens/growth/FriendQuizCreate'), standard),

  'friend-quiz-play': screen(() => import('../../screens/growth/FriendQuizPlay'), withToken),
  'friend-quiz-results': screen(
    () => import('../../screens/growth/FriendQuizResults'),
    (frame) => ({
      ...withToken(frame),
      justCreated: frame.params.justCreated === true,
    }),
  ),

  'friend-quiz-mine': screen(friendQuizMine, standard),
  'friend-quiz': screen(friendQuizMine, standard),

  spills: screen(() => import('../../screens/growth/SpillsHome'), standard),
  'spills-inbox': screen(() => import('../../screens/growth/SpillsInbox'), withToken),
  'spills-send': screen(() => import('../../screens/growth/SpillsSend'), withToken),

  dares: screen(() => import('../../screens/growth/Dares'), standard),
  'my-dares': screen(() => import('../../screens/growth/MyDares'), standard),
  'dare-respond': screen(() => import('../../screens/growth/DareRespond'), withToken),

  polls: screen(() => import('../../screens/growth/Polls'), named('pollId')),

  surveys: screen(() => import('../../screens/growth/Surveys'), standard),

  'agent-dashboard': screen(() => import('../../screens/growth/AgentDashboard'), standard),
  'agent-starter-pack': screen(() => import('../../screens/growth/AgentStarterPack'), standard),

  marketing: screen(() => import('../../screens/growth/Marketing'), standard),

  'host-leaderboard': screen(() => import('../../screens/growth/HostLeaderboard'), standard),

  referral: screen(() => import('../../screens/growth/Referral'), standard),
};
