import type { Id, None } from './params';

export interface DiamondsParams {
  'community-wallet': None;
  'community-send-diamonds': None;
  'community-transfers': None;
  'community-scan': { merchantId?: Id; offerId?: Id; manual?: boolean };
  'community-redeem': { offerId: Id; merchantId: Id; scanToken?: string };
  'community-history': None;
  'community-quizzes': None;
  'community-quiz-play': { quizId: Id };
}
