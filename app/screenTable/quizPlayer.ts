import { text } from '../../utils/json';
import type { QuizPlayerParams } from '../../utils/routes/quizPlayer';
import { named, onward, type Screens, screen, standard, withForward, withParams } from './row';

export const quizPlayerScreens: Screens<QuizPlayerParams> = {
  'legacy-home': screen(() => import('../../screens/quizPlayer/OlderHome'), onward),

  'marketing-home': screen(
    () => import('../../screens/quizPlayer/Landing'),
    ({ go }) => ({
      onNavigate: go,
      onSignUp: () => go('explore'),
      onLogin: () => go('tasks-marketplace'),
    }),
  ),

  'my-quizzes': screen(() => import('../../screens/quizPlayer/MyQuizzes'), standard),

  'category-detail': screen(
    () => import('../../screens/quizPlayer/CategoryDetail'),
    (frame) => ({
      ...withForward(frame),
      categoryCode: text(frame.params.categoryCode) || 'general',
    }),
  ),

  'quiz-replay': screen(() => import('../../screens/quizPlayer/QuizReplay'), named('attemptId')),

  'quiz-rating': screen(() => import('../../screens/quizPlayer/QuizRating'), named('configId')),

  'boss-level': screen(() => import('../../screens/quizPlayer/BossLevel'), withForward),

  'learning-path': screen(() => import('../../screens/quizPlayer/LearningPath'), withParams),

  dashboard: screen(() => import('../../screens/quizPlayer/Dashboard'), standard),
};
