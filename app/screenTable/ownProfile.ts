import type { OwnProfileParams } from '../../utils/routes/ownProfile';
import { type Screens, screen, standard } from './row';

export const ownProfileScreens: Screens<OwnProfileParams> = {
  'community-profile': screen(() => import('../../screens/ownProfile/Profile'), standard),
  'community-edit-profile': screen(() => import('../../screens/ownProfile/EditProfile'), standard),
  'community-settings': screen(() => import('../../screens/ownProfile/Settings'), standard),
  'community-blocked': screen(() => import('../../screens/ownProfile/Blocked'), standard),
};
