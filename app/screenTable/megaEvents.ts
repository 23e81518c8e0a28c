/*
 * Ties the event pages to lazily loaded screens. No row has options, so the screens get the usual
 * props, and start again when their params change.
 */
import type { MegaEventsParams } from '@/utils/routes/megaEvents';
import { type Screens, screen } from './row';

export const megaEventsScreens: Screens<MegaEventsParams> = {
  events: screen(() => import('@/screens/megaEvents/Events')),
  'event-detail': screen(() => import('@/screens/megaEvents/EventDetail')),
  'event-leaderboard': screen(() => import('@/screens/megaEvents/EventLeaderboard')),
  'flash-challenge': screen(() => import('@/screens/megaEvents/FlashChallenge')),
};
