import { api } from '@/api/backend';
import { listOf, numberFrom, recordOf, textFrom, texts } from '@/api/fields';
import { offerToShare } from '@/member-frame/kit/share';
import { firstPresent, isRecord, number, text, type Wire } from '@/utils/json';
import { refusalOf, requireReply, throwIfRefused } from '@/utils/reply';
import { publicLink } from './shareLinks';
import { rowsOf } from './unwrap';

/** A short quiz that a member wrote, mostly about themselves, and sends to friends as a link. */

const isOpen = ({ state }: Wire): boolean => state === 'published';

const toFriendQuiz = recordOf({
  id: numberFrom('id'),
  token: textFrom(['share_token', 'token']),
  title: textFrom('title'),
  isOpen,
  playCount: numberFrom('play_count'),
  /** The average number of right answers. */
  averageScore: numberFrom('avg_score'),
  questionCount: numberFrom('question_count'),
});

export type FriendQuiz = ReturnType<typeof toFriendQuiz>;

const readRows = async () => rowsOf(await api.getFriendQuizzes(), 'quizzes');

/** Returns the member's own quizzes, without those from friends who challenged them. */
export async function readFriendQuizzes(): Promise<FriendQuiz[]> {
  const rows = await readRows();
  return rows.filter(({ is_mine }) => is_mine !== false).map(toFriendQuiz);
}

export interface DraftQuestion {
  question: string;
  /** Four options. Some may be empty. */
  options: readonly string[];
  correct_index: number;
}

export interface FriendQuizDraft {
  title: string;
  questions: readonly DraftQuestion[];
}

/** Publishes a quiz and returns the token of its link. */
export async function publishFriendQuiz({ title, questions }: FriendQuizDraft): Promise<string> {
  const { token } = toFriendQuiz(requireReply(await api.createFriendQuiz(title, questions)));
  if (!token) throw new Error();
  return token;
}

export const closeFriendQuiz = async (token: string): Promise<Wire> =>
  throwIfRefused(await api.closeFriendQuiz(token));

const toGame = recordOf({
  title: textFrom('title', 'Friend Quiz'),
  creator: textFrom('creator_name', 'Someone'),
  questions: listOf(
    'questions',
    recordOf({ question: textFrom('question'), options: texts('options') }),
  ),
  /** Why the member can't pay for the round. */
  hindrance: textFrom('hindrance'),
});

export interface FriendQuizGame extends ReturnType<typeof toGame> {
  /** What the round costs, in US dollars. Undefined if it costs money but the amount is unknown. */
  stake: number | undefined;
}

/** Reads the stake of a challenge from its row in the list: "Science · $1.00 each". */
function stakeIn({ line, prize }: Wire): number | undefined {
  const [, amount] = /\$(\d+(?:\.\d+)?) each/.exec(text(line)) ?? [];
  if (amount) return Number(amount);
  return /\$ ?\d/.test(text(prize)) ? undefined : 0;
}

async function readStake(token: string): Promise<number | undefined> {
  const row = (await readRows()).find((one) => [one.token, one.share_token].includes(token));
  return row ? stakeIn(row) : 0;
}

/** Returns the quiz for anyone who opens the link, or "closed" if it is closed or doesn't exist. */
export async function readFriendQuizGame(token: string): Promise<FriendQuizGame | 'closed'> {
  if (!token) return 'closed';
  const reply: unknown = await api.getFriendQuiz(token);
  if (!isRecord(reply)) throw new Error();
  if (refusalOf(reply) !== undefined || reply.state === 'closed') return 'closed';
  const stake = firstPresent(reply.stake);
  return { ...toGame(reply), stake: stake === undefined ? await readStake(token) : number(stake) };
}

export interface FriendQuizScore {
  score: number;
  total: number;
  /** The round isn't on the leaderboard, because the player has played before or made the quiz. */
  isTrial: boolean;
}

export async function submitFriendQuiz(
  token: string,
  name: string,
  answers: readonly number[],
): Promise<FriendQuizScore> {
  const reply: Wire = requireReply(await api.submitFriendQuiz(token, name, answers));
  if (firstPresent(reply.score) === undefined) throw new Error();
  return {
    score: number(reply.score),
    total: number(firstPresent(reply.total), answers.length),
    isTrial: reply.counts === false,
  };
}

const toResults = recordOf({
  title: textFrom('title', 'Friend Quiz'),
  creator: textFrom('creator_name', 'Someone'),
  isOpen: (data) => !firstPresent(data.state) || isOpen(data),
  playCount: numberFrom('play_count'),
  averageScore: numberFrom('avg_score'),
  questionCount: numberFrom('total_questions'),
  board: listOf(
    'leaderboard',
    recordOf({
      rank: numberFrom('rank'),
      name: textFrom('name'),
      score: numberFrom('score'),
      total: numberFrom('total'),
    }),
  ),
});

export async function readFriendQuizResults(token: string) {
  if (!token) throw new Error();
  return toResults(requireReply(await api.getFriendQuizResults(token)));
}

/** Returns the rounds on the leaderboard. The ids differ even if two players have the same name. */
export async function readFriendQuizRounds(token: string) {
  const { board } = await readFriendQuizResults(token);
  return board.map(({ name, score, total }, index) => {
    const earlierRounds = board.slice(0, index).filter((one) => one.name === name);
    return { id: `${name} ${earlierRounds.length}`, name, score, total, isTrial: false };
  });
}

/** With one decimal: "3.3" */
export const averageText = (average: number): string =>
  average > 0 ? (Math.round(average * 10) / 10).toFixed(1) : '0';

export const shareFriendQuiz = (token: string): Promise<void> =>
  offerToShare({ message: `Can you beat my friend quiz? ${publicLink('friend-quiz', token)}` });
