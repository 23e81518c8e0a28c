import type { RouteParams } from '../../utils/routes';
import type { QuizParams } from '../../utils/routes/quiz';
import { quizDetail, quizHub, quizPlay, quizResult, useWalletBalance } from './quizProps';
import {
  named,
  onward,
  type Screens,
  screen,
  standard,
  withBalance,
  withParams,
  withParamsAndBalance,
} from './row';

const catalogue = () => import('../../screens/quiz/Explore');

const quickPlay = () => import('../../screens/quiz/QuickPlay');

const liveShows = () => import('../../screens/quiz/LiveShows');

const ofShow = ({ quiz_id, quizId }: RouteParams) => String(quiz_id || quizId);

export const quizScreens: Screens<QuizParams> = {
  explore: screen(catalogue, onward),
  categories: screen(catalogue, onward),
  search: screen(catalogue, onward),

  quiz: screen(() => import('../../screens/quiz/QuizHub'), quizHub),

  'quiz-detail': screen(() => import('../../screens/quiz/QuizDetail'), quizDetail, {
    useLive: useWalletBalance,
  }),

  'pay-entry': screen(
    () => import('../../screens/quiz/PayEntry'),
    (frame) => ({
      ...withBalance(frame),
      quiz: frame.params.quiz,
    }),
  ),

  'ready-room': screen(
    () => import('../../screens/quiz/ReadyRoom'),
    named('configId', 'categoryName', 'entryFee', 'quizData'),
  ),

  'quiz-play': screen(() => import('../../screens/quiz/QuizPlay'), quizPlay),

  'quiz-result': screen(() => import('../../screens/quiz/QuizResult'), quizResult, {
    tells: { of: 'score', otherwise: 'quiz' },
  }),

  'quick-play': screen(quickPlay, standard),
  'flash-challenges': screen(quickPlay, standard),
  pools: screen(() => import('../../screens/quiz/Pools'), standard),

  'pool-play': screen(() => import('../../screens/quiz/PoolPlay'), withParamsAndBalance, {
    identity: ({ poolId }) => String(poolId),
  }),

  'pool-results': screen(() => import('../../screens/quiz/PoolResults'), withParams, {
    tells: { of: 'poolId', otherwise: 'pools' },
  }),

  'live-quiz': screen(liveShows, standard),
  'live-quiz-listing': screen(liveShows, standard),
  'live-quiz-room': screen(() => import('../../screens/quiz/LiveRoom'), withParams, {
    identity: ofShow,
  }),

  'live-quiz-host': screen(() => import('../../screens/quiz/LiveHost'), withParams, {
    identity: ofShow,
  }),
};
