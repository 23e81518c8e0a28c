/*
 * Lists the diamond keys, all as notBuilt rows, so no screen module is imported here.
 */
import type { DiamondKey } from '../../utils/routes';
import { notBuilt, type Routes, standard, withDiamonds, withParams } from './row';

/**
 * Scanning and quiz play take withParams, redeeming takes withDiamonds, and the others need just
 * standard.
 */
export const diamondsRoutes: Routes<DiamondKey> = {
  'community-wallet': notBuilt('V1Wallet', standard),
  'community-send-diamonds': notBuilt('V1SendDiamonds', standard),
  'community-transfers': notBuilt('V1Transfers', standard),
  'community-scan': notBuilt('V1Scan', withParams),
  'community-redeem': notBuilt('V1Redeem', withDiamonds),
  'community-history': notBuilt('V1History', standard),
  'community-quizzes': notBuilt('V1Quizzes', standard),
  'community-quiz-play': notBuilt('V1QuizPlay', withParams),
};
