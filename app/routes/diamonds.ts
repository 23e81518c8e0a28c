import type { DiamondKey } from '../../utils/routes';
import { type Routes, screen, standard, withDiamonds, withParams } from './row';

export const diamondsRoutes: Routes<DiamondKey> = {
  'community-wallet': screen('V1Wallet', standard),
  'community-send-diamonds': screen('V1SendDiamonds', standard),
  'community-transfers': screen('V1Transfers', standard),
  'community-scan': screen('V1Scan', withParams),
  'community-redeem': screen('V1Redeem', withDiamonds),
  'community-history': screen('V1History', standard),
  'community-quizzes': screen('V1Quizzes', standard),
  'community-quiz-play': screen('V1QuizPlay', withParams),
};
