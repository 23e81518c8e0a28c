import { winnerIdOf } from '@/local-server/areas/battles/battle';
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { notify, quoted } from '@/local-server/areas/notifications';
import { DAY } from '@/local-server/kernel/days';
import { Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';

interface Seat {
  userId: number;
  role: 'leader' | 'admin' | 'member';
  joinedAt: number;
  /** The points that seeded members start with. */
  points?: number;
}

/**
 * Members who compete together. The team's points are calculated from what each member has done
 * since joining.
 */
export interface Team {
  id: number;
  name: string;
  code: string;
  color: string;
  /** Whether members need approval to join without the code. */
  asks: boolean;
  most: number;
  seats: Seat[];
  /** The members who are waiting for approval. */
  asking: number[];
}

/** The page that notifications about teams open. */
export const PAGE = { url: '/teams' };

const POINTS_PER_ANSWER = 10;
const POINTS_PER_WIN = 50;
const WEEK = 7 * DAY;
const WINS_A_WEEK = 10;

export const seatIn = ({ seats }: Team, userId: number): Seat | undefined =>
  seats.find((seat) => seat.userId === userId);

export const teamOf = (world: World, userId: number): Team | undefined =>
  world.state.teams.find((team) => seatIn(team, userId));

export const isLeader = (team: Team, userId: number): boolean =>
  seatIn(team, userId)?.role === 'leader';

export const isManager = (team: Team, userId: number): boolean =>
  (seatIn(team, userId)?.role ?? 'member') !== 'member';

/**
 * Returns whether a member may see a team. A block between them and its leader hides it, unless
 * they are in it.
 */
export function isShown(world: World, team: Team, userId: number): boolean {
  const leader = team.seats.find(({ role }) => role === 'leader');
  return Boolean(seatIn(team, userId)) || !isBlocked(world, leader?.userId ?? 0, userId);
}

function battlesOf(world: World, { userId, joinedAt }: Seat, since = 0) {
  return world.state.battles.list.filter(
    ({ settled, madeAt, makerId, opponentId }) =>
      settled &&
      madeAt >= Math.max(joinedAt, since) &&
      (makerId === userId || opponentId === userId),
  );
}

const winsOf = (world: World, seat: Seat, since = 0): number =>
  battlesOf(world, seat, since).filter((battle) => winnerIdOf(battle) === seat.userId).length;

export function pointsOf(world: World, seat: Seat): number {
  const rightCount = world.state.rounds.attempts
    .filter(({ userId, startedAt }) => userId === seat.userId && startedAt >= seat.joinedAt)
    .reduce((sum, { result }) => sum + (result?.score ?? 0), 0);
  return (seat.points ?? 0) + rightCount * POINTS_PER_ANSWER + winsOf(world, seat) * POINTS_PER_WIN;
}

const sumOf = (seats: readonly Seat[], figure: (seat: Seat) => number): number =>
  seats.reduce((sum, seat) => sum + figure(seat), 0);

export function figuresOf(world: World, { seats }: Team) {
  const winCount = sumOf(seats, (seat) => winsOf(world, seat));
  const battleCount = sumOf(seats, (seat) => battlesOf(world, seat).length);
  return {
    total_score: sumOf(seats, (seat) => pointsOf(world, seat)),
    total_wins: winCount,
    win_rate: battleCount > 0 ? (winCount / battleCount) * 100 : 0,
  };
}

/** Returns the weekly challenge of a team. */
export function challengeOf(world: World, { seats }: Team) {
  const winCount = sumOf(seats, (seat) => winsOf(world, seat, world.now() - WEEK));
  return {
    name: `Win ${WINS_A_WEEK} battles in a week`,
    current_value: winCount,
    target_value: WINS_A_WEEK,
    progress_percent: (winCount / WINS_A_WEEK) * 100,
  };
}

export function refuseSecondTeam(world: World, userId: number): void {
  if (teamOf(world, userId)) throw new Refusal('You are already in a team. Leave it first.');
}

/** Adds a member to a team, and removes their requests to join others. */
export function addMember(world: World, team: Team, userId: number): void {
  refuseSecondTeam(world, userId);
  if (team.seats.length >= team.most) throw new Refusal('This team is full.');
  dropRequests(world, userId);
  team.seats.push({ userId, role: 'member', joinedAt: world.now() });
}

/** Removes a deleted account from its team, and its requests to join others. */
export function leaveTeams(world: World, userId: number): void {
  const team = teamOf(world, userId);
  if (team) removeMember(world, team, userId);
  dropRequests(world, userId);
}

function dropRequests(world: World, userId: number): void {
  for (const team of world.state.teams) team.asking = team.asking.filter((id) => id !== userId);
}

/** Removes a member from a team. The team ends if they were its leader. */
export function removeMember(world: World, team: Team, userId: number): void {
  const wasLeader = isLeader(team, userId);
  team.seats = team.seats.filter((one) => one.userId !== userId);
  if (!wasLeader) return;
  world.state.teams = world.state.teams.filter((one) => one !== team);
  for (const mate of team.seats) {
    notify(
      world,
      mate.userId,
      'quiz',
      'Your team has ended',
      `The captain left ${quoted(team.name)}.`,
      PAGE,
    );
  }
}
