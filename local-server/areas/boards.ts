/*
 * Ranks members by their finished quizzes, for the overall, weekly and category leaderboards. Each
 * route starts from ranking, which reads the quizzes afresh for the viewer, so no scores or ranks
 * are stored here. The two weekly views share weeklyRankingFor and therefore agree on rank, score
 * and week. The sample rounds at the end are played as real paid rounds, so they reach the boards
 * in the same way as those of members.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { agoSince, kenyanDay, kenyanMidnight, weekdayOf } from '@/local-server/kernel/days';
import { pageParams, textParam } from '@/local-server/kernel/params';
import { type MemberCall, member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { type FinishedQuiz, finishedQuizzesOf, rightCountIn, winRate } from './careers/finished';
import { boardName, mayRank } from './people/members';
import { playRound } from './rounds';
import { addCash } from './wallet';

/**
 * Also passed to pageParams as the default for the category board.
 */
const LEADER_COUNT = 20;

interface Player {
  account: Account;
  name: string;
  quizzes: FinishedQuiz[];
}

/**
 * Returns the members that the viewer may see who have finished quizzes that count, most right
 * answers first.
 */
export function ranking(
  world: World,
  viewerId: number,
  isCounted: (quiz: FinishedQuiz) => boolean = () => true,
): Player[] {
  // Secret results are left out for every viewer, even for the player's own row. Members without
  // any quiz left after the filter don't appear at all.
  return world.state.accounts.accounts
    .filter(({ id }) => mayRank(world, id, viewerId))
    .map((account) => ({
      account,
      name: boardName(world, account.id),
      quizzes: finishedQuizzesOf(world, account.id).filter(
        (quiz) => !quiz.isSecret && isCounted(quiz),
      ),
    }))
    .filter(({ quizzes }) => quizzes.length > 0)
    .sort((one, other) => rightCountIn(other.quizzes) - rightCountIn(one.quizzes));
}

/**
 * The rank is the position in the list, so this must run on the sorted list. Members with equal
 * scores still get different ranks.
 */
const toRow = ({ account, name, quizzes }: Player, index: number) => ({
  user_id: account.id,
  rank: index + 1,
  name,
  score: rightCountIn(quizzes),
  plays: quizzes.length,
  win_rate: winRate(quizzes),
});

/** Returns the day on which this week's ranking began. */
function mondayOf(world: World): number {
  // Days are whole numbers and Monday is weekday 0. On a Wednesday, 2 is taken off to get back to
  // Monday.
  const today = kenyanDay(world.now());
  return today - weekdayOf(today);
}

/** Returns this week's ranking by paid rounds, and the caller's place in it. */
function weeklyRankingFor({ world, caller }: MemberCall) {
  const monday = mondayOf(world);
  // The strict comparison matters because isPaid is optional, and a quiz without it doesn't count
  // as paid.
  const rows = ranking(
    world,
    caller.id,
    ({ isPaid, at }) => isPaid === true && kenyanDay(at) >= monday,
  ).map(toRow);
  // The caller has no row before their first paid quiz of the week. The rank is then undefined and
  // the score 0.
  const ownRow = rows.find(({ user_id }) => user_id === caller.id);
  return {
    rows,
    daysLeft: monday + 7 - kenyanDay(world.now()),
    rank: ownRow?.rank,
    score: ownRow?.score ?? 0,
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/leaderboard': member((call, params) => {
    // The ranking is worked out before the type is checked, because both kinds of reply need it.
    const { rows, rank, score } = weeklyRankingFor(call);
    // Return every row, because the page looks for the member's own one.
    if (textParam(params, 'type') === 'weekly') return rows;
    // The leaderboard here covers all time and free quizzes too, while the players, rank and score
    // are those of this week.
    return {
      success: true,
      leaderboard: ranking(call.world, call.caller.id).slice(0, LEADER_COUNT).map(toRow),
      // All players, because the app looks for the caller's own row.
      players: rows,
      your_rank: rank,
      your_score: score,
    };
  }),

  '/api/weekly-league': member((call) => {
    const { rows, daysLeft, rank, score } = weeklyRankingFor(call);
    // The participants are counted before the list is cut, so the number can be higher than the
    // rows that are sent.
    return {
      success: true,
      leaderboard: rows.slice(0, LEADER_COUNT),
      meta: {
        season_name: 'Weekly Challenge',
        league_name: 'Weekly',
        participants: rows.length,
        days_left: daysLeft,
        your_rank: rank,
        your_score: score,
      },
    };
  }),

  '/api/leaderboard/category': member(({ world, caller }, params) => {
    // A missing or empty name means all categories. Both sides are put in lower case, so the
    // spelling of capitals doesn't matter.
    const name = textParam(params, 'category_name').toLowerCase() || 'all';
    // Pools have an empty category, so they count only under "all".
    const isInCategory = ({ category }: FinishedQuiz) =>
      name === 'all' || category.toLowerCase() === name;
    // The members arrive sorted by right answers and are sorted again by diamonds. The sort is
    // stable, so members with equal diamonds keep the order by right answers. Spreading the name
    // splits it by code points, which keeps an initial outside the basic range whole.
    const leaders = ranking(world, caller.id, isInCategory)
      .map(({ name, quizzes }) => ({
        initial: [...name][0] ?? '',
        name,
        diamonds: quizzes.reduce((total, quiz) => total + quiz.diamonds, 0),
        plays: quizzes.length,
        perfect: quizzes.filter(({ right, total }) => right === total).length,
      }))
      .sort((one, other) => other.diamonds - one.diamonds);
    return { success: true, leaders: leaders.slice(0, pageParams(params, LEADER_COUNT).limit) };
  }),
};

const SAMPLE_ROUNDS: [hoursAgo: number, by: number, category: string, right: number][] = [
  [31, 107, 'kenya', 3],
  [22, 106, 'food', 5],
  [9, 104, 'kenya', 6],
  [5, 103, 'sports', 7],
  [2, 102, 'general', 8],
  [0.4, 101, 'kenya', 9],
];

/** Seeded members have always played this week, so that its leaderboard is never empty. */
const past = SAMPLE_ROUNDS.map(
  ([hours, userId, category, right]): Past => [
    (world) => agoSince(kenyanMidnight(mondayOf(world)), world.now(), hours),
    (world) => {
      // The deposit equals the fee of the round below, so it has to come first.
      addCash(world, userId, 'deposit', 50, 'M-Pesa top-up');
      playRound(world, userId, category, 50, right);
    },
  ],
);

export default area({ past, rpcRoutes });
