import type { Unnamed } from './params';

export interface QuizParams {
  'legacy-home': Unnamed;

  'marketing-home': Unnamed;

  explore: Unnamed;
  categories: Unnamed;
  search: Unnamed;

  quiz: Unnamed;

  'my-quizzes': Unnamed;

  'edit-quiz': Unnamed;

  'category-detail': Unnamed;

  'quiz-detail': Unnamed;

  'pay-entry': Unnamed;

  'ready-room': Unnamed;

  'quiz-play': Unnamed;

  'quiz-result': Unnamed;

  'quiz-replay': Unnamed;

  'quiz-rating': Unnamed;

  'boss-level': Unnamed;

  'quick-play': Unnamed;
  'flash-challenges': Unnamed;

  'learning-path': Unnamed;

  dashboard: Unnamed;
}

export type QuizKey = keyof QuizParams;
