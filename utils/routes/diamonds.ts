/*
 * Types the wallet, transfer and quiz screens for ScreenParams. Redeeming requires both an offer
 * and a merchant id, while scanning can start without params.
 */
import type { Id, NoParams } from './params';

export interface DiamondsParams {
  'community-wallet': NoParams;
  'community-send-diamonds': NoParams;
  'community-transfers': NoParams;
  'community-scan': { merchantId?: Id; offerId?: Id; manual?: boolean };
  'community-redeem': { offerId: Id; merchantId: Id; scanToken?: string };
  'community-history': NoParams;
  'community-quizzes': NoParams;
  'community-quiz-play': { quizId: Id };
}
