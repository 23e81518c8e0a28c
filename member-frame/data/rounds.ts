import { account } from '@/api/account';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { lostReplyError, SOMETHING_WRONG } from '@/api/request';
import { refreshDiamonds } from '@/services/balance';
import { inFlight } from '@/services/inFlight';
import { UnfinishedItems } from '@/services/unfinishedItems';
import { unfinishedWork } from '@/services/unfinishedWork';
import { DAY_MS } from '@/utils/dates';
import { messageOf, NoReply, Unconfirmed } from '@/utils/failure';
import {
  firstFilled,
  firstPresent,
  number,
  records,
  text,
  toSentId,
  type Wire,
} from '@/utils/json';
import { jackpotFor } from '@/utils/quizPay';
import { Refused, requireReply, requireSuccess } from '@/utils/reply';
import { retryOnce } from '@/utils/retryOnce';
import { isTimeKnown, serverNow } from '@/utils/time';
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

/**
 * Whether each answer was right, by the question's index. Answers without a verdict are missing.
 */
export type Verdicts = Readonly<Record<number, boolean>>;

/** Returns how many answers have no verdict yet. They count as neither right nor wrong. */
export const countUnjudged = (answers: PlayedRound['answers'], verdicts: Verdicts): number =>
  Math.max(0, answers.length - Object.keys(verdicts).length);

export interface RoundResult {
  /** The server's count; `undefined` if it sends none. */
  score: number | undefined;
  diamonds: number | undefined;
  /** In US dollars. */
  cash: number;
  hasWonJackpot: boolean;
  /** True only if the server said so. */
  hasMissedJackpot: boolean;
  jackpotCoins: number;
  average: number | undefined;
  trend: string;
  streakBonus: number;
  /**
   * The first submission got no reply, and the server refused the second: the first may have
   * counted.
   */
  mayBeSaved?: true;
}

export function toQuestions(data: unknown): RoundQuestion[] {
  return records(data).map((question) => ({
    id: toSentId(question.id),
    text: text(question.text),
    picture: text(question.image_url),
    answers: records(question.answers).map((answer) => ({
      id: toSentId(answer.id),
      text: text(answer.text),
    })),
  }));
}

/** Returns `undefined` for anything that isn't a number. */
function optionalNumber(value: unknown): number | undefined {
  const result = number(value, Number.NaN);
  return Number.isNaN(result) ? undefined : result;
}

function toResult(reply: Wire): RoundResult {
  const diamonds = optionalNumber(reply.coins_earned);
  return {
    score: optionalNumber(reply.score),
    diamonds: diamonds === undefined ? undefined : diamonds + number(reply.event_bonus),
    cash: number(reply.kes_won),
    hasWonJackpot: reply.jackpot_won === true,
    hasMissedJackpot: reply.jackpot_won === false,
    jackpotCoins: number(reply.jackpot_coins),
    average: optionalNumber(reply.avg_score),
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

/** An entry that was paid for on this phone and not played yet. */
export interface PaidEntry extends Entry {
  /** The reply that started the round, and opens it. Starting again would cost another fee. */
  sent: Wire;
}

/** Returns the params of the ready room. */
export const readyRoomParams = (round: Wire, { name, fee }: Entry) => ({
  configId: round.config_id,
  quizData: round,
  categoryName: name,
  entryFee: fee,
});

/** The name of the `once` action that pays for a round: one at a time. */
export const ROUND_ENTRY = 'quiz round';

/** By attempt id. */
export const paidEntries = new UnfinishedItems<PaidEntry>('paid round');

/** Starts a round and returns the reply, with which the ready room and the play page are opened. */
export async function startRound(code: string, fee = 0): Promise<Wire> {
  const reply = await api.startQuiz(code, fee).catch((error: unknown) => {
    // A free round costs nothing, so the member needn't check whether it was started.
    throw error instanceof NoReply && !fee ? lostReplyError(true) : error;
  });
  const round = requireSuccess(reply, 'That quiz could not be started.');
  forgetAnswers(number(round.attempt_id));
  if (records(round.questions).length > 0) return round;
  // If a fee was taken without a round, the member needs the same help as after a lost reply.
  throw number(round.fee_deducted) > 0 ? new Unconfirmed() : new Refused('', NO_QUESTIONS);
}

const NO_QUESTIONS = 'No questions available for this category/tier. Try a different one.';

/**
 * Starts a round, for which the server takes the fee, and keeps it on the phone until it is played.
 */
export async function enterRound(entry: Entry): Promise<Wire> {
  const round = await startRound(entry.code, entry.fee);
  const attemptId = number(round.attempt_id);
  if (entry.fee > 0 && attemptId > 0) void paidEntries.store(attemptId, { ...entry, sent: round });
  return round;
}

/** Starts a practice round. The first one each day is free, the others cost Silver. */
export async function startPractice() {
  const reply: Wire = requireReply(await api.call('/api/quiz/practice/start'));
  const attemptId = number(reply.attempt_id);
  const { questions } = reply;
  if (reply.success !== true || !attemptId || !Array.isArray(questions)) throw new Error();
  forgetAnswers(attemptId);
  return { attemptId, questions };
}

/** Has the server mark one answer. Only the first answer to a question counts. */
export async function checkAnswer(attemptId: number, question: Id, answer: Id) {
  const reply = requireReply(await api.checkAnswer(attemptId, question, answer));
  const rightId = firstFilled(reply.correct_answer_id, reply.correct_id);
  return { isRight: reply.correct === true, rightId: toSentId(rightId) || undefined };
}

/**
 * Returns how long after its last answer a round can be continued, if the member left it or the
 * phone closed the app. A free round may count for a battle or a cup, and the other player is
 * waiting.
 */
const openMsOf = ({ entryFee }: PlayedRound): number => (entryFee ? DAY_MS : 10 * 60_000);

/** A round with everything that its page needs to continue it. */
export interface OpenRound extends PlayedRound {
  questions: readonly RoundQuestion[];
  verdicts: Verdicts;
  /** 0 if the quiz can't be rated. */
  configId: number;
  categoryName: string;
  /** In US dollars. */
  entryFee: number;
}

type SavedRound = PlayedRound &
  Partial<OpenRound> & {
    /** When this was saved. The member may have stayed on the page after that. */
    leftAt: number;
    /** Until then the round may be continued, or be open in another tab. */
    playedTill: number;
    /** When it was first submitted, by the server's clock. There was no reply yet. */
    sentAt?: number | undefined;
  };

const rounds = new UnfinishedItems<SavedRound>('quiz round');

interface PlayedPart extends PlayedRound {
  verdicts: Verdicts;
  /** No more answers count. */
  isOver: boolean;
  leftAt?: number;
  /** Undefined until the server has marked the round. */
  result?: RoundResult;
}

/** Submitted rounds, which are kept because the member can go back to their pages. */
const submittedRounds = new Map<number, PlayedPart>();
/** When this tab last stored each round, as in `leftAt`. Another tab may have stored it since. */
const ownTimes = new Map<number, number>();
account.onChange(() => {
  submittedRounds.clear();
  ownTimes.clear();
});

/**
 * Saves a round on the phone, so that it can be continued or submitted after the app was closed.
 */
export function storeRound(
  round: PlayedRound | OpenRound,
  playedTill = serverNow() + openMsOf(round),
  sentAt?: number,
): void {
  const { attemptId } = round;
  if (!attemptId) return;
  const leftAt = serverNow();
  ownTimes.set(attemptId, leftAt);
  void paidEntries.drop(attemptId);
  void rounds.store(attemptId, { ...round, sentAt, leftAt, playedTill });
}

function dropRound(attemptId: number): void {
  ownTimes.delete(attemptId);
  void rounds.drop(attemptId);
}

/**
 * Saves a round when the member opens or leaves its page. Does nothing before the first answer, or
 * if another member has just signed in, which closes the page too.
 */
export function updateStoredRound(round: OpenRound): void {
  const stored = rounds.find(round.attemptId);
  if (stored) storeRound(round, stored.playedTill);
}

/** Forgets earlier answers: a server may reuse an unanswered attempt, with other questions. */
function forgetAnswers(attemptId: number): void {
  submittedRounds.delete(attemptId);
  if (rounds.find(attemptId)) dropRound(attemptId);
}

/** A phone's clock that may be wrong ends no round: its fee would be lost. */
const isOver = ({ sentAt, playedTill }: SavedRound): boolean =>
  sentAt !== undefined || (isTimeKnown() && playedTill <= serverNow());

/** Returns what was already played of a round, before the member left it or the app was closed. */
export function playedPartOf(attemptId: number): PlayedPart {
  const unplayed = { attemptId, answers: [], seconds: 0, verdicts: {} };
  const saved = rounds.find(attemptId);
  return (
    submittedRounds.get(attemptId) ?? {
      ...unplayed,
      ...saved,
      isOver: saved !== undefined && isOver(saved),
    }
  );
}

/** Returns how many questions come after the last answered one. No question is asked twice. */
export function questionsLeft({
  answers,
  questions = [],
}: Pick<SavedRound, 'answers' | 'questions'>) {
  const isAnswered = ({ id }: RoundQuestion) => answers.some((one) => one.question_id === id);
  return questions.length - 1 - questions.findLastIndex(isAnswered);
}

/** A round that can still be continued. */
export type UnfinishedRound = SavedRound & OpenRound;

const isOpen = (round: SavedRound): round is UnfinishedRound =>
  !isOver(round) && questionsLeft(round) > 0;

/** Returns the name of the `once` action by which the result page submits a round. */
export const roundActionName = (attemptId: number | undefined): string => `round ${attemptId}`;

async function readRounds(): Promise<SavedRound[]> {
  const storedRounds = await rounds.read();
  // Any reply tells the time.
  if (storedRounds.length > 0 && !isTimeKnown()) await refreshDiamonds();
  return storedRounds;
}

/**
 * Returns the member's rounds that are over but may not be saved. Leaves out those that a result
 * page is submitting, as that page also shows the result.
 */
export const readUnsavedRounds = async (): Promise<PlayedRound[]> =>
  (await readRounds()).filter(
    (round) =>
      !isOpen(round) && !inFlight.has(unfinishedWork.requestName(roundActionName(round.attemptId))),
  );

export const readUnfinishedRounds = async (): Promise<UnfinishedRound[]> =>
  (await readRounds()).filter(isOpen);

/** After a server error, as after a lost reply, the round may have been saved. */
const isOutcomeUnknown = (error: unknown): boolean =>
  error instanceof NoReply || messageOf(error) === SOMETHING_WRONG;

/** Result pages show this without a title such as "No rewards", as the round may still pay. */
export const CONTINUED_ELSEWHERE = 'You have continued this round in another tab.';

/** `answerCount` is the number of answers given in this tab. */
function isContinuedElsewhere(stored: SavedRound, answerCount: number): boolean {
  const { attemptId, answers, leftAt } = stored;
  if (answers.length !== answerCount) return answers.length > answerCount;
  // The member may have opened it there, and not answered yet.
  return isOpen(stored) && leftAt !== ownTimes.get(attemptId);
}

/**
 * Submits a round and returns its result; later calls return the same result. The round stays on
 * the phone until there is a reply. After a lost reply it is submitted again: the server marks each
 * attempt only once, and if the first call never arrived, the fee would be lost. A refusal can then
 * mean that the first call had arrived. Another tab may have changed the stored rounds, so read
 * them first. `once` and `readUnsavedRounds` do that.
 */
export async function submitRound(round: PlayedRound): Promise<RoundResult> {
  const { attemptId, answers } = round;
  const { verdicts, result: knownResult } = playedPartOf(attemptId);
  if (knownResult) return knownResult;
  const stored = rounds.find(attemptId);
  if (stored && isContinuedElsewhere(stored, answers.length)) {
    throw new Refused('', CONTINUED_ELSEWHERE);
  }
  submittedRounds.set(attemptId, { ...round, verdicts, isOver: true });
  const result = await sendRound(round, verdicts);
  submittedRounds.set(attemptId, { ...round, verdicts, isOver: true, result });
  return result;
}

async function sendRound(round: PlayedRound, verdicts: Verdicts): Promise<RoundResult> {
  const { attemptId, answers, seconds } = round;
  const accountCount = account.sessionNumber();
  const stored = rounds.find(attemptId);
  const sentAt = stored?.sentAt ?? serverNow();
  // If this tab has stored the round and it is gone, another tab has submitted it.
  let mayBeSaved = stored ? stored.sentAt !== undefined : ownTimes.has(attemptId);
  storeRound(round, sentAt, sentAt);
  const submit = () =>
    api.submitQuiz(attemptId, answers, seconds).catch((error: unknown) => {
      mayBeSaved ||= error instanceof NoReply;
      throw error;
    });
  try {
    const reply = requireReply(await retryOnce(submit));
    dropRound(attemptId);
    const isScoreKnown =
      firstPresent(reply.score) !== undefined || countUnjudged(answers, verdicts) === 0;
    return toResult({ ...(isScoreKnown ? {} : await scoreOf(attemptId)), ...reply });
  } catch (error) {
    console.warn('[quiz] submit failed for attempt %s: %s', attemptId, messageOf(error));
    // The server may still have marked the round.
    if (isOutcomeUnknown(error)) throw new Unconfirmed(messageOf(error));
    // If the session ended, the member still needs the round after signing in again.
    if (account.sessionNumber() === accountCount) dropRound(attemptId);
    if (!(mayBeSaved && error instanceof Refused)) throw error;
    const jackpot = await jackpotOf(round, sentAt);
    return { ...toResult(await scoreOf(attemptId)), ...jackpot, mayBeSaved: true };
  }
}

/** Enough transactions to find the prize of a round whose reply was lost. */
const LATEST_COUNT = 50;
/** Some servers send times without seconds. */
const MINUTE_MS = 60_000;

/**
 * Looks for a jackpot in the wallet's transactions, if the reply that would have contained it was
 * lost.
 */
async function jackpotOf({ entryFee = 0 }: PlayedRound, since: number) {
  const cash = jackpotFor(entryFee);
  const transactions = cash > 0 ? await readTransactions(LATEST_COUNT).catch(() => []) : [];
  const isPaid = transactions.some(
    ({ amount, at = 0 }) => amount === cash && at > since - MINUTE_MS,
  );
  return isPaid && { cash, hasWonJackpot: true };
}

/** Returns the score of a round that the server has marked, or nothing if it can't be read. */
async function scoreOf(attemptId: number): Promise<Wire> {
  const path = await api.getLearningPath(attemptId).catch(() => undefined);
  return path?.success === true ? { score: path.score, coins_earned: path.coins_earned } : {};
}
