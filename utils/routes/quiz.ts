import type { Id, NoParams, RouteParams } from './params';

/**
 * A quiz of the catalogue, with the server's field names. Links contain only a few of the fields.
 */
type Quiz = {
  id: Id;
  name?: string;
  category?: string;
  category_code?: string;
  category_name?: string;
  /** In US dollars. 0 means free. */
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

/** Both names of the show's id are accepted. */
type ShowParams = { quiz_id: Id } | { quizId: Id };

export interface QuizParams {
  explore: NoParams;
  categories: NoParams;
  search: NoParams;

  /**
   * Opens the entry of a category by its code or a part of its name. The page ignores `flash_id`,
   * as the server knows from the time which rounds belong to a flash challenge.
   */
  quiz: { category?: string; flash_id?: Id };

  /** `isRound` for the free quiz that counts for a battle or a cup. */
  'quiz-detail': { config?: Quiz; isRound?: boolean };

  'pay-entry': { quiz?: Quiz };

  'ready-room': Round;

  /**
   * The page uses only the questions and the attempt. The other params only say what the round is
   * for.
   */
  'quiz-play': Round & {
    attemptId?: Id;
    daily?: boolean;
    isPractice?: boolean;
    assessmentId?: Id;
    challengeId?: Id;
  };

  /** The round that was played, with the server's verdicts. */
  'quiz-result': RouteParams;

  'quick-play': NoParams;
  'flash-challenges': NoParams;
  pools: NoParams;

  'pool-play': { poolId: Id; poolName?: string; entryFee?: number; syncMode?: boolean };

  'pool-results': { poolId: Id };

  'live-quiz': NoParams;
  'live-quiz-listing': NoParams;
  'live-quiz-room': ShowParams;

  'live-quiz-host': ShowParams;
}
