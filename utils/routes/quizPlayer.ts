import type { Id, None } from './params';

export interface QuizPlayerParams {
  'legacy-home': None;

  'marketing-home': None;

  'my-quizzes': None;

  'category-detail': { categoryCode?: string };

  'quiz-replay': { attemptId?: Id };

  'quiz-rating': { configId?: Id };

  'boss-level': None;

  'learning-path': {
    attemptId?: Id;
    score?: number;
    total?: number;
    coinsEarned?: number;
    categoryName?: string;
  };

  dashboard: None;
}
