import { flag, numberFrom, recordOf } from '@/api/fields';

/** What the server sends about the member's round in a battle or a cup. */
export const toOwnRound = recordOf({
  /** The free quiz that the member still has to play, or 0. */
  quizId: numberFrom('play_quiz_id'),
  /** The attempt that the member has started, perhaps on another phone, or 0. */
  attemptId: numberFrom('play_attempt_id'),
  /** The member has played, and the round counts. */
  isPlayed: flag('has_played'),
});

export type OwnRound = ReturnType<typeof toOwnRound>;
