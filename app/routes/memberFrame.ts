import type { MemberFrameKey } from '../../utils/routes';
import { type Routes, screen, standard } from './row';

export const memberFrameRoutes: Routes<MemberFrameKey> = {
  'community-home': screen('V1MemberHome', ({ go }) => ({ onNavigate: go })),
  'community-ask': screen('V1Assistant', standard),
  'community-notifications': screen('V1Notifications', standard),
  'community-all-screens': screen('V1AllScreens', standard),
};
