/*
 * Connects the quiz keys to screens imported on demand, from the catalogue through detail, payment
 * and play to the result. The rows of the main quiz flow take their props functions from
 * quizProps, and the others use shared ones or small functions written in place. Several keys are
 * second names for one screen, served by a shared loader.
 */
import { text } from '../../utils/json';
import type { QuizKey } from '../../utils/routes/quizzes';
import { quizDetail, quizHub, quizPlay, quizResult, useWalletBalance } from './quizProps';
import {
  type Frame,
  named,
  type Routes,
  screen,
  standard,
  withBalance,
  withForward,
  withParams,
} from './row';

/**
 * Serves explore, categories and search with the same props, so the screen isn't told here which
 * key opened it.
 */
const catalogue = () => import('../../screens/quiz/Explore');

/**
 * For screens that navigate by key; it passes no onBack.
 */
const onward = ({ go }: Frame) => ({ onNavigate: go });

/**
 * Shared by quick-play and flash-challenges.
 */
const quickPlay = () => import('../../screens/quiz/QuickPlay');

/**
 * The category-detail row sets categoryCode after its spread, so the cleaned value wins, and
 * 'general' stands in when there is no code. The quiz-detail row gives useWalletBalance as
 * useLive, apart from the props that quizDetail makes from the frame. Rows using named list the
 * params their screen is meant to get, so a new param has to be added to that list too.
 */
export const quizzesRoutes: Routes<QuizKey> = {
  'legacy-home': screen(() => import('../../screens/player/OlderHome'), onward),

  'marketing-home': screen(
    () => import('../../screens/player/Landing'),
    ({ go }) => ({
      onNavigate: go,
      onSignUp: () => go('explore'),
      onLogin: () => go('tasks-marketplace'),
    }),
  ),

  explore: screen(catalogue, onward),
  categories: screen(catalogue, onward),
  search: screen(catalogue, onward),

  quiz: screen(() => import('../../screens/quiz/QuizHub'), quizHub),

  'my-quizzes': screen(() => import('../../screens/player/MyQuizzes'), standard),

  'edit-quiz': screen(() => import('../../screens/player/EditQuiz'), withParams),

  'category-detail': screen(
    () => import('../../screens/player/CategoryDetail'),
    (frame) => ({
      ...withForward(frame),
      categoryCode: text(frame.params.categoryCode) || 'general',
    }),
  ),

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

  'quiz-replay': screen(() => import('../../screens/player/QuizReplay'), named('attemptId')),

  'quiz-rating': screen(() => import('../../screens/player/QuizRating'), named('configId')),

  'boss-level': screen(() => import('../../screens/player/BossLevel'), withForward),

  'quick-play': screen(quickPlay, standard),
  'flash-challenges': screen(quickPlay, standard),

  'learning-path': screen(() => import('../../screens/player/LearningPath'), withParams),

  dashboard: screen(() => import('../../screens/player/Dashboard'), standard),
};
