/*
 * Maps the quiz screens to their params and derives `QuizKey` from the keys, so a screen added
 * here joins the union. Only `quiz-replay` and `quiz-rating` spell out their fields.
 */
import type { Id, None, Unnamed } from './params';

/**
 * `quiz.ts` exports an interface with the same name, so the import path decides which one applies.
 */
export interface QuizParams {
  'legacy-home': Unnamed;

  'marketing-home': Unnamed;

  explore: Unnamed;
  categories: Unnamed;
  search: Unnamed;

  quiz: Unnamed;

  'my-quizzes': None;

  'edit-quiz': Unnamed;

  'category-detail': Unnamed;

  'quiz-detail': Unnamed;

  'pay-entry': Unnamed;

  'ready-room': Unnamed;

  'quiz-play': Unnamed;

  'quiz-result': Unnamed;

  'quiz-replay': { attemptId?: Id };

  'quiz-rating': { configId?: Id };

  'boss-level': Unnamed;

  'quick-play': Unnamed;
  'flash-challenges': Unnamed;

  'learning-path': Unnamed;

  dashboard: None;
}

export type QuizKey = keyof QuizParams;
