import { count, flag, recordOf } from '../../api/fields';

/** The member's round in a battle or a cup, as far as the server tells of it. */
export const toOwnRound = recordOf({
  /** The free quiz that they still have to play for it; 0 for none. */
  quizId: count('play_quiz_id'),
  /** They have begun it, perhaps on another phone; else 0. */
  attemptId: count('play_attempt_id'),
  /** It counts. */
  isPlayed: flag('has_played'),
});

export type OwnRound = ReturnType<typeof toOwnRound>;
