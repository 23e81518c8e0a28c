import { account } from '../../api/account';
import { api } from '../../api/backend';
import type { Id } from '../../api/methods/row';
import { lost, SOMETHING_WRONG } from '../../api/request';
import { Holding } from '../../services/holding';
import { leftOnPhone } from '../../services/leftOnPhone';
import { underWay } from '../../services/underWay';
import { DAY_MS } from '../../utils/dates';
import { messageOf, Unanswered } from '../../utils/failure';
import { filled, idSent, number, present, records, text, type Wire } from '../../utils/json';
import { jackpotFor } from '../../utils/quizPay';
import { answered, Refused, succeeded } from '../../utils/reply';
import { serverNow } from '../../utils/time';
import { twice } from '../../utils/twice';
import { readTransactions } from './cash';

export interface RoundQuestion {
  id: Id;
  text: string;
  picture: string;
  answers: { id: Id; text: string }[];
}

export interface AttemptAnswer {
  question_id: Id;
  answer_id: Id;
}

/** A round that was played to its end. */
export interface PlayedRound {
  attemptId: number;
  answers: readonly AttemptAnswer[];
  seconds: number;
  /** In US dollars. */
  entryFee?: number;
}

/** Whether the answer at each place was right; none where nobody has said so yet. */
export type Verdicts = Readonly<Record<number, boolean>>;

/** How many answers nobody has judged yet: they are neither right nor wrong. */
export const unjudged = (answers: PlayedRound['answers'], verdicts: Verdicts): number =>
  Math.max(0, answers.length - Object.keys(verdicts).length);

export interface RoundResult {
  /** As the server counted; none where it doesn't tell. */
  score: number | undefined;
  diamonds: number | undefined;
  /** In US dollars. */
  cash: number;
  jackpot: boolean;
  /** The server said so; without an answer nobody knows. */
  noJackpot: boolean;
  jackpotCoins: number;
  average: number | undefined;
  trend: string;
  streakBonus: number;
  /** The server took no second hand-in after a first one whose answer was lost. */
  maybeBefore?: true;
}

export function toQuestions(sent: unknown): RoundQuestion[] {
  return records(sent).map((question) => ({
    id: idSent(question.id),
    text: text(question.text),
    picture: text(question.image_url),
    answers: records(question.answers).map((answer) => ({
      id: idSent(answer.id),
      text: text(answer.text),
    })),
  }));
}

/** None where the server names no number. */
function figure(value: unknown): number | undefined {
  const read = number(value, Number.NaN);
  return Number.isNaN(read) ? undefined : read;
}

function toResult(reply: Wire): RoundResult {
  const diamonds = figure(reply.coins_earned);
  return {
    score: figure(reply.score),
    diamonds: diamonds === undefined ? undefined : diamonds + number(reply.event_bonus),
    cash: number(reply.kes_won),
    jackpot: reply.jackpot_won === true,
    noJackpot: reply.jackpot_won === false,
    jackpotCoins: number(reply.jackpot_coins),
    average: figure(reply.avg_score),
    trend: text(reply.trend),
    streakBonus: number(reply.streak_bonus),
  };
}

/** A round of a category, and what it costs in US dollars. */
export interface Entry {
  code: string;
  name: string;
  fee: number;
}

/** An entry that was paid on this phone and not played yet. */
export interface PaidEntry extends Entry {
  /** The server's reply. With it the round is opened: another start would be another entry. */
  sent: Wire;
}

/** What the ready room is opened with. */
export const roundOf = (sent: Wire, { name, fee }: Entry) => ({
  configId: sent.config_id,
  quizData: sent,
  categoryName: name,
  entryFee: fee,
});

/** By this name one round is paid for at a time. */
export const ENTERING = 'quiz round';

/** By attempt. */
export const paidEntries = new Holding<PaidEntry>('paid round');

/** Begins a round. Its reply is what the ready room and the play page are opened with. */
export async function startRound(code: string, fee = 0): Promise<Wire> {
  const reply = await api.startQuiz(code, fee).catch((error: unknown) => {
    // In a free one nothing is at stake, so nobody has to look whether it was begun.
    throw error instanceof Unanswered && !fee ? lost(true) : error;
  });
  const sent = succeeded(answered(reply, 'That quiz could not be started.'));
  forgetAnswers(number(sent.attempt_id));
  if (records(sent.questions).length > 0) return sent;
  // A fee without a round is looked for as after a lost answer.
  throw number(sent.fee_deducted) > 0 ? new Unanswered() : new Refused('', NO_QUESTIONS);
}

const NO_QUESTIONS = 'No questions available for this category/tier. Try a different one.';

/** Begins a round whose fee the server takes from the deposits, and keeps it until it is played. */
export async function enterRound(entry: Entry): Promise<Wire> {
  const sent = await startRound(entry.code, entry.fee);
  const attemptId = number(sent.attempt_id);
  if (entry.fee > 0 && attemptId > 0) void paidEntries.hold(attemptId, { ...entry, sent });
  return sent;
}

/** Begins a practice round of everything. The first one of a day is free, each other one costs Silver. */
export async function startPractice() {
  const reply: Wire = answered(await api.call('/api/quiz/practice/start'));
  const attemptId = number(reply.attempt_id);
  const { questions } = reply;
  if (reply.success !== true || !attemptId || !Array.isArray(questions)) throw new Error();
  forgetAnswers(attemptId);
  return { attemptId, questions };
}

/** Judges one answer; the first one given for a question is the one that counts. */
export async function checkAnswer(attemptId: number, question: Id, answer: Id) {
  const reply = answered(await api.checkAnswer(attemptId, question, answer));
  const right = filled(reply.correct_answer_id, reply.correct_id);
  return { correct: reply.correct === true, right: idSent(right) || undefined };
}

/**
 * How long after its last answer a round can be continued, when its player left it or the phone ended
 * the app. Free ones can count for a battle or a cup, where the other player is waiting.
 */
const openFor = ({ entryFee }: PlayedRound): number => (entryFee ? DAY_MS : 10 * 60_000);

/** A round with all that its page needs to go on. */
export interface OpenRound extends PlayedRound {
  questions: readonly RoundQuestion[];
  verdicts: Verdicts;
  /** 0 where the quiz can't be rated. */
  configId: number;
  categoryName: string;
  /** In US dollars. */
  entryFee: number;
}

type Held = PlayedRound &
  Partial<OpenRound> & {
    /** When this was noted: nobody knows how long its player stayed after that. */
    leftAt: number;
    /** Until then it may be going on, perhaps in another tab. */
    playedTill: number;
    /** When it was first handed in, by the server's clock; no answer came. */
    sentAt?: number | undefined;
  };

const rounds = new Holding<Held>('quiz round');

interface Before extends PlayedRound {
  verdicts: Verdicts;
  /** No more answers count. */
  isOver: boolean;
  leftAt?: number;
  /** What the server has made of it. */
  result?: RoundResult;
}

/** Those that were handed in: their pages may still be returned to. */
const over = new Map<number, Before>();
account.onChange(() => over.clear());

/** Notes how far a round is, so that it can be gone on with or handed in also after the app was closed. */
export function holdRound(
  round: PlayedRound | OpenRound,
  playedTill = Date.now() + openFor(round),
  sentAt?: number,
): void {
  const { attemptId } = round;
  if (!attemptId) return;
  void paidEntries.drop(attemptId);
  void rounds.hold(attemptId, { ...round, sentAt, leftAt: Date.now(), playedTill });
}

/**
 * The same when its player comes or goes. Before the first answer there is nothing to hold; and who
 * signs in next, which takes the page away, has no part in the round.
 */
export function holdOn(round: OpenRound): void {
  const held = rounds.find(round.attemptId);
  if (held) holdRound(round, held.playedTill);
}

/** A server may begin a round anew, and ask other things then, while it knows no answers. */
function forgetAnswers(attemptId: number): void {
  over.delete(attemptId);
  if (rounds.find(attemptId)) void rounds.drop(attemptId);
}

/** How far its player had come before leaving it, or before the app was ended. */
export function playedBefore(attemptId: number): Before {
  const fresh = { attemptId, answers: [], seconds: 0, verdicts: {} };
  const held = rounds.find(attemptId);
  const isOver = held !== undefined && held.playedTill <= Date.now();
  return over.get(attemptId) ?? { ...fresh, ...held, isOver };
}

/** The first answer counts: nobody is asked again what they have answered. */
export function questionsLeft({ answers, questions = [] }: Pick<Held, 'answers' | 'questions'>) {
  const isAnswered = ({ id }: RoundQuestion) => answers.some((one) => one.question_id === id);
  return questions.length - 1 - questions.findLastIndex(isAnswered);
}

/** One that can still be gone on with. */
export type CutShort = Held & OpenRound;

const isOpen = (held: Held): held is CutShort =>
  held.playedTill > Date.now() && questionsLeft(held) > 0;

/** The name under which its result page hands a round in. */
export const roundAs = (attemptId: number | undefined): string => `round ${attemptId}`;

/**
 * The member's rounds that are over, and of which nobody here knows whether they are saved. What
 * became of one that is being handed in is told by the page that does it.
 */
export const heldRounds = async (): Promise<PlayedRound[]> =>
  (await rounds.read()).filter(
    (held) => !isOpen(held) && !underWay.has(leftOnPhone.wishOf(roundAs(held.attemptId))),
  );

export const openRounds = async (): Promise<CutShort[]> => (await rounds.read()).filter(isOpen);

/** The server failed over it, which says as little of the round as no answer does. */
const isUnknown = (error: unknown): boolean =>
  error instanceof Unanswered || messageOf(error) === SOMETHING_WRONG;

/**
 * Hands a round in, once: whoever comes back to its result gets the same one. Until there is an answer
 * the round is held, also when its player leaves the page. After a lost one it is handed in again: its
 * attempt is judged once, and one that never arrived would lose its fee. So a refusal may then mean that
 * the first had arrived.
 */
export async function submitRound(round: PlayedRound): Promise<RoundResult> {
  const { attemptId } = round;
  const { verdicts, result: known } = playedBefore(attemptId);
  if (known) return known;
  over.set(attemptId, { ...round, verdicts, isOver: true });
  const result = await handIn(round, verdicts);
  over.set(attemptId, { ...round, verdicts, isOver: true, result });
  return result;
}

async function handIn(round: PlayedRound, verdicts: Verdicts): Promise<RoundResult> {
  const { attemptId, answers, seconds } = round;
  const player = account.count();
  const before = rounds.find(attemptId)?.sentAt;
  const sentAt = before ?? serverNow();
  let mayBeSaved = before !== undefined;
  holdRound(round, Date.now(), sentAt);
  const submit = () =>
    api.submitQuiz(attemptId, answers, seconds).catch((error: unknown) => {
      mayBeSaved ||= error instanceof Unanswered;
      throw error;
    });
  try {
    const reply = answered(await twice(submit));
    void rounds.drop(attemptId);
    const isCounted = present(reply.score) !== undefined || unjudged(answers, verdicts) === 0;
    return toResult({ ...(isCounted ? {} : await scoreOf(attemptId)), ...reply });
  } catch (error) {
    console.warn('[quiz] submit failed for attempt %s: %s', attemptId, messageOf(error));
    // It is given up soon, and may have been judged all the same.
    if (isUnknown(error)) throw new Unanswered(messageOf(error));
    // The player still has it after the next sign-in.
    if (account.count() === player) void rounds.drop(attemptId);
    if (!(mayBeSaved && error instanceof Refused)) throw error;
    const paid = await jackpotOf(round, sentAt);
    return { ...toResult(await scoreOf(attemptId)), ...paid, maybeBefore: true };
  }
}

/** More than a member moves while a round has no answer. */
const LATEST = 50;
/** Some servers tell the minute alone. */
const MINUTE_MS = 60_000;

/** A jackpot of which the answer was lost stands among the movements of the wallet. */
async function jackpotOf({ entryFee = 0 }: PlayedRound, since: number) {
  const cash = jackpotFor(entryFee);
  const moves = cash > 0 ? await readTransactions(LATEST).catch(() => []) : [];
  const isPaid = moves.some(({ amount, at = 0 }) => amount === cash && at > since - MINUTE_MS);
  return isPaid && { cash, jackpot: true };
}

/** What the server tells of a round that it has judged; nothing where it can't be asked. */
async function scoreOf(attemptId: number): Promise<Wire> {
  const path = await api.getLearningPath(attemptId).catch(() => undefined);
  return path?.success === true ? { score: path.score, coins_earned: path.coins_earned } : {};
}
