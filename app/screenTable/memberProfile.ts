/*
 * Ties the pages about another member to lazily loaded screens, which read what they need from the
 * usual props.
 */
import type { MemberProfileParams } from '@/utils/routes/memberProfile';
import { type Screens, screen } from './row';

export const memberProfileScreens: Screens<MemberProfileParams> = {
  'community-member': screen(() => import('@/screens/memberProfile/Member')),
  'community-gallery': screen(() => import('@/screens/memberProfile/Gallery')),
  'community-member-info': screen(() => import('@/screens/memberProfile/Info')),
};
