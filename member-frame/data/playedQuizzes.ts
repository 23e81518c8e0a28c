/*
 * Reads the member's quiz history: pages of played quizzes, the replay of one finished round, and
 * the member's rating of a quiz. Each function checks the reply first and then maps it to typed
 * fields. The replay also fills in totals that the server left out, working them out from the
 * questions it did send.
 */
import { api } from '@/api/backend';
import { flag, listOf, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { number, records, text } from '@/utils/json';
import { requireReply } from '@/utils/reply';

const PAGE_SIZE = 20;

const toPlayedQuiz = recordOf({
  id: numberFrom('id'),
  configId: numberFrom('config_id'),
  name: textFrom('name'),
  category: textFrom('category'),
  categoryCode: textFrom('category_code'),
  score: numberFrom('score'),
  total: numberFrom('total'),
  date: textFrom('date'),
  passed: flag('passed'),
  /** In US dollars. */
  payout: numberFrom('payout'),
  entryFee: maybeNumberFrom('entry_fee'),
});

export type PlayedQuiz = ReturnType<typeof toPlayedQuiz>;

/** Returns the quizzes that the member has played, the latest first. */
export async function readPlayedQuizzes(offset: number) {
  const reply = requireReply(await api.getMyQuizzes(PAGE_SIZE, offset));
  // The offset counts rows, not pages, and is part of the negative id. At offset 20, the third row
  // without an id gets -(20 + 2 + 1) = -23, which no row at another place in the list can get.
  return {
    rows: records(reply.quizzes)
      .map(toPlayedQuiz)
      // Rows without an id get a negative one from their place in the list.
      .map((quiz, index) => ({ ...quiz, id: quiz.id || -(offset + index + 1) })),
    hasMore: reply.has_more === true,
    total: number(reply.total),
    wins: number(reply.wins),
    winRate: number(reply.win_rate),
  };
}

const toReplayItem = recordOf({
  number: numberFrom('question_number'),
  text: textFrom('question_text'),
  options: listOf('options', recordOf({ text: textFrom('text'), isRight: flag('is_correct') })),
  memberAnswer: textFrom('user_answer'),
  isRight: flag('is_correct'),
  isSkipped: flag('skipped'),
});

export type ReplayItem = ReturnType<typeof toReplayItem>;

/**
 * `total` and `accuracy` may be undefined here, and `readReplay` relies on that to know when to
 * work them out.
 */
const toReplay = recordOf({
  items: listOf('replay_data', toReplayItem),
  rightCount: numberFrom('summary.correct_count'),
  total: maybeNumberFrom('summary.total_questions'),
  /** Percent. */
  accuracy: maybeNumberFrom('summary.accuracy'),
  category: textFrom('summary.category_name', 'Quiz Review'),
});

/** Returns a finished round, question by question. */
export async function readReplay(attemptId: Id) {
  const reply = requireReply(await api.getReplayData(attemptId), 'Could not load replay');
  const { rightCount, ...replay } = toReplay(reply);
  // With `||`, a total of 0 is replaced as well as a missing one, so the number of replayed
  // questions counts instead.
  const total = replay.total || replay.items.length;
  // With `??`, an accuracy of 0 from the server is kept. Otherwise 7 right of 9 gives 77.8,
  // rounded to 78, and an empty round gives 0 instead of dividing by zero.
  const accuracy = replay.accuracy ?? (total > 0 ? Math.round((rightCount / total) * 100) : 0);
  return { ...replay, rightCount, total, accuracy };
}

export type Replay = Awaited<ReturnType<typeof readReplay>>;

/** Returns the member's earlier rating of a quiz. `stars` is 0 if there is none. */
export async function readQuizRating(configId: number) {
  const { stars, comment } = requireReply(await api.getQuizRating(configId));
  return { stars: number(stars), comment: text(comment) };
}
