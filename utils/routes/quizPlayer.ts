/*
 * Types the params of nine screens. No field is required, so `{}` fits each entry and a screen
 * can't count on an id or a score.
 */
import type { Id, NoParams } from './params';

export interface QuizPlayerParams {
  'legacy-home': NoParams;

  'marketing-home': NoParams;

  'my-quizzes': NoParams;

  'category-detail': { categoryCode?: string };

  'quiz-replay': { attemptId?: Id };

  'quiz-rating': { configId?: Id };

  'boss-level': NoParams;

  'learning-path': {
    attemptId?: Id;
    score?: number;
    total?: number;
    coinsEarned?: number;
    categoryName?: string;
  };

  dashboard: NoParams;
}
