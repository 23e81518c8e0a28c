import type { MemberProfileParams } from '../../utils/routes/memberProfile';
import { type Screens, screen, withParams } from './row';

export const memberProfileScreens: Screens<MemberProfileParams> = {
  'community-member': screen(() => import('../../screens/memberProfile/Member'), withParams),
  'community-gallery': screen(() => import('../../screens/memberProfile/Gallery'), withParams),
  'community-member-info': screen(() => import('../../screens/memberProfile/Info'), withParams),
};
