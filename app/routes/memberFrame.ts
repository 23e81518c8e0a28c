/*
 * Connects the member's home, assistant, notifications and screen directory to modules imported on
 * demand.
 */
import type { MemberFrameKey } from '../../utils/routes/memberFrame';
import { type Routes, screen, standard } from './row';

/**
 * The home row hands over go as onNavigate and nothing else, so it passes no onBack.
 */
export const memberFrameRoutes: Routes<MemberFrameKey> = {
  'community-home': screen(
    () => import('../../screens/home/MemberHome'),
    ({ go }) => ({ onNavigate: go }),
  ),
  'community-ask': screen(() => import('../../screens/assistant/Assistant'), standard),
  'community-notifications': screen(
    () => import('../../screens/notifications/Notifications'),
    standard,
  ),
  'community-all-screens': screen(() => import('../../screens/directory/AllScreens'), standard),
};
