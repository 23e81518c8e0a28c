import { LOST_MS } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { textParam } from '@/local-server/kernel/params';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import { linkToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { list, record, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';

export interface Question {
  question: string;
  /** Some may be empty; players don't see those. */
  options: string[];
  correct: number;
}

export interface Play {
  /** Undefined for a player without an account. */
  userId?: number;
  name: string;
  answers: number[];
  score: number;
  at: number;
}

export interface FriendQuiz {
  id: number;
  makerId: number;
  token: string;
  title: string;
  questions: Question[];
  isClosed: boolean;
  plays: Play[];
  duel?: Duel;
}

/** The maker and a friend both play the quiz, and the better score wins. */
export interface Duel {
  friendId: number;
  topic: string;
  endsAt: number;
  /** Cents from each player, and the players who have paid. */
  stake: number;
  paidBy: number[];
  isMakerCalled?: boolean;
  isOver?: boolean;
  rewardedAt?: number;
}

const MAX_QUESTIONS = 5;
const OPTION_COUNT = 4;

/** Reads the questions that a member wrote. Throws if they don't make a quiz. */
export function questionsFrom(data: unknown): Question[] {
  const entries = list(data);
  if (entries.length < 1 || entries.length > MAX_QUESTIONS) {
    throw new Refusal(`Write between 1 and ${MAX_QUESTIONS} questions.`);
  }
  return entries.map((entry, index) => {
    const draft: Wire = record(entry);
    const options = list(draft.options).map((option) =>
      textParam({ option }, 'option', MAX_LENGTHS.line),
    );
    const question = textParam(draft, 'question', MAX_LENGTHS.line);
    const correct = Number(draft.correct_index);
    if (!question || options.length !== OPTION_COUNT || options.filter(Boolean).length < 2) {
      throw new Refusal(`Question ${index + 1}: write a question with at least 2 options.`);
    }
    if (!options[correct]) {
      throw new Refusal(
        `Question ${index + 1}: choose the right answer from the options you filled in.`,
      );
    }
    return { question, options, correct };
  });
}

export function addQuiz(
  world: World,
  quiz: Pick<FriendQuiz, 'makerId' | 'title' | 'questions'> &
    Partial<Pick<FriendQuiz, 'id' | 'token' | 'duel'>>,
): FriendQuiz {
  const newQuiz = { id: newId(world), token: linkToken(), isClosed: false, plays: [], ...quiz };
  world.state.friendQuizzes.push(newQuiz);
  return newQuiz;
}

/**
 * Returns why a member can't play, or undefined if they can. A challenge for money is only for its
 * two players, because others could try out the answers.
 */
export function reasonNotToPlay({ makerId, duel }: FriendQuiz, userId = 0): string | undefined {
  const isPlayer = !duel?.stake || [makerId, duel.friendId].includes(userId);
  return isPlayer ? undefined : 'This challenge is between two friends.';
}

/**
 * Marks the answers. If the same player soon sends the same answers again, that is a repeated call.
 */
export function playQuiz(
  world: World,
  quiz: FriendQuiz,
  player: Pick<Play, 'userId' | 'name'>,
  data: unknown,
): Play {
  const reason = reasonNotToPlay(quiz, player.userId);
  if (reason) throw new Refusal(reason);
  const answers = list(data).map((answer) => (answer === null ? Number.NaN : Number(answer)));
  const { questions } = quiz;
  const isComplete =
    answers.length === questions.length &&
    questions.every(({ options }, index) => options[answers[index] ?? -1]);
  if (!isComplete) throw new Refusal('Answer every question of the quiz.');
  const at = world.now();
  const earlierPlay = quiz.plays.find(
    (other) =>
      !isPlain() &&
      at - other.at < LOST_MS &&
      other.userId === player.userId &&
      (player.userId || other.name === player.name) &&
      other.answers.join() === answers.join(),
  );
  if (earlierPlay) return earlierPlay;
  if (quiz.isClosed) throw new Refusal('This quiz is closed.');
  const score = questions.filter(({ correct }, index) => answers[index] === correct).length;
  const newPlay = { ...player, answers, score, at };
  quiz.plays.push(newPlay);
  return newPlay;
}

/**
 * Returns the plays that count: only the first one of each member. The maker's own plays count only
 * in a duel.
 */
export const countedPlays = ({ plays, makerId, duel }: FriendQuiz): Play[] =>
  plays
    .filter(({ userId }) => duel || userId !== makerId)
    .filter((entry, index, entries) => {
      const first = entries.findIndex(({ userId }) => userId === entry.userId);
      return !entry.userId || first === index;
    });

export const averageScore = (plays: readonly Play[]): number =>
  plays.length && plays.reduce((sum, { score }) => sum + score, 0) / plays.length;
