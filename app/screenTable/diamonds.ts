/*
 * Ties the diamond route keys to lazily imported screens, from the wallet and transfers to the
 * quizzes. No row sets options, so what a screen receives doesn't depend on anything written in
 * this table.
 */
import type { DiamondsParams } from '@/utils/routes/diamonds';
import { type Screens, screen } from './row';

export const diamondsScreens: Screens<DiamondsParams> = {
  'community-wallet': screen(() => import('@/screens/diamonds/Wallet')),
  'community-send-diamonds': screen(() => import('@/screens/diamonds/Send')),
  'community-transfers': screen(() => import('@/screens/diamonds/Transfers')),
  'community-scan': screen(() => import('@/screens/diamonds/Scan')),
  'community-redeem': screen(() => import('@/screens/diamonds/Redeem')),
  'community-history': screen(() => import('@/screens/diamonds/History')),
  'community-quizzes': screen(() => import('@/screens/diamonds/Quizzes')),
  'community-quiz-play': screen(() => import('@/screens/diamonds/QuizPlay')),
};
