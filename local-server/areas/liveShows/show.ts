import { notify } from '@/local-server/areas/notifications';
import { addBots, type Seat, seatOf } from '@/local-server/areas/pools/contest';
import { type AskedQuestion, drawQuestions } from '@/local-server/areas/rounds/attempts';
import { PRACTICE } from '@/local-server/areas/rounds/configs';
import { addCash, usd } from '@/local-server/areas/wallet';
import { HOUR, timeWithZone } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';

/** A quiz whose host moves all its players from one question to the next. */
export interface Show {
  id: number;
  name: string;
  /** Undefined for a show without a host, which runs automatically. */
  hostId?: number;
  startsAt: number;
  asked: AskedQuestion[];
  /** Playing is free. */
  fee: 0;
  seats: Seat[];
  /** When each question so far was shown. Empty before the show goes live. */
  turns: number[];
  endedAt?: number;
  /** The start time for which the host was notified. */
  calledFor?: number;
}

export const ANSWER_SECONDS = 20;
/** Phones ask for the next question every five seconds, so some show it that much later. */
const TURN_MS = (ANSWER_SECONDS + 5) * 1000;
const POINTS = 10;
/** Cents, by place. */
export const PRIZES = [500, 300, 200];

const BOT_COUNT = 3;
/** A show ends when its host has done nothing for this long. */
const IDLE_MS = HOUR / 4;
const CALL_BEFORE_MS = 10 * 60_000;
/**
 * A host may tap again after a lost reply. That must not skip a question that nobody has read yet.
 */
const MIN_TURN_MS = 3_000;

type NewShow = Pick<Show, 'name' | 'startsAt'> & { hostId?: number; id?: number };

export function openShow(world: World, { id = newId(world), ...details }: NewShow): void {
  const show: Show = {
    id,
    asked: drawQuestions(PRACTICE.questions),
    fee: 0,
    seats: [],
    turns: [],
    ...details,
  };
  addBots(show, BOT_COUNT);
  world.state.liveShows.push(show);
}

export function stateOf({ turns, endedAt }: Show): 'scheduled' | 'live' | 'ended' {
  if (endedAt !== undefined) return 'ended';
  return turns.length > 0 ? 'live' : 'scheduled';
}

/** Returns the current question, or undefined if the show isn't live. */
export const questionOf = (show: Show): AskedQuestion | undefined =>
  stateOf(show) === 'live' ? show.asked[show.turns.length - 1] : undefined;

export function joinShow(show: Show, userId: number): void {
  if (show.hostId === userId) throw new Refusal('You host this quiz, so you can’t play in it.');
  if (seatOf(show, userId)) return;
  if (stateOf(show) === 'ended') throw new Refusal('This quiz is over.');
  show.seats.push({ userId, name: '', paid: 0, given: {} });
}

/** Saves the first answer to the current question. A repeated call gets the same result. */
export function answerQuestion(
  world: World,
  show: Show,
  userId: number,
  questionId: number,
  choice: number,
) {
  const seat = seatOf(show, userId);
  if (!seat) throw new Refusal('Join this quiz to answer.');
  const question = show.asked.find((one) => one.id === questionId);
  if (!question?.answers[choice - 1]) throw new Refusal('This answer was not found.');
  if (seat.given[questionId] && isPlain()) throw new Refusal('You have answered this question.');
  if (!seat.given[questionId]) {
    const elapsedMs = world.now() - (show.turns.at(-1) ?? 0);
    if (questionOf(show) !== question || elapsedMs > TURN_MS) {
      throw new Refusal('The time for this question is over.');
    }
    seat.given[questionId] = { answer: choice, after: elapsedMs };
  }
  return resultOf(question, seat);
}

/** Returns the result of a player's answer to a question, if there is one. */
export function resultOf({ id, right }: AskedQuestion, { given }: Seat) {
  const entry = given[id];
  if (!entry) return undefined;
  const isCorrect = entry.answer === right;
  return { answer: entry.answer, correct: isCorrect, points: isCorrect ? POINTS : 0 };
}

export interface Standing {
  seat: Seat;
  rank: number;
  score: number;
}

/** Ranks the players by their points, and then by the time that they needed. */
export function standings({ seats, asked, turns, endedAt }: Show, now: number): Standing[] {
  return seats
    .map((seat) => {
      let [score, ms] = [0, 0];
      for (const [index, at] of turns.entries()) {
        const { id, right } = asked[index] as AskedQuestion;
        const entry = seat.given[id];
        // The answers of bots are known from the start, so leave out those that come later.
        if (entry?.answer !== right || at + entry.after > (endedAt ?? now)) continue;
        score += POINTS;
        ms += entry.after;
      }
      return { seat, score, ms };
    })
    .sort((a, b) => b.score - a.score || a.ms - b.ms)
    .map(({ seat, score }, index) => ({ seat, score, rank: index + 1 }));
}

export function goLive(world: World, show: Show): void {
  if (stateOf(show) !== 'scheduled') throw new Refusal('This quiz has already started.');
  show.turns.push(world.now());
}

export function showNextQuestion(world: World, show: Show): void {
  if (stateOf(show) !== 'live') throw new Refusal('This quiz isn’t live.');
  if (show.turns.length === show.asked.length) {
    throw new Refusal('That was the last question. End the quiz to award its prizes.');
  }
  if (world.now() - (show.turns.at(-1) ?? 0) < MIN_TURN_MS) {
    throw new Refusal('Give the players a moment to read this question.');
  }
  show.turns.push(world.now());
}

/** Ends the show and pays the prizes. */
export function endShow(world: World, show: Show, at = world.now()): void {
  if (stateOf(show) !== 'live') throw new Refusal('This quiz isn’t live.');
  show.endedAt = at;
  for (const { seat, rank, score } of standings(show, at)) {
    const prize = PRIZES[rank - 1];
    if (!prize || !seat.userId || score === 0) continue;
    addCash(world, seat.userId, 'pool', prize, `Live quiz prize: ${show.name}`);
    const title = `You won ${usd(prize)}`;
    notify(world, seat.userId, 'quiz', title, `Place ${rank} in ${show.name}.`, {
      url: '/live-quiz',
      switchNames: [],
    });
  }
}

/** Notifies the host before the show starts. Only this notification opens the controls. */
function notifyHost(world: World, show: Show, hostId: number): void {
  const { id, name, startsAt } = show;
  if (show.calledFor === startsAt || world.now() < startsAt - CALL_BEFORE_MS) return;
  show.calledFor = startsAt;
  const words = `It starts on ${timeWithZone(startsAt)}.`;
  notify(world, hostId, 'quiz', `Go live with ${name}`, words, {
    url: `/live-quiz-host?quizId=${id}`,
    switchNames: [],
  });
}

/** Does what happens without the host. A show that has none runs completely automatically. */
export function runShow(world: World, show: Show): void {
  const now = world.now();
  const { startsAt, asked, turns, hostId } = show;
  if (show.endedAt !== undefined) return;
  if (hostId !== undefined) {
    const lastTurnAt = turns.at(-1);
    if (lastTurnAt === undefined) notifyHost(world, show, hostId);
    else if (now - lastTurnAt >= IDLE_MS) endShow(world, show, lastTurnAt + IDLE_MS);
    return;
  }
  while (turns.length < asked.length && now >= startsAt + turns.length * TURN_MS) {
    turns.push(startsAt + turns.length * TURN_MS);
  }
  const endsAt = startsAt + asked.length * TURN_MS;
  if (now >= endsAt) endShow(world, show, endsAt);
}
