import type { Id, None, RouteParams } from './params';

/** A quiz of the catalogue under the server's own names. Links send it too, with little in it. */
type Quiz = {
  id: Id;
  name?: string;
  category?: string;
  category_code?: string;
  category_name?: string;
  /** In US dollars; 0 is free. */
  entry_fee?: number;
  questions?: number;
  time_limit?: string | number;
  difficulty?: string;
  players?: number;
};

/** A round that was started, with the server's reply to the start. */
type Round = {
  configId?: unknown;
  categoryName?: string;
  /** In US dollars. */
  entryFee?: number;
  quizData?: RouteParams;
};

/** Either names the show. */
type ShowParams = { quiz_id: Id } | { quizId: Id };

export interface QuizParams {
  explore: None;
  categories: None;
  search: None;

  /**
   * Opens at the entry of a category, by its code or a piece of its name. The server counts a
   * flash's rounds by their time; the quiz page doesn't read its id.
   */
  quiz: { category?: string; flash_id?: Id };

  /** `isRound` for the free quiz that counts for a battle or a cup. */
  'quiz-detail': { config?: Quiz; isRound?: boolean };

  'pay-entry': { quiz?: Quiz };

  'ready-room': Round;

  /** Some say what the round is for; the play page goes by its questions and its attempt alone. */
  'quiz-play': Round & {
    attemptId?: Id;
    daily?: boolean;
    isPractice?: boolean;
    assessmentId?: Id;
    challengeId?: Id;
  };

  /** The round as it was played, with what the server said of it. */
  'quiz-result': RouteParams;

  'quick-play': None;
  'flash-challenges': None;
  pools: None;

  'pool-play': { poolId: Id; poolName?: string; entryFee?: number; syncMode?: boolean };

  'pool-results': { poolId: Id };

  'live-quiz': None;
  'live-quiz-listing': None;
  'live-quiz-room': ShowParams;

  'live-quiz-host': ShowParams;
}
