/*
 * Lists tournaments, shows their brackets, and lets members create or leave them. The handlers
 * turn a stored tournament into a reply, while its stage, ranking and match winners come from the
 * functions in './tournament'. Inside a tournament, players are known by their seat index, and
 * playerReply turns that into an ID and a name. Tournaments move forward through advanceAll, which
 * serves both the seeded past and catchUp.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { playerName } from '@/local-server/areas/people/members';
import { potOf, sharesOf } from '@/local-server/areas/pools/pot';
import { CATEGORIES } from '@/local-server/areas/rounds/bank';
import { ownRound } from '@/local-server/areas/rounds/shared';
import { dollars } from '@/local-server/areas/wallet';
import { area, type Past } from '@/local-server/kernel/area';
import { byId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  numberParam,
  requiredText,
  textParam,
  validName,
} from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import {
  advanceTournament,
  FORMATS,
  isIn,
  type Match,
  openTournament,
  ranking,
  roundCountOf,
  stateOf,
  type Tournament,
  unregister,
  winnerOf,
} from './tournament';

declare module '@/local-server/kernel/world' {
  interface State {
    tournaments: Tournament[];
  }
}

/** Dollars. */
const FEES = [0, 50, 100, 200];
/**
 * All sizes are powers of two, so a full knockout halves evenly down to the final: 8 players give
 * 4, 2 and then 1 match.
 */
const SIZES = [4, 8, 16, 32, 64];
const LEVELS = ['mixed', 'easy', 'medium', 'hard'] as const;
/**
 * The keys must match the states that stateOf returns, because the reply looks its label up by
 * state.
 */
const LABELS = { registration: 'Registration open', active: 'Running', completed: 'Finished' };

/**
 * An unknown tournament and one whose maker is blocked get the same refusal.
 */
function tournamentFor({ world, caller }: MemberCall, id: number): Tournament {
  const tournament = byId(world.state.tournaments, id);
  if (!tournament || isBlocked(world, tournament.makerId, caller.id)) {
    throw new Refusal('This tournament was not found.');
  }
  return tournament;
}

/**
 * A seat without a user gets a negative ID made from its index: seat 0 becomes -1 and seat 3
 * becomes -4. These are unique within the tournament and can't match a positive user ID.
 */
function playerReply(world: World, { seats }: Tournament, index: number, viewerId: number): Wire {
  const { userId, name = '' } = seats[index] ?? {};
  // Bots have no user ID.
  return { id: userId ?? -1 - index, name: playerName(world, { userId, name }, viewerId) };
}

/**
 * The name follows from the number of matches: 4 give a numbered round, 2 the semi-finals and 1
 * the final. A round robin is always numbered, since few matches there don't mean that the end is
 * near.
 */
function roundName({ format }: Tournament, roundIndex: number, matchCount: number): string {
  if (format === 'round_robin' || matchCount > 2) return `Round ${roundIndex + 1}`;
  return matchCount === 2 ? 'Semi-finals' : 'Final';
}

function bracketReply(world: World, tournament: Tournament, viewerId: number): Wire {
  const { rounds, isOver, id, roundId } = tournament;
  const playerAt = (seatIndex: number) => playerReply(world, tournament, seatIndex, viewerId);
  // Match IDs count from 1, so the second match of the first round in tournament 8_901 is
  // 8901-1-2. Without scores a match is pending and shows 0 for both sides. A score below zero is
  // also shown as 0.
  const matchReply = (match: Match, roundIndex: number, matchIndex: number): Wire => {
    // The sides are seat indexes, not user IDs, so they must go through playerAt before they are
    // sent.
    const [one, other] = match.sides;
    // The winner can be seat 0, so it is compared with undefined below and not tested for truth.
    const winner = winnerOf(match);
    return {
      id: `${id}-${roundIndex + 1}-${matchIndex + 1}`,
      state: match.scores ? 'completed' : 'pending',
      player1: { ...playerAt(one), score: Math.max(0, match.scores?.[0] ?? 0) },
      player2: { ...playerAt(other), score: Math.max(0, match.scores?.[1] ?? 0) },
      ...(winner !== undefined && { winner_id: playerAt(winner).id }),
    };
  };
  // The first seat in the ranking is sent as the winner only once the tournament is over.
  const [champion = 0] = ranking(tournament);
  // The viewer's own round is added only while the tournament is not over. The current round is
  // the number of rounds drawn so far, so it is 0 before the first.
  return {
    success: true,
    state: stateOf(tournament),
    current_round: rounds.length,
    ...(!isOver && ownRound(world, roundId, viewerId)),
    bracket: {
      rounds: rounds.map((matches, roundIndex) => ({
        number: roundIndex + 1,
        name: roundName(tournament, roundIndex, matches.length),
        matches: matches.map((match, index) => matchReply(match, roundIndex, index)),
      })),
      ...(isOver && { winner: playerAt(champion) }),
    },
  };
}

/** Returns how a member is doing in the tournament, if they are in it. */
function ownReply(tournament: Tournament, userId: number): Wire {
  const index = tournament.seats.findIndex((seat) => seat.userId === userId);
  // An empty reply adds nothing when it is spread, so members who are not in the tournament get no
  // fields of their own.
  if (index < 0) return {};
  const state = stateOf(tournament);
  if (state === 'registration') return { my_state: 'registered' };
  if (state === 'completed') {
    // The placement is the position in the ranking, counted from 1: the seat at index 2 came
    // third.
    return { my_state: 'completed', my_placement: ranking(tournament).indexOf(index) + 1 };
  }
  return { my_state: isIn(tournament, index) ? 'active' : 'eliminated' };
}

function tournamentReply(tournament: Tournament, userId: number): Wire {
  const { id, name, fee, size, seats, rounds } = tournament;
  const state = stateOf(tournament);
  // The pot and the fee are stored in cents and converted for the reply. With an empty pot, the
  // list of prizes is empty.
  const pot = potOf(tournament);
  return {
    ...extraFields({ id, state, max_players: size }),
    name,
    is_live: state === 'active',
    current_round: rounds.length,
    total_rounds: roundCountOf(tournament),
    state_label: LABELS[state],
    current_players: seats.length,
    entry_fee: dollars(fee),
    prize_pool: dollars(pot),
    prizes: (pot > 0 ? sharesOf(pot, seats.length) : []).map((amount, index) => ({
      place: index + 1,
      amount: dollars(amount),
    })),
    ...ownReply(tournament, userId),
  };
}

/**
 * Translates the tab names of the app into the states of a tournament.
 */
const TABS = { upcoming: 'registration', active: 'active', completed: 'completed' } as const;

const rpcRoutes: RpcRoutes = {
  '/api/tournaments': member(({ world, caller }, params) => {
    // The cast checks nothing. An unknown tab finds no state, so the list comes back empty and the
    // call is not refused.
    const tab = textParam(params, 'tab') as keyof typeof TABS;
    const isOwn = ({ seats }: Tournament) => seats.some(({ userId }) => userId === caller.id);
    // The caller's own tournaments come first, then those that start earliest. The filter makes a
    // new array, so the sort doesn't reorder the state.
    const tournaments = world.state.tournaments
      .filter((one) => stateOf(one) === TABS[tab] && !isBlocked(world, one.makerId, caller.id))
      .sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)) || a.startsAt - b.startsAt)
      .map((one) => tournamentReply(one, caller.id));
    return { success: true, tournaments };
  }),

  '/api/tournament/bracket': member((call, params) =>
    bracketReply(call.world, tournamentFor(call, idParam(params, 'tournament_id')), call.caller.id),
  ),

  '/tournament/create/submit': member(({ world, caller }, params) => {
    const name = validName(requiredText(params, 'name', MAX_LENGTHS.name), true);
    const category = byId(CATEGORIES, idParam(params, 'category_id'))?.name;
    if (!category) throw new Refusal('This category was not found.');
    choiceParam(params, 'difficulty', LEVELS);
    const format = choiceParam(params, 'format', FORMATS);
    // A missing fee becomes 0, which means free entry. A missing size also becomes 0, but that is
    // not an offered size and is refused.
    const fee = numberParam(params, 'entry_fee') ?? 0;
    const size = numberParam(params, 'max_players') ?? 0;
    if (!FEES.includes(fee)) throw new Refusal('This entry fee is not available.');
    if (!SIZES.includes(size)) throw new Refusal('This number of players is not available.');
    // The fee is checked in dollars and stored in cents, so 50 becomes 5_000.
    const details = { name, makerId: caller.id, category, format, fee: fee * 100, size };
    const { id } = openTournament(world, details);
    const message = 'Registration is open for three days, and you are in.';
    return { success: true, ...extraFields({ tournament_id: id }), message };
  }),

  '/tournament/:id/unregister': member((call) => {
    // The ID comes from the path as text and must be a number for the lookup. tournamentFor
    // refuses an unknown tournament before unregister runs.
    unregister(call.world, tournamentFor(call, Number(call.pathParams.id)), call.caller.id);
    return { success: true };
  }),
};

/**
 * Returns a function that opens a free tournament for 8 players when it is given the world, which
 * is the form that the list of past events needs.
 */
const pastTournament =
  (id: number, makerId: number, name: string, category: string, format: Tournament['format']) =>
  (world: World) => {
    openTournament(world, { id, makerId, name, category, format, fee: 0, size: 8 });
  };

function advanceAll(world: World): void {
  for (const tournament of world.state.tournaments) advanceTournament(world, tournament);
}

/**
 * The seed is empty because the past events open the tournaments through openTournament, as a
 * member's call does. Registration lasts three days, so the cup opened 8 days ago can start at the
 * first advance, 5 days ago, and the league opened that day 2 days ago. The last one opens a day
 * ago, after the final advance in the list, which leaves it open for registration.
 */
export default area({
  seed: () => ({ tournaments: [] }),
  past: [
    [8, pastTournament(8_901, 107, 'Weekend Quiz Cup', 'Sports', 'single_elim')],
    [5, pastTournament(8_902, 103, 'Neighbours’ League', 'Music', 'round_robin')],
    ...[5, 4, 3, 2, 1].map((daysAgo): Past => [daysAgo, advanceAll]),
    [1, pastTournament(8_903, 106, 'Midweek Knockout', 'Science', 'single_elim')],
  ],
  rpcRoutes,
  catchUp: advanceAll,
});
