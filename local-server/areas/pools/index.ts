/*
 * Answers the pool requests of the local server and keeps the pools in `world.state.pools`. A
 * route finds its contest by id, leaves the rules of entering, answering and scoring to
 * `./contest`, and builds a reply from the contest and the world's clock, so what a player sees
 * depends on the moment of the request. Amounts are held in cents and become dollars only in the
 * replies. The area also seeds one earlier pool, and its `catchUp` step settles pools and plans
 * new ones.
 */
import { sampleAccount } from '@/local-server/areas/accounts';
import { notify } from '@/local-server/areas/notifications';
import { playerName } from '@/local-server/areas/people/members';
import { shownQuestion } from '@/local-server/areas/rounds/attempts';
import { addCash, dollars, SHILLINGS_A_DOLLAR } from '@/local-server/areas/wallet';
import { area } from '@/local-server/kernel/area';
import { DAY, HOUR, timeWithZone } from '@/local-server/kernel/days';
import { byId } from '@/local-server/kernel/ids';
import { idParam, numberParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import {
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
  staff,
} from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { potFromFees } from '@/utils/prizes';
import { kenyanTime } from '@/utils/time';
import {
  addBots,
  answerQuestion,
  type Contest,
  contenders,
  enterContest,
  isOver,
  isWaiting,
  leaveContest,
  openContest,
  phaseOf,
  priceOf,
  prizesOf,
  type Standing,
  seatOf,
  settleAll,
  standings,
  startContest,
  turnOf,
} from './contest';
import { potOf, resultPage } from './pot';
import { planPools } from './schedule';

/**
 * Gives `world.state.pools` its type in the shared `State`. The `seed` at the end of the file must
 * return the same shape.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    pools: {
      list: Contest[];
      /** When the last planned pool of each kind starts. */
      planned: Record<string, number>;
    };
  }
}

/**
 * Keyed by the full entry fee in cents, so 5000 is the 50-dollar pool. The early price plays no
 * part here. `poolReply` uses 'Beginner' for a fee without a key.
 */
const TIERS: Record<number, string> = {
  2000: 'Beginner',
  5000: 'Standard',
  10000: 'Mid',
  15000: 'Pro',
  20000: 'Mega',
};
const LEADER_COUNT = 10;
const FORCED_START_MS = 5_000;

/** Returns whether a member can see a pool. Only its players can see a squad. */
const isShown = (contest: Contest, userId: number): boolean =>
  !contest.size || seatOf(contest, userId) !== undefined;

/**
 * Finds the pool for a route, or refuses. As joining also goes through here, somebody without a
 * seat can't join a squad by knowing its id. The `not_entered` code is the same one that
 * `sync-state` returns to a member without a seat.
 */
function contestFor({ world, caller }: MemberCall, id: number): Contest {
  const contest = byId(world.state.pools.list, id);
  if (!contest) throw new Refusal('This pool was not found.');
  if (!isShown(contest, caller.id)) {
    throw new Refusal('You are not in this squad.', '', { code: 'not_entered' });
  }
  return contest;
}

function isListed(world: World, contest: Contest, userId: number): boolean {
  // A pool stays in the list for a day after its end for its players, and for an hour for others.
  // Asking `isOver` about a moment in the past does this: a pool that ended three hours ago was
  // not over a day ago, but was over an hour ago.
  const listedMs = seatOf(contest, userId) ? DAY : HOUR;
  return isShown(contest, userId) && !isOver(contest, world.now() - listedMs);
}

function byStart(now: number) {
  // Pools that aren't over come first, the earliest start on top. Subtracting the start from the
  // largest safe integer puts finished pools after them in reverse order: starts of 100 and 200
  // give MAX - 100 and MAX - 200, so the later one comes first.
  const sortKey = (contest: Contest) =>
    isOver(contest, now) ? Number.MAX_SAFE_INTEGER - contest.startsAt : contest.startsAt;
  return (a: Contest, b: Contest) => sortKey(a) - sortKey(b);
}

/**
 * Returns the prize pot. For an open squad, this is the pot of a full one, as free places are
 * filled at the start.
 */
const prizePotOf = (contest: Contest, now: number): number =>
  contest.size && phaseOf(contest, now) === 'open'
    ? Math.floor(potFromFees(contest.fee * contest.size))
    : potOf(contest);

function poolReply(contest: Contest, userId: number, now: number): Wire {
  // The seat decides the fee shown. A player sees what they paid, even after the price has
  // changed, and others see the current price. The `||` below matters, because `??` would keep a
  // `paid` of 0.
  const seat = seatOf(contest, userId);
  return {
    id: contest.id,
    name: contest.name,
    tier_name: TIERS[contest.fee] ?? 'Beginner',
    start_time_display: isWaiting(contest) ? 'When full' : timeWithZone(contest.startsAt),
    // Players who missed a pool may have got their entry back: `paid` is 0 then.
    entry_fee: dollars(seat?.paid || priceOf(contest, now)),
    entry_count: contest.seats.length,
    max_players: contest.size,
    prize_pool: dollars(prizePotOf(contest, now)),
    state: phaseOf(contest, now),
    is_registered: Boolean(seat),
    is_marquee: Boolean(contest.featured),
    sync_mode: true,
  };
}

/**
 * A pool without a `hostId` is hosted by the system account.
 */
const isHost = ({ hostId }: Contest, { id, isSystem }: Account): boolean =>
  hostId === undefined ? isSystem : hostId === id;

/**
 * Builds what a player's screen shows now: a countdown, a question or the final table. The caller
 * must have checked that the user has a seat. The clock is read once, so that the table and the
 * turn belong to the same moment.
 */
function syncState(world: World, contest: Contest, userId: number): Wire {
  const now = world.now();
  const common = { success: true, total_questions: contest.asked.length };
  // This comes before the countdown because a pool that waits for players has no start time to
  // count down to.
  if (isWaiting(contest)) {
    throw new Refusal(
      'You are in. It starts when all places are taken, and we will notify you one minute before.',
    );
  }
  if (now < contest.startsAt) {
    // Rounded up, so 4,200 ms gives 5 and the countdown never shows 0 before the start.
    const countdown = Math.ceil((contest.startsAt - now) / 1000);
    return { ...common, state: 'countdown', countdown };
  }
  const table = standings(contest, now);
  const leaderRows = (ranked: readonly Standing[]) =>
    ranked.map((standing) => ({
      rank: standing.rank,
      name: playerName(world, standing.seat, userId),
      score: standing.score,
    }));
  const { index, question, isReveal, left } = turnOf(contest, now);
  // When no question is left, the reply has the whole table. During play it has only the first
  // `LEADER_COUNT` rows.
  if (!question) return { ...common, state: 'completed', leaderboard: leaderRows(table) };
  const ownAnswer = seatOf(contest, userId)?.given[question.id];
  // `still_correct` counts the contenders and `eliminated` the other rows, so the two add up to
  // `total_players`. Perfect runs are counted separately.
  const remainingCount = contenders(contest, now, table).length;
  // The right answer is added only during the reveal. Sending it earlier would let a client show
  // it while answers still count.
  return {
    ...common,
    state: 'question',
    current_question_index: index,
    seconds_remaining: left / 1000,
    question: shownQuestion(question),
    is_reveal: isReveal,
    ...(isReveal && { correct_answer_id: question.right }),
    leaderboard: leaderRows(table.slice(0, LEADER_COUNT)),
    elimination: {
      total_players: table.length,
      still_correct: remainingCount,
      eliminated: table.length - remainingCount,
      perfect_run: table.filter(({ isPerfect }) => isPerfect).length,
    },
    user_answered: Boolean(ownAnswer),
    ...(ownAnswer && { user_answer_id: ownAnswer.answer }),
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/pool/list': member(({ world, caller }, params) => {
    const now = world.now();
    // The parameter is in dollars and fees are in cents: 50 becomes 5000. Without a tier the value
    // is 0, which turns the filter off.
    const tier = (numberParam(params, 'tier') ?? 0) * 100;
    const pools = world.state.pools.list
      .filter((contest) => isListed(world, contest, caller.id) && (!tier || contest.fee === tier))
      .sort(byStart(now))
      .map((contest) => poolReply(contest, caller.id, now));
    return { success: true, pools };
  }),

  /** Only this reply has prizes in shillings. */
  '/api/pool/history': member(({ world, caller }) => {
    // A refunded entry has a `paid` of 0, so pools that the member missed are left out.
    const playedPools = world.state.pools.list.filter(
      (contest) => contest.settled && seatOf(contest, caller.id)?.paid,
    );
    const entries = playedPools.map((contest) => {
      // Prizes are matched to table rows by position, so the table passed to `prizesOf` must be
      // the one searched here. A row beyond the last prize gets 0.
      const table = standings(contest, world.now());
      const index = table.findIndex(({ seat }) => seat.userId === caller.id);
      return {
        ...extraFields({ pool_id: contest.id, name: contest.name }),
        date: kenyanTime(contest.startsAt).replace('T', ' '),
        rank: index + 1,
        prize_won: dollars(prizesOf(contest, table)[index] ?? 0) * SHILLINGS_A_DOLLAR,
      };
    });
    return { success: true, entries: entries.sort((a, b) => b.date.localeCompare(a.date)) };
  }),

  '/api/pool/join': member((call, params) => {
    const contest = contestFor(call, idParam(params, 'pool_id'));
    enterContest(call.world, contest, call.caller.id);
    return { success: true };
  }),

  '/api/pool/cancel/:id': member((call) => {
    const contest = contestFor(call, Number(call.pathParams.id));
    return { success: true, refunded: dollars(leaveContest(call.world, contest, call.caller.id)) };
  }),

  '/api/pool/force-start': staff((call, params) => {
    const contest = contestFor(call, idParam(params, 'pool_id'));
    const now = call.world.now();
    // Checked before `startContest`, which sets a new start a few seconds ahead. In a running
    // pool, that would move the questions under its players.
    if (!['upcoming', 'open'].includes(phaseOf(contest, now))) {
      throw new Refusal('This pool has already started.');
    }
    startContest(call.world, contest, FORCED_START_MS);
    return { success: true };
  }),

  '/api/pool/sync-state/:id': member((call) => {
    const { world, caller, pathParams } = call;
    const contest = contestFor(call, Number(pathParams.id));
    // Somebody without a seat gets a normal reply, not a refusal, because it has to carry the
    // price. For a squad, `contestFor` has already refused them.
    if (seatOf(contest, caller.id)) return syncState(world, contest, caller.id);
    const entry_fee = dollars(priceOf(contest, world.now()));
    return { success: false, code: 'not_entered', entry_fee, error: '' };
  }),

  '/api/pool/sync-answer/:id': member((call, params) => {
    const { world, caller, pathParams } = call;
    const contest = contestFor(call, Number(pathParams.id));
    const [questionId, answerId] = [idParam(params, 'question_id'), idParam(params, 'answer_id')];
    // The answer is stored before the standings are calculated, so the score and rank in the reply
    // include it.
    const isCorrect = answerQuestion(world, contest, caller.id, questionId, answerId);
    const standing = standings(contest, world.now()).find(({ seat }) => seat.userId === caller.id);
    return { success: true, correct: isCorrect, score: standing?.score, rank: standing?.rank };
  }),

  '/api/pool/results': member((call, params) => {
    const { world, caller } = call;
    const contest = contestFor(call, idParam(params, 'pool_id'));
    const now = world.now();
    if (!isOver(contest, now)) throw new Refusal('This pool is not over yet.');
    // Players who missed the pool aren't in the standings, so `entry_count` here can be lower than
    // the one in the list, which counts seats.
    const table = standings(contest, now);
    const prizes = prizesOf(contest, table);
    return {
      success: true,
      pool: {
        name: contest.name,
        entry_count: table.length,
        prize_pool: dollars(potOf(contest)),
        is_host: isHost(contest, caller),
        state: phaseOf(contest, now),
      },
      entries: table.map((standing, index) => ({
        rank: standing.rank,
        name: playerName(world, standing.seat, caller.id),
        score: standing.score,
        time_taken: standing.ms / 1000,
        prize_won: dollars(prizes[index] ?? 0),
        is_me: standing.seat.userId === caller.id,
      })),
    };
  }),

  '/api/pool/host-nudge': member((call, params) => {
    const { world, caller } = call;
    const contest = contestFor(call, idParam(params, 'pool_id'));
    if (!isHost(contest, caller)) throw new Refusal('Only the host of this pool can do that.');
    if (!contest.settled) throw new Refusal('This pool is not over yet.');
    const table = standings(contest, world.now());
    // The table is in order of rank, so the winners are as many rows from the top as there are
    // prizes.
    const winners = table.slice(0, prizesOf(contest, table).length);
    // Bots have no `userId` and are dropped here, so `nudged_count` counts only members.
    const winnerIds = winners.flatMap(({ seat }) => seat.userId ?? []);
    for (const userId of winnerIds) {
      notify(
        world,
        userId,
        'quiz',
        'Show your win',
        `Post a proof of your prize: ${contest.name}.`,
        { url: resultPage('Pool', contest) },
      );
    }
    return { success: true, nudged_count: winnerIds.length };
  }),
};

/** Adds a finished pool, so that there is a result to look at before a member has played. */
function playAmongNeighbours(world: World): void {
  const startsAt = world.now() + HOUR;
  const contest = openContest(world, { id: 8_801, name: 'Saturday Pool', fee: 100, startsAt });
  addBots(contest, 2);
  for (const [index, id] of [101, 103, 106].entries()) {
    // The deposit must come first, because entering takes the price from it.
    addCash(world, id, 'deposit', contest.fee, 'M-Pesa top-up');
    enterContest(world, contest, id);
    // Each neighbour skips one more question than the one before, so with ten questions they have
    // 10, 9 and 8 right answers. The answers are written straight into the seat, as
    // `answerQuestion` accepts one only while its question is shown.
    for (const { id: questionId, right } of contest.asked.slice(index)) {
      Object.assign(seatOf(contest, id)?.given ?? {}, {
        [questionId]: { answer: right, after: 5_000 },
      });
    }
  }
}

export default area({
  seed: () => ({ pools: { list: [], planned: {} } }),
  past: [
    [2, playAmongNeighbours],
    // Staff need money to enter a pool, because only players see the button that starts it early.
    [
      2,
      (world) =>
        addCash(world, sampleAccount(world, 'staff').id, 'deposit', 1_000, 'M-Pesa top-up'),
    ],
  ],
  rpcRoutes,
  // Settles what has ended before it plans new pools.
  catchUp(world) {
    settleAll(world);
    planPools(world);
  },
});
