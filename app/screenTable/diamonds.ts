import type { DiamondsParams } from '../../utils/routes/diamonds';
import { type Screens, screen, standard, withParams, withParamsAndBalance } from './row';

export const diamondsScreens: Screens<DiamondsParams> = {
  'community-wallet': screen(() => import('../../screens/diamonds/Wallet'), standard),
  'community-send-diamonds': screen(() => import('../../screens/diamonds/Send'), standard),
  'community-transfers': screen(() => import('../../screens/diamonds/Transfers'), standard),
  'community-scan': screen(() => import('../../screens/diamonds/Scan'), withParams),
  'community-redeem': screen(() => import('../../screens/diamonds/Redeem'), withParamsAndBalance),
  'community-history': screen(() => import('../../screens/diamonds/History'), standard),
  'community-quizzes': screen(() => import('../../screens/diamonds/Quizzes'), standard),
  'community-quiz-play': screen(() => import('../../screens/diamonds/QuizPlay'), withParams),
};
