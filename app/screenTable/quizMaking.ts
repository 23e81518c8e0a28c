import type { QuizMakingParams } from '../../utils/routes/quizMaking';
import { type Screens, screen, standard, withParams } from './row';

export const quizMakingScreens: Screens<QuizMakingParams> = {
  'create-quiz': screen(() => import('../../screens/quizMaking/CreateQuiz'), standard),

  'ai-quiz': screen(() => import('../../screens/quizMaking/AIQuiz'), standard),

  'recap-video': screen(() => import('../../screens/quizMaking/RecapVideo'), standard),

  'edit-quiz': screen(() => import('../../screens/quizMaking/EditQuiz'), withParams),
};
