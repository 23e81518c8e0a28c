/*
 * Ties the earnings route keys to their screens. Every loader is a function around import(), so a
 * screen's code is requested when that function runs, and a repeated call gets the module that was
 * already loaded.
 */
import type { EarningsParams } from '@/utils/routes/earnings';
import { type Screens, screen } from './row';

export const earningsScreens: Screens<EarningsParams> = {
  'tier-ladder': screen(() => import('@/screens/earnings/TierLadder')),
  'place-bid': screen(() => import('@/screens/earnings/PlaceBid')),
  'bid-submitted': screen(() => import('@/screens/earnings/BidSubmitted')),
  workspace: screen(() => import('@/screens/earnings/Workspace')),
  'time-log': screen(() => import('@/screens/earnings/TimeLog')),
  'approved-paid': screen(() => import('@/screens/earnings/ApprovedPaid')),
  earnings: screen(() => import('@/screens/earnings/Earnings')),
  'top-taskers': screen(() => import('@/screens/earnings/TopTaskers')),
  'employer-profile': screen(() => import('@/screens/earnings/EmployerProfile')),
};
