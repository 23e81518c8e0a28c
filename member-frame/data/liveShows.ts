import { api } from '@/api/backend';
import { numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { firstPresent, isRecord, number, records, text, toSentId, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { Leader } from './pools';
import type { RoundQuestion } from './rounds';
import { rowsOf } from './unwrap';

const toShow = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  host: textFrom('host_name'),
  playerCount: numberFrom('participant_count'),
  questionCount: numberFrom('question_count'),
  /** The entry fee and the pot are in US dollars. */
  fee: numberFrom('entry_fee'),
  pot: numberFrom('prize_pool'),
  /** The first prize of a free show, in words. */
  prize: textFrom('prize_1st'),
  platform: textFrom('platform'),
  time: textFrom('scheduled_time'),
  winner: textFrom('winner_name'),
  hasJoined: (data: Wire) => data.is_participant === true,
});

/** A quiz in which a host leads all players through the questions. */
export type LiveShow = ReturnType<typeof toShow>;

export async function readLiveShows() {
  const reply: Wire = requireReply(await api.getLiveQuizzes());
  const showsIn = (name: string) => records(reply[name]).map(toShow);
  return { live: showsIn('live_now'), upcoming: showsIn('upcoming'), recent: showsIn('recent') };
}

/** Returns the entry fee of a running show, in US dollars. Only the list contains it. */
export async function readLiveFee(showId: number): Promise<number> {
  const { live } = await readLiveShows();
  return live.find(({ id }) => id === showId)?.fee ?? 0;
}

const toRunningShow = (data: Wire) => ({
  id: number(data.id),
  host: text(firstPresent(data.host_name, data.host, 'Host')),
  category: text(firstPresent(data.category_name, data.category, data.name, 'Quiz')),
  playerCount: numberFrom(['player_count', 'players', 'participant_count'])(data),
  viewerCount: numberFrom(['viewer_count', 'viewers'])(data),
  questionNumber: numberFrom(['current_question', 'question'])(data),
  questionCount: numberFrom(['total_questions', 'total', 'question_count'], 10)(data),
  /** In US dollars. */
  prize: number(data.prize_pool),
});

/** A show that can be watched while others play. */
export type RunningShow = ReturnType<typeof toRunningShow>;

const RUNNING_STATES: readonly unknown[] = ['live', 'playing', 'active'];

export async function readRunningShows(): Promise<RunningShow[]> {
  return rowsOf(await api.getLiveQuizzes(), 'quizzes', 'games', 'live', 'live_now')
    .filter(({ state }) => !state || RUNNING_STATES.includes(state))
    .map(toRunningShow);
}

/**
 * Returns the id of the show in a page's params, or 0. Screens and notifications use different
 * names for it.
 */
export const showIdFrom = (params: Wire): number => number(params.quiz_id) || number(params.quizId);

interface LiveQuestion extends RoundQuestion {
  /** The ids are letters. */
  answers: { id: string; text: string }[];
  /** From 0. */
  questionIndex: number;
  total: number;
  seconds: number;
}

export interface Verdict {
  isRight: boolean;
  points: number;
}

/** The current state of a show, as one member sees it. */
export interface LiveMoment {
  /** "scheduled", "live", "ended" or "not_found". */
  state: string;
  name: string;
  questionIndex: number;
  questionCount: number;
  playerCount: number;
  leaders: Leader[];
  score: number;
  hasJoined: boolean;
  question?: LiveQuestion;
  /** The member's answer to `question`. */
  answer?: { id: string; verdict: Verdict };
}

const LETTERS = ['a', 'b', 'c', 'd'];

export async function readLiveMoment(showId: number): Promise<LiveMoment> {
  const data: Wire = requireReply(await api.getLiveQuizStatus(showId));
  const { current_question: question, my_answer: answer } = data;
  return {
    state: text(data.state),
    name: text(data.name),
    questionIndex: number(data.current_question_index),
    questionCount: number(data.total_questions),
    playerCount: number(data.participant_count),
    leaders: records(data.leaderboard).map((leader, index) => ({
      rank: number(leader.rank) || index + 1,
      name: text(leader.user_name) || text(leader.name),
      score: number(leader.total_score) || number(leader.score),
    })),
    score: number(data.my_score),
    hasJoined: data.is_joined === true,
    question: isRecord(question) ? toQuestion(question) : undefined,
    answer: isRecord(answer) ? { id: text(answer.answer), verdict: toVerdict(answer) } : undefined,
  };
}

const toQuestion = (data: Wire): LiveQuestion => ({
  id: toSentId(data.id),
  questionIndex: number(data.index),
  total: number(data.total),
  seconds: number(data.time_limit),
  text: text(data.text) || text(data.title),
  picture: '',
  answers: LETTERS.map((id) => ({ id, text: text(data[`option_${id}`]) })),
});

const toVerdict = (data: Wire): Verdict => ({
  isRight: data.is_correct === true,
  points: number(data.points_earned),
});

/**
 * Sends an answer. If the reply is lost, the next `readLiveMoment` shows whether the server has the
 * answer.
 */
export async function answerLive(showId: number, questionId: Id, letter: string) {
  const response = api.submitLiveAnswer(showId, questionId, letter);
  const reply: Wire = requireReply(await response, 'Failed to submit');
  return { verdict: toVerdict(reply), score: number(reply.total_score) };
}
