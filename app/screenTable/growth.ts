/*
 * Ties the page keys of the growth area to screens that load on demand. `screen` turns each import
 * function into a row, and the options decide which params reach the screen as props.
 * `Screens<GrowthParams>` makes the compiler ask for a row for every key of `GrowthParams`.
 */
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import type { GrowthParams } from '@/utils/routes/growth';
import { type Screens, screen } from './row';

/**
 * For screens that take a `token` prop instead of reading `params`. The param passes through
 * `text` first, as it may come from a link.
 */
const tokenProps = { props: ({ params }: ScreenProps) => ({ token: text(params.token) }) };

/**
 * Kept in a constant because `screen` looks screens up by the function itself. Two inline arrows
 * with the same path would give two separate screens.
 */
const friendQuizMine = () => import('@/screens/growth/FriendQuizMine');

export const growthScreens: Screens<GrowthParams> = {
  social: screen(() => import('@/screens/growth/Social'), { isWide: true }),
  'refer-earn': screen(() => import('@/screens/growth/ReferEarn')),
  ambassador: screen(() => import('@/screens/growth/Ambassador')),
  'friend-quiz-create': screen(() => import('@/screens/growth/FriendQuizCreate')),
  'friend-quiz-play': screen(() => import('@/screens/growth/FriendQuizPlay'), tokenProps),
  'friend-quiz-results': screen(() => import('@/screens/growth/FriendQuizResults'), {
    // `justCreated` must be the boolean true. The string 'true' or a missing param gives false.
    props: ({ params }) => ({
      token: text(params.token),
      justCreated: params.justCreated === true,
    }),
  }),
  'friend-quiz-mine': screen(friendQuizMine),
  'friend-quiz': screen(friendQuizMine),
  spills: screen(() => import('@/screens/growth/SpillsHome')),
  'spills-inbox': screen(() => import('@/screens/growth/SpillsInbox'), tokenProps),
  'spills-send': screen(() => import('@/screens/growth/SpillsSend'), tokenProps),
  dares: screen(() => import('@/screens/growth/Dares')),
  'my-dares': screen(() => import('@/screens/growth/MyDares')),
  'dare-respond': screen(() => import('@/screens/growth/DareRespond'), tokenProps),
  polls: screen(() => import('@/screens/growth/Polls'), {
    props: ({ params }) => ({ pollId: params.pollId }),
  }),
  surveys: screen(() => import('@/screens/growth/Surveys')),
  'agent-dashboard': screen(() => import('@/screens/growth/AgentDashboard')),
  'agent-starter-pack': screen(() => import('@/screens/growth/AgentStarterPack')),
  marketing: screen(() => import('@/screens/growth/Marketing')),
  'host-leaderboard': screen(() => import('@/screens/growth/HostLeaderboard')),
  referral: screen(() => import('@/screens/growth/Referral')),
};
