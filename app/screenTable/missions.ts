import type { MissionsParams } from '../../utils/routes/missions';
import { type Screens, screen, withForward, withParams } from './row';

export const missionsScreens: Screens<MissionsParams> = {
  'community-mission': screen(() => import('../../screens/missions/Mission'), withParams),
  'community-mission-create': screen(() => import('../../screens/missions/Create'), withForward),
  'community-mission-contribute': screen(
    () => import('../../screens/missions/Contribute'),
    withForward,
  ),
  'community-mission-release': screen(() => import('../../screens/missions/Release'), withForward),
};
