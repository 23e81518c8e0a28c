import { isExcluded } from '@/local-server/areas/exclusion';
import { notify } from '@/local-server/areas/notifications';
import { nameFor } from '@/local-server/areas/people/members';
import {
  type AskedQuestion,
  drawQuestions,
  hasAnswers,
} from '@/local-server/areas/rounds/attempts';
import { PRACTICE } from '@/local-server/areas/rounds/configs';
import { HOUR } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { WINNER_SHARES } from '@/utils/prizes';
import {
  botName,
  type Entry,
  notifyOfPlaces,
  payEntry,
  payPrizes,
  potOf,
  refundEntry,
  sharesOf,
} from './pot';

/**
 * A round that several members play at the same time for a shared pot. It needs no timers: the
 * current question, the time left and the ranking are calculated from `startsAt` and the answers so
 * far.
 */

const QUESTION_MS = 12_000;
const REVEAL_MS = 4_000;
const TURN_MS = QUESTION_MS + REVEAL_MS;
/**
 * Players are let in this long before the first question. The app reloads the list every ten
 * seconds, so nobody misses it.
 */
const DOORS_MS = 20_000;
/** Players are notified this long before the first question. */
const READY_MS = 60_000;
const EARLY_MS = 2 * HOUR;
/**
 * The lower price for early bookings is still accepted for this long, as members may have seen it
 * before it ended.
 */
const HOLDS_MS = 10 * 60_000;

interface Answer {
  answer: number;
  /** Milliseconds after the question came up. */
  after: number;
}

export interface Seat extends Entry {
  /** The first answer to each question, by question ID. Later answers don't count. */
  given: Record<number, Answer>;
}

export interface Contest {
  id: number;
  name: string;
  /** Cents for a place. */
  fee: number;
  opensAt: number;
  /** When the first question comes up. */
  startsAt: number;
  asked: AskedQuestion[];
  seats: Seat[];
  /**
   * Undefined for Brivano's own pools. If the host leaves, the next player becomes the host. 0
   * while there are no players.
   */
  hostId?: number;
  /**
   * The number of players of a squad. Undefined for all other pools. Only its players can see a
   * squad. It starts when it is full, or when its host starts it: then bots take the free places.
   */
  size?: number;
  isTold?: boolean;
  /** Started before its planned time. Players who miss it get their entry back. */
  isForced?: boolean;
  featured?: boolean;
  settled?: boolean;
}

type NewContest = Pick<Contest, 'name' | 'fee' | 'startsAt'> & Partial<Contest>;

export function openContest(world: World, details: NewContest): Contest {
  const contest: Contest = {
    id: details.id ?? newId(world),
    opensAt: world.now(),
    asked: drawQuestions(PRACTICE.questions),
    seats: [],
    ...details,
  };
  world.state.pools.list.push(contest);
  return contest;
}

const BOT_ACCURACY = [0.7, 0.55, 0.45, 0.35];

/** Adds bots, whose answers are chosen before the first question. */
export function addBots(
  { id, asked, fee, seats }: Pick<Contest, 'id' | 'asked' | 'fee' | 'seats'>,
  count: number,
): void {
  for (let index = 0; index < count; index += 1) {
    const accuracy = BOT_ACCURACY[index % BOT_ACCURACY.length] as number;
    const answers = asked.map((question): [number, Answer] => {
      const wrongId = (question.right % question.answers.length) + 1;
      const answer = Math.random() < accuracy ? question.right : wrongId;
      return [question.id, { answer, after: Math.round(2_000 + Math.random() * 9_000) }];
    });
    seats.push({ name: botName(id, index), paid: fee, given: Object.fromEntries(answers) });
  }
}

const endOf = ({ startsAt, asked }: Contest): number => startsAt + asked.length * TURN_MS;

export const isOver = (contest: Contest, now: number): boolean => now >= endOf(contest);

export function phaseOf(contest: Contest, now: number) {
  if (isOver(contest, now)) return contest.settled ? 'settled' : 'finished';
  if (now >= contest.startsAt - DOORS_MS) return 'active';
  return now < contest.opensAt ? 'upcoming' : 'open';
}

export const seatOf = ({ seats }: Pick<Contest, 'seats'>, userId: number): Seat | undefined =>
  seats.find((seat) => seat.userId === userId);

/** Returns what a place costs now. It is cheaper to book early. */
export function priceOf({ fee, startsAt, size }: Contest, now: number): number {
  return !size && startsAt - now >= EARLY_MS ? Math.round(fee * 0.8) : fee;
}

/**
 * Returns the pools that a member paid for and that have started. Until then, the entry can still
 * be refunded.
 */
export const paidPools = (world: World, userId: number): Contest[] =>
  world.state.pools.list.filter(
    (contest) => seatOf(contest, userId)?.paid && phaseOf(contest, world.now()) !== 'open',
  );

export function enterContest(world: World, contest: Contest, userId: number): void {
  const now = world.now();
  if (seatOf(contest, userId)) throw new Refusal('You are already in this pool.');
  if (phaseOf(contest, now) === 'upcoming') throw new Refusal('This pool isn’t open yet.');
  if (contest.seats.length === contest.size) throw new Refusal('This squad is full.');
  const thirdScore = standings(contest, now)[WINNER_SHARES.length - 1]?.score ?? 0;
  if (questionsLeft(contest, now) <= Math.max(thirdScore, 1)) {
    throw new Refusal('It is too late to win anything in this pool. Join the next one.');
  }
  const price = priceOf(contest, now - HOLDS_MS);
  payEntry(world, 'Pool', contest, userId, price);
  contest.seats.push({ userId, name: '', paid: price, given: {} });
  if (contest.hostId === 0) contest.hostId = userId;
  if (contest.seats.length === contest.size) startContest(world, contest);
  else notifyHost(world, contest, userId);
}

/** Notifies the host of a squad that a member has joined, as the host can decide when it starts. */
function notifyHost(world: World, { id, hostId, seats, size }: Contest, userId: number): void {
  if (!size || !hostId || hostId === userId) return;
  const title = `${nameFor(world, userId, hostId)} joined your squad`;
  notify(world, hostId, 'pool', title, `${seats.length} of ${size} players have joined.`, {
    url: squadPage(id),
    switchNames: ['notif_squads'],
  });
}

const squadPage = (id: number): string => `/squad-pool-invite?squadId=${id}`;

/** Returns whether this is a squad that hasn't been started. */
export const isWaiting = ({ size, isForced }: Contest): boolean => Boolean(size && !isForced);

const startsSoon = ({ startsAt }: Contest, now: number): boolean => startsAt - now <= READY_MS;

/** Starts a pool before its time, or a squad that is waiting for players. */
export function startContest(world: World, contest: Contest, readyMs = READY_MS): void {
  const startsAt = world.now() + readyMs;
  if (contest.startsAt > startsAt) Object.assign(contest, { startsAt, isForced: true });
}

/** Notifies the players, who have paid and may not have the app open. */
function notifyPlayers(world: World, contest: Contest): void {
  const { id, seats, name, isForced } = contest;
  contest.isTold = true;
  const advice = isForced
    ? 'If you can’t play now, you get your entry back.'
    : 'If you miss the round, you can lose your entry.';
  for (const { userId } of seats) {
    if (!userId) continue;
    notify(world, userId, 'pool', `${name} is starting`, `Open Quiz Pools and play. ${advice}`, {
      url: `/pool-play?poolId=${id}`,
      switchNames: [switchOf(contest)],
    });
  }
}

/** Cancels a booking. Returns how much was refunded, in cents. */
export function leaveContest(world: World, contest: Contest, userId: number): number {
  const seat = seatOf(contest, userId);
  if (!seat) throw new Refusal('You are not in this pool.');
  if (phaseOf(contest, world.now()) !== 'open') {
    throw new Refusal('This pool has started, so your entry fee can’t be refunded.');
  }
  refundEntry(world, 'Pool', contest, seat);
  removeSeat(world, contest, seat);
  return seat.paid;
}

function removeSeat(world: World, contest: Contest, seat: Seat): void {
  const { id, name, seats, hostId } = contest;
  seats.splice(seats.indexOf(seat), 1);
  if (!hostId || hostId !== seat.userId) return;
  const nextHostId = seats[0]?.userId ?? 0;
  contest.hostId = nextHostId;
  if (!nextHostId || !isWaiting(contest)) return;
  const title = `${nameFor(world, hostId, nextHostId)} has left ${name}`;
  const words =
    'You are now the host. The round starts when the squad is full, or when you start it.';
  notify(world, nextHostId, 'pool', title, words, { url: squadPage(id), switchNames: [] });
}

/** Refunds an entry that the member didn't cancel, and tells them why. */
function refundWithNotice(world: World, contest: Contest, seat: Seat, why: string): void {
  refundEntry(world, 'Pool', contest, seat);
  if (!seat.userId) return;
  const words = `Your entry to ${contest.name} went back to My Deposits.`;
  notify(world, seat.userId, 'pool', why, words, { switchNames: [] });
}

/** Returns the current question, and how long it has been shown. */
export function turnOf({ startsAt, asked }: Contest, now: number) {
  const index = Math.floor((now - startsAt) / TURN_MS);
  const elapsed = now - startsAt - index * TURN_MS;
  const left = Math.max(0, QUESTION_MS - elapsed);
  return { index, question: asked[index], elapsed, isReveal: elapsed >= QUESTION_MS, left };
}

/**
 * Saves a player's answer to the current question, and returns whether it is right. If the same
 * question is answered again, the first answer counts. With `isPlain`, the second answer is
 * refused.
 */
export function answerQuestion(
  world: World,
  contest: Contest,
  userId: number,
  questionId: number,
  answerId: number,
) {
  const now = world.now();
  const seat = seatOf(contest, userId);
  if (!seat) throw new Refusal('You are not in this pool.');
  const question = contest.asked.find((one) => one.id === questionId);
  if (!question?.answers[answerId - 1]) throw new Refusal('This answer was not found.');
  if (seat.given[questionId] && isPlain()) throw new Refusal('You have answered this question.');
  if (!seat.given[questionId]) {
    const turn = turnOf(contest, now);
    if (turn.question !== question || turn.isReveal) {
      throw new Refusal('The time for this question is over.');
    }
    seat.given[questionId] = { answer: answerId, after: turn.elapsed };
  }
  return seat.given[questionId]?.answer === question.right;
}

export interface Standing {
  seat: Seat;
  rank: number;
  score: number;
  ms: number;
  /** Every answer so far was right. */
  isPerfect: boolean;
}

/**
 * Ranks the players by right answers, then by time. A question without an answer counts with its
 * full time. Players who missed the round and got their entry back are left out.
 */
export function standings({ seats, asked, startsAt }: Contest, now: number): Standing[] {
  return seats
    .filter(({ paid }) => paid > 0)
    .map((seat) => {
      let [score, ms, judgedCount] = [0, 0, 0];
      for (const [index, { id, right }] of asked.entries()) {
        const elapsed = now - startsAt - index * TURN_MS;
        const firstAnswer = seat.given[id];
        if (firstAnswer && firstAnswer.after <= elapsed) {
          ms += firstAnswer.after;
          judgedCount += 1;
          if (firstAnswer.answer === right) score += 1;
        } else if (elapsed >= QUESTION_MS) {
          ms += QUESTION_MS;
          judgedCount += 1;
        }
      }
      return { seat, score, ms, isPerfect: judgedCount > 0 && score === judgedCount };
    })
    .sort((a, b) => b.score - a.score || a.ms - b.ms)
    .map((standing, index) => ({ ...standing, rank: index + 1 }));
}

/** Returns how many questions can still be answered. */
function questionsLeft(contest: Contest, now: number): number {
  const { index, isReveal } = turnOf(contest, now);
  return contest.asked.length - index - (isReveal ? 1 : 0);
}

/** Players who can still reach one of the paid places. */
export function contenders(contest: Contest, now: number, table: readonly Standing[]): Standing[] {
  const left = questionsLeft(contest, now);
  const neededScore = table[WINNER_SHARES.length - 1]?.score ?? 0;
  return table.filter(({ score }) => score + left >= neededScore);
}

/**
 * Returns the winners. Nobody wins without a right answer, or as the only player: the others may
 * have got their entries back.
 */
const winnersOf = (table: readonly Standing[]): Standing[] =>
  table.length > 1 ? table.slice(0, WINNER_SHARES.length).filter(({ score }) => score > 0) : [];

/** Returns what each place has won, in cents. */
export const prizesOf = (contest: Contest, table: readonly Standing[]): number[] =>
  sharesOf(potOf(contest), winnersOf(table).length);

/**
 * Returns the members who joined a host's pool and played, if prizes were paid. Pools with refunded
 * entries don't count, or hosts could earn rewards again and again for free.
 */
export function guestsOf(contest: Contest): number[] {
  const { settled, hostId, seats } = contest;
  const table = settled ? standings(contest, endOf(contest)) : [];
  if (winnersOf(table).length === 0) return [];
  return seats.flatMap((seat) =>
    seat.userId && seat.userId !== hostId && hasAnswers(seat) ? seat.userId : [],
  );
}

/**
 * Pays the prizes of a contest that is over. If nobody had a right answer, entries are refunded.
 */
function settleContest(world: World, contest: Contest): void {
  contest.settled = true;
  if (contest.isForced) refundAbsent(world, contest);
  const table = standings(contest, endOf(contest));
  const rankedSeats = table.map(({ seat }) => seat);
  const winnerCount = winnersOf(table).length;
  payPrizes(world, 'Pool', contest, rankedSeats.slice(0, winnerCount));
  notifyOfPlaces(world, 'Pool', contest, [rankedSeats, winnerCount], switchOf(contest));
}

const switchOf = ({ size }: Contest) => (size ? 'notif_squads' : 'notif_pools');

function refundAbsent(world: World, contest: Contest): void {
  for (const seat of contest.seats) {
    if (!seat.userId || !seat.paid || hasAnswers(seat)) continue;
    refundWithNotice(world, contest, seat, `You missed ${contest.name}`);
    seat.paid = 0;
  }
}

/** Refunds members who have turned on Self-Exclusion since they booked. */
function refundExcluded(world: World, contest: Contest): void {
  for (const seat of [...contest.seats]) {
    if (!seat.userId || !isExcluded(world, seat.userId)) continue;
    refundWithNotice(world, contest, seat, 'You chose not to play for money');
    removeSeat(world, contest, seat);
  }
}

/** Cancels a squad that wasn't full in time, and refunds its players. */
function cancelContest(world: World, contest: Contest): void {
  for (const seat of contest.seats)
    refundWithNotice(world, contest, seat, `${contest.name} did not get enough players`);
  world.state.pools.list = world.state.pools.list.filter((one) => one !== contest);
}

export function settleAll(world: World): void {
  for (const contest of world.state.pools.list) {
    const { size = 0, seats, settled, isTold } = contest;
    if (isWaiting(contest) && startsSoon(contest, world.now())) {
      cancelContest(world, contest);
      continue;
    }
    if (phaseOf(contest, world.now()) === 'open') refundExcluded(world, contest);
    const isStarting = startsSoon(contest, world.now()) && !isOver(contest, world.now());
    if (isStarting && !isTold) notifyPlayers(world, contest);
    if (!settled && phaseOf(contest, world.now()) !== 'open') addBots(contest, size - seats.length);
    if (!contest.settled && isOver(contest, world.now())) settleContest(world, contest);
  }
}
