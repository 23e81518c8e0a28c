/*
 * Ties the quiz pages to their screens, with the longer prop functions kept in `quizProps`. A paid
 * round passes from 'quiz-detail' to 'pay-entry', and 'quiz-play' ends by going forward to
 * 'quiz-result'. Result pages name a param that they need, and another page to open without it.
 */
import type { RouteParams } from '@/utils/routes';
import type { QuizParams } from '@/utils/routes/quiz';
import { quizDetail, quizHub, quizPlay, quizResult } from './quizProps';
import { type Screens, screen } from './row';

/**
 * Explore, categories and search share this function, so a member who moves between them stays on
 * one screen with its state.
 */
const catalogue = () => import('@/screens/quiz/Explore');

const quickPlay = () => import('@/screens/quiz/QuickPlay');

const liveShows = () => import('@/screens/quiz/LiveShows');

/**
 * Accepts either spelling of the id, and `quiz_id` wins if it isn't empty. Other params may change
 * without restarting a live show.
 */
const identifyShow = ({ quiz_id, quizId }: RouteParams) => String(quiz_id || quizId);

export const quizScreens: Screens<QuizParams> = {
  explore: screen(catalogue, { isWide: true }),
  categories: screen(catalogue, { isWide: true }),
  search: screen(catalogue, { isWide: true }),
  quiz: screen(() => import('@/screens/quiz/QuizHub'), { props: quizHub, isWide: true }),
  'quiz-detail': screen(() => import('@/screens/quiz/QuizDetail'), { props: quizDetail }),
  'pay-entry': screen(() => import('@/screens/quiz/PayEntry'), {
    // `quiz` is the param that `onPlay` of `quizDetail` sets.
    props: ({ params }) => ({ quiz: params.quiz }),
  }),
  'ready-room': screen(() => import('@/screens/quiz/ReadyRoom'), {
    props: ({ params: { configId, categoryName, entryFee, quizData } }) => ({
      configId,
      categoryName,
      entryFee,
      quizData,
    }),
  }),
  'quiz-play': screen(() => import('@/screens/quiz/QuizPlay'), {
    props: quizPlay,
    // Members can't go back to a finished round.
    finishedKeys: ['ready-room', 'pay-entry'],
  }),
  'quiz-result': screen(() => import('@/screens/quiz/QuizResult'), {
    props: quizResult,
    needs: { param: 'score', otherwise: 'quiz' },
  }),
  'quick-play': screen(quickPlay),
  'flash-challenges': screen(quickPlay),
  pools: screen(() => import('@/screens/quiz/Pools')),
  'pool-play': screen(() => import('@/screens/quiz/PoolPlay'), {
    // Only another pool restarts the page, so a change to other params doesn't interrupt play.
    identity: ({ poolId }) => String(poolId),
  }),
  'pool-results': screen(() => import('@/screens/quiz/PoolResults'), {
    needs: { param: 'poolId', otherwise: 'pools' },
  }),
  'live-quiz': screen(liveShows),
  'live-quiz-listing': screen(liveShows),
  'live-quiz-room': screen(() => import('@/screens/quiz/LiveRoom'), { identity: identifyShow }),
  'live-quiz-host': screen(() => import('@/screens/quiz/LiveHost'), { identity: identifyShow }),
};
