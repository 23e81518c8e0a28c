import { isBot } from '@/local-server/areas/accounts/seeds';
import { isExcluded } from '@/local-server/areas/exclusion';
import { notify, quoted } from '@/local-server/areas/notifications';
import {
  botName,
  type Entry,
  notifyOfPlaces,
  payEntry,
  payPrizes,
  refundEntry,
  resultPage,
} from '@/local-server/areas/pools/pot';
import {
  callToPlay,
  isTimeOver,
  randomScore,
  scoreIn,
  UNPLAYED,
  whyOnlyFree,
} from '@/local-server/areas/rounds/shared';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { WINNER_SHARES } from '@/utils/prizes';

export const FORMATS = ['single_elim', 'round_robin'] as const;

/** Two players, by their index in `seats`. The scores are set when the round closes. */
export interface Match {
  sides: [number, number];
  scores?: [number, number];
}

interface Seat extends Entry {
  /** Right answers in the current round. For bots, they are drawn before it is played. */
  score?: number;
  /** Missed a round. */
  isOut?: boolean;
}

/**
 * Several rounds of matches between two players, for the entry fees of all. In each round, all get
 * the same questions.
 */
export interface Tournament {
  id: number;
  name: string;
  makerId: number;
  category: string;
  format: (typeof FORMATS)[number];
  /** Cents. */
  fee: number;
  /** The number of players. Bots take the places that are free at the start. */
  size: number;
  /** When registration closes. */
  startsAt: number;
  seats: Seat[];
  /** The rounds that have started. */
  rounds: Match[][];
  /** The ID of the quiz round that members play in the current round of the tournament. */
  roundId?: number;
  isOver?: boolean;
}

const REGISTRATION_MS = 3 * DAY;
/** Most players in a round robin, where everybody plays against everybody else, one match a day. */
const MAX_ROUND_ROBIN = 8;

const PAGE = { url: '/tournament', switchNames: ['notif_battles'] } as const;

type NewTournament = Pick<Tournament, 'name' | 'makerId' | 'category' | 'format' | 'fee' | 'size'> &
  Partial<Tournament>;

/** Opens a tournament, and registers its maker. */
export function openTournament(world: World, details: NewTournament): Tournament {
  const tournament: Tournament = {
    id: details.id ?? newId(world),
    startsAt: world.now() + REGISTRATION_MS,
    seats: [],
    rounds: [],
    ...details,
    size: details.format === 'round_robin' ? Math.min(details.size, MAX_ROUND_ROBIN) : details.size,
  };
  const { makerId, fee, category, seats } = tournament;
  const problem = whyOnlyFree(fee);
  if (problem) throw new Refusal(problem);
  if (fee > 0 && hasPaidEntry(world, makerId, category, tournament.startsAt)) {
    throw new Refusal(
      `You are in another ${category} tournament, and a round can only count for one of them. Choose another category.`,
    );
  }
  payEntry(world, 'Tournament', tournament, makerId, fee);
  seats.push({ userId: makerId, name: '', paid: fee });
  world.state.tournaments.push(tournament);
  return tournament;
}

export function stateOf({ rounds, isOver }: Tournament): 'registration' | 'active' | 'completed' {
  if (isOver) return 'completed';
  return rounds.length > 0 ? 'active' : 'registration';
}

/** Returns the tournaments that a member paid for and that have started. */
export const paidTournaments = (world: World, userId: number): Tournament[] =>
  world.state.tournaments.filter(
    ({ fee, rounds, seats }) =>
      fee > 0 && rounds.length > 0 && seats.some((seat) => seat.userId === userId),
  );

/** Returns whether a player is in the current round, or will be in the first one. */
export const isIn = ({ seats, rounds }: Tournament, index: number): boolean =>
  !seats[index]?.isOut && (rounds.at(-1)?.some(({ sides }) => sides.includes(index)) ?? true);

/**
 * Returns whether a member has paid for a tournament of this category that starts by this time and
 * isn't over for them.
 */
export const hasPaidEntry = (
  world: World,
  userId: number,
  category: string,
  deadline: number,
): boolean =>
  world.state.tournaments.some(
    (tournament) =>
      tournament.fee > 0 &&
      tournament.category === category &&
      tournament.startsAt <= deadline &&
      !tournament.isOver &&
      tournament.seats.some((seat, index) => seat.userId === userId && isIn(tournament, index)),
  );

/** Cancels and refunds a registration. A tournament without players is removed. */
export function unregister(world: World, tournament: Tournament, userId: number): void {
  const { seats } = tournament;
  const seat = seats.find((one) => one.userId === userId);
  if (!seat) throw new Refusal('You are not in this tournament.');
  if (stateOf(tournament) !== 'registration') {
    throw new Refusal('This tournament has started, so your entry fee can’t be refunded.');
  }
  refundEntry(world, 'Tournament', tournament, seat);
  seats.splice(seats.indexOf(seat), 1);
  if (seats.length === 0) removeTournament(world, tournament);
}

function removeTournament(world: World, tournament: Tournament): void {
  world.state.tournaments = world.state.tournaments.filter((one) => one !== tournament);
}

/** Returns the number of rounds. */
export const roundCountOf = ({ format, size }: Tournament): number =>
  format === 'round_robin' ? size - 1 : Math.log2(size);

/** Returns the winner of a match. With equal scores, this is the first side. */
export const winnerOf = ({ sides: [one, other], scores }: Match): number | undefined =>
  scores && (scores[1] > scores[0] ? other : one);

/** Returns the indexes of all players, the best first: by matches won, then by right answers. */
export function ranking({ seats, rounds }: Tournament): number[] {
  const points = seats.map(() => 0);
  for (const match of rounds.flat()) {
    for (const [index, side] of match.sides.entries()) {
      const winPoints = winnerOf(match) === side ? 1_000 : 0;
      points[side] = (points[side] ?? 0) + winPoints + (match.scores?.[index] ?? 0);
    }
  }
  const pointsOf = (seatIndex: number) => points[seatIndex] ?? 0;
  return [...seats.keys()].sort((a, b) => pointsOf(b) - pointsOf(a));
}

/** The matches of the next round. */
function drawRound({ format, seats, rounds }: Tournament): Match[] {
  const everyone = [...seats.keys()];
  if (format === 'single_elim') {
    const remaining = rounds.at(-1)?.flatMap((match) => winnerOf(match) ?? []) ?? everyone;
    return pairUp(remaining, (index) => index + remaining.length / 2);
  }
  // The first player keeps their place, and the others move on by one in each round.
  const [first = 0, ...others] = everyone;
  const moved = others.map((_, index) => others[(index + rounds.length) % others.length] as number);
  return pairUp([first, ...moved], (index) => everyone.length - 1 - index);
}

const pairUp = (players: readonly number[], opponentOf: (index: number) => number): Match[] =>
  players
    .slice(0, players.length / 2)
    .map((player, index) => ({ sides: [player, players[opponentOf(index)] as number] }));

const isMember = ({ userId }: Entry): boolean => Boolean(userId && !isBot(userId));

/** Refunds members who have turned on Self-Exclusion since they registered. */
function refundExcluded(world: World, tournament: Tournament): void {
  for (const { userId } of [...tournament.seats]) {
    if (!userId || !isExcluded(world, userId)) continue;
    unregister(world, tournament, userId);
    const words = `Your entry to ${quoted(tournament.name)} went back to My Deposits.`;
    notify(world, userId, 'quiz', 'You chose not to play for money', words, {
      ...PAGE,
      switchNames: [],
    });
  }
}

/** Closes the round whose time is over, and opens the next one. */
export function advanceTournament(world: World, tournament: Tournament): void {
  if (stateOf(tournament) === 'registration' && tournament.fee > 0)
    refundExcluded(world, tournament);
  const { rounds, startsAt, roundId, seats, isOver } = tournament;
  const isDue = roundId ? isTimeOver(world, roundId) : world.now() >= startsAt;
  if (isOver || !isDue) return;
  if (roundId) closeRound(world, tournament, roundId);
  else fillSeats(tournament);
  const members = seats.filter(isMember);
  if (rounds.length === 1 && members.length > 0 && members.every(({ isOut }) => isOut)) {
    cancelTournament(world, tournament);
  } else if (rounds.length > 0 && rounds.length === roundCountOf(tournament))
    finishTournament(world, tournament);
  else openRound(world, tournament);
}

function fillSeats({ id, seats, size, fee }: Tournament): void {
  while (seats.length < size) seats.push({ name: botName(id, seats.length), paid: fee });
}

function openRound(world: World, tournament: Tournament): void {
  const { name, category, fee, seats, rounds } = tournament;
  const matches = drawRound(tournament);
  rounds.push(matches);
  for (const seat of seats) if (!isMember(seat)) seat.score = randomScore();
  const players = matches
    .flatMap(({ sides }) => sides.map((seatIndex) => seats[seatIndex] as Seat))
    .filter((seat) => isMember(seat) && !seat.isOut);
  const userIds = players.flatMap(({ userId }) => userId ?? []);
  const title = `Round ${rounds.length} of ${quoted(name)} is open`;
  tournament.roundId = callToPlay(world, title, category, userIds, {
    page: resultPage('Tournament', tournament),
    isPaid: fee > 0,
  });
}

function closeRound(world: World, { seats, rounds }: Tournament, roundId: number): void {
  for (const seat of seats.filter(isMember)) {
    seat.score = scoreIn(world, roundId, seat.userId ?? 0);
    seat.isOut = seat.score === undefined;
  }
  const scoreOf = (seatIndex: number) => seats[seatIndex]?.score ?? UNPLAYED;
  for (const match of rounds.at(-1) ?? []) {
    match.scores = [scoreOf(match.sides[0]), scoreOf(match.sides[1])];
  }
}

/** Cancels a tournament that no member has played, and refunds the entries. */
function cancelTournament(world: World, tournament: Tournament): void {
  const { name, fee, seats } = tournament;
  for (const seat of seats.filter(isMember)) {
    refundEntry(world, 'Tournament', tournament, seat);
    const title = `Nobody played ${quoted(name)}`;
    const note = fee > 0 ? ' Your entry went back to My Deposits.' : '';
    notify(world, seat.userId ?? 0, 'quiz', title, `It was cancelled.${note}`, {
      ...PAGE,
      ...(fee > 0 && { switchNames: [] }),
    });
  }
  removeTournament(world, tournament);
}

function finishTournament(world: World, tournament: Tournament): void {
  tournament.isOver = true;
  const rankedSeats = ranking(tournament).flatMap((seatIndex) => tournament.seats[seatIndex] ?? []);
  payPrizes(world, 'Tournament', tournament, rankedSeats);
  const winnerCount = tournament.fee > 0 ? WINNER_SHARES.length : 0;
  notifyOfPlaces(world, 'Tournament', tournament, [rankedSeats, winnerCount], 'notif_battles');
}
