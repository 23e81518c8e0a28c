/*
 * Ties the home pages and the quiz player's own pages to their screens. Where a screen takes plain
 * props, its row picks them from the params or builds callbacks from `onNavigate`.
 */
import { text } from '@/utils/json';
import type { QuizPlayerParams } from '@/utils/routes/quizPlayer';
import { type Screens, screen } from './row';

export const quizPlayerScreens: Screens<QuizPlayerParams> = {
  'legacy-home': screen(() => import('@/screens/quizPlayer/OlderHome'), { isWide: true }),
  'marketing-home': screen(() => import('@/screens/quizPlayer/Landing'), {
    // The landing screen just reports a click. The row decides where it leads.
    props: ({ onNavigate }) => ({
      onSignUp: () => onNavigate('explore'),
      onLogin: () => onNavigate('tasks-marketplace'),
    }),
    isWide: true,
  }),
  'my-quizzes': screen(() => import('@/screens/quizPlayer/MyQuizzes')),
  'category-detail': screen(() => import('@/screens/quizPlayer/CategoryDetail'), {
    // A missing or empty code opens the category 'general'.
    props: ({ params }) => ({ categoryCode: text(params.categoryCode) || 'general' }),
  }),
  'quiz-replay': screen(() => import('@/screens/quizPlayer/QuizReplay'), {
    // Passed on unconverted, so the screen must cope with undefined.
    props: ({ params }) => ({ attemptId: params.attemptId }),
  }),
  'quiz-rating': screen(() => import('@/screens/quizPlayer/QuizRating'), {
    props: ({ params }) => ({ configId: params.configId }),
  }),
  'boss-level': screen(() => import('@/screens/quizPlayer/BossLevel')),
  'learning-path': screen(() => import('@/screens/quizPlayer/LearningPath')),
  dashboard: screen(() => import('@/screens/quizPlayer/Dashboard')),
};
