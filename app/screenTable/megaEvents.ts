import type { MegaEventsParams } from '../../utils/routes/megaEvents';
import { type Screens, screen, standard } from './row';

export const megaEventsScreens: Screens<MegaEventsParams> = {
  events: screen(() => import('../../screens/megaEvents/Events'), standard),

  'event-detail': screen(() => import('../../screens/megaEvents/EventDetail'), standard),

  'event-leaderboard': screen(
    () => import('../../screens/megaEvents/EventLeaderboard'),
    ({ back }) => ({ onBack: back }),
  ),

  'flash-challenge': screen(() => import('../../screens/megaEvents/FlashChallenge'), standard),
};
