import type { EarningsParams } from '../../utils/routes/earnings';
import { type Screens, screen, standard, withParams } from './row';

export const earningsScreens: Screens<EarningsParams> = {
  'tier-ladder': screen(() => import('../../screens/earnings/TierLadder'), standard),
  'place-bid': screen(() => import('../../screens/earnings/PlaceBid'), standard),
  'bid-submitted': screen(() => import('../../screens/earnings/BidSubmitted'), standard),
  workspace: screen(() => import('../../screens/earnings/Workspace'), standard),
  'time-log': screen(() => import('../../screens/earnings/TimeLog'), standard),
  'approved-paid': screen(() => import('../../screens/earnings/ApprovedPaid'), standard),
  earnings: screen(() => import('../../screens/earnings/Earnings'), standard),
  'top-taskers': screen(() => import('../../screens/earnings/TopTaskers'), standard),
  'employer-profile': screen(() => import('../../screens/earnings/EmployerProfile'), withParams),
};
