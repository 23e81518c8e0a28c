/*
 * Ties the pages for creating and editing quizzes and for recap videos to lazily loaded screens,
 * which take the usual props.
 */
import type { QuizMakingParams } from '@/utils/routes/quizMaking';
import { type Screens, screen } from './row';

export const quizMakingScreens: Screens<QuizMakingParams> = {
  'create-quiz': screen(() => import('@/screens/quizMaking/CreateQuiz')),
  'ai-quiz': screen(() => import('@/screens/quizMaking/AIQuiz')),
  'recap-video': screen(() => import('@/screens/quizMaking/RecapVideo')),
  'edit-quiz': screen(() => import('@/screens/quizMaking/EditQuiz')),
};
