/*
 * Serves the live quiz area: members list shows, poll the status of one, join and answer, while a
 * host starts, advances and ends their own show. Handlers look a show up by the id in the path,
 * check what the caller may do with it, and pass it to the functions in ./show, which change it in
 * place. The handlers and catchUp share world.state.liveShows. Progress that depends on the clock
 * happens in catchUp, which plans shows, then brings each one up to the current time, then drops
 * old ones.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { nameFor, playerName } from '@/local-server/areas/people/members';
import { seatOf } from '@/local-server/areas/pools/contest';
import { dollars, usd } from '@/local-server/areas/wallet';
import { area } from '@/local-server/kernel/area';
import { DAY, HOUR, kenyanDay, kenyanMidnight, timeWithZone } from '@/local-server/kernel/days';
import { byId } from '@/local-server/kernel/ids';
import { choiceParam, idParam } from '@/local-server/kernel/params';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import {
  ANSWER_SECONDS,
  answerQuestion,
  endShow,
  goLive,
  joinShow,
  openShow,
  PRIZES,
  questionOf,
  resultOf,
  runShow,
  type Show,
  showNextQuestion,
  standings,
  stateOf,
} from './show';

declare module '@/local-server/kernel/world' {
  interface State {
    liveShows: Show[];
  }
}

/**
 * The order matters: a letter's index is the index of its answer. Saved choices count from 1, so
 * 'b' is index 1 and choice 2.
 */
const LETTERS = ['a', 'b', 'c', 'd'] as const;
const LEADER_COUNT = 50;
const SHOW_EVERY_MS = HOUR / 6;
const EVENING_MS = 20 * HOUR;

/**
 * A show without a host has nobody who could be in a block with the viewer, so it is open to every
 * member.
 */
const isOpenTo = (world: World, { hostId }: Show, userId: number): boolean =>
  hostId === undefined || !isBlocked(world, hostId, userId);

/**
 * A show hidden by a block gives undefined, just as an unknown id does, so the caller can't tell
 * the two apart.
 */
function showFor({ world, caller, pathParams }: MemberCall): Show | undefined {
  const show = byId(world.state.liveShows, Number(pathParams.id));
  return show && isOpenTo(world, show, caller.id) ? show : undefined;
}

function requireShow(call: MemberCall): Show {
  const show = showFor(call);
  if (!show) throw new Refusal('This quiz was not found.');
  return show;
}

/**
 * A show without a host has an undefined hostId, which equals no caller's id, so nobody can
 * control it by hand.
 */
function hostedShow(call: MemberCall): Show {
  const show = requireShow(call);
  if (show.hostId !== call.caller.id) throw new Refusal('Only the host of this quiz can do that.');
  return show;
}

function rowOf(world: World, show: Show, viewerId: number): Wire {
  // Standings are sorted best first, so the first entry is the winner. Somebody ranks first even
  // if no player scored, which is why the name below also needs a score above zero.
  const [winner] = stateOf(show) === 'ended' ? standings(show, world.now()) : [];
  return {
    id: show.id,
    name: show.name,
    host_name: show.hostId ? nameFor(world, show.hostId, viewerId, 'Brivano') : 'Brivano',
    platform: 'In the app',
    scheduled_time: timeWithZone(show.startsAt),
    participant_count: show.seats.length,
    question_count: show.asked.length,
    current_question: show.turns.length,
    entry_fee: 0,
    prize_pool: dollars(PRIZES.reduce((sum, prize) => sum + prize, 0)),
    prize_1st: `1st prize: ${usd(PRIZES[0] ?? 0)}`,
    is_participant: Boolean(seatOf(show, viewerId)),
    ...(winner && winner.score > 0 && { winner_name: playerName(world, winner.seat, viewerId) }),
  };
}

function statusOf(world: World, show: Show, viewerId: number): Wire {
  // Holds all players, not just the leaders sent below, so a player in place 60 still gets their
  // own score.
  const ranking = standings(show, world.now());
  const seat = seatOf(show, viewerId);
  const question = questionOf(show);
  // Stays undefined unless the show is live and the viewer has joined and answered the current
  // question. An answer to an earlier question doesn't count here.
  const ownAnswer = question && seat && resultOf(question, seat);
  // Counts from 0, unlike current_question in the list rows. With three questions shown it is 2,
  // and before the start it stays 0 instead of becoming -1.
  const index = Math.max(0, show.turns.length - 1);
  const total = show.asked.length;
  return {
    success: true,
    state: stateOf(show),
    name: show.name,
    current_question_index: index,
    total_questions: total,
    participant_count: ranking.length,
    leaderboard: ranking.slice(0, LEADER_COUNT).map((standing) => {
      const [name, score] = [playerName(world, standing.seat, viewerId), standing.score];
      return { rank: standing.rank, name, user_name: name, score, total_score: score };
    }),
    my_score: ranking.find((standing) => standing.seat === seat)?.score ?? 0,
    is_joined: Boolean(seat),
    ...(question && {
      current_question: {
        id: question.id,
        index,
        total,
        time_limit: ANSWER_SECONDS,
        text: question.text,
        ...Object.fromEntries(
          LETTERS.map((letter, position) => [`option_${letter}`, question.answers[position] ?? '']),
        ),
      },
    }),
    ...(ownAnswer && {
      my_answer: {
        answer: LETTERS[ownAnswer.answer - 1],
        is_correct: ownAnswer.correct,
        points_earned: ownAnswer.points,
      },
    }),
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/live/list': member(({ world, caller }) => {
    const shows = world.state.liveShows.filter((show) => isOpenTo(world, show, caller.id));
    // The filter makes a new array, so sorting it leaves the order of the stored shows alone.
    const showsIn = (state: ReturnType<typeof stateOf>) =>
      shows
        .filter((show) => stateOf(show) === state)
        .sort((a, b) => a.startsAt - b.startsAt)
        .map((show) => rowOf(world, show, caller.id));
    return {
      success: true,
      live_now: showsIn('live'),
      upcoming: showsIn('scheduled'),
      recent: showsIn('ended').reverse(),
    };
  }),

  '/api/live/:id/status': member((call) => {
    const show = showFor(call);
    return show ? statusOf(call.world, show, call.caller.id) : { state: 'not_found' };
  }),

  '/live/:id/join': member((call) => {
    joinShow(requireShow(call), call.caller.id);
    return { success: true };
  }),

  '/live/:id/answer': member((call, params) => {
    const { world, caller } = call;
    const show = requireShow(call);
    // Choices count from 1, like the right answer of a question: 'c' has index 2 and becomes 3.
    const choice = LETTERS.indexOf(choiceParam(params, 'answer', LETTERS)) + 1;
    const result = answerQuestion(world, show, caller.id, idParam(params, 'question_id'), choice);
    // Ranked after the answer is saved, so the total includes it. An answer given right now
    // counts, because standings leave out only those later than the current time.
    const standing = standings(show, world.now()).find(({ seat }) => seat.userId === caller.id);
    return {
      success: true,
      is_correct: result?.correct,
      points_earned: result?.points,
      total_score: standing?.score,
    };
  }),

  '/live/:id/host/start': member((call) => {
    goLive(call.world, hostedShow(call));
    return { success: true };
  }),

  '/live/:id/host/next': member((call) => {
    showNextQuestion(call.world, hostedShow(call));
    return { success: true };
  }),

  '/live/:id/host/end': member((call) => {
    // Ending also pays the prizes. A second call is refused because the show is no longer live, so
    // nobody is paid twice.
    endShow(call.world, hostedShow(call));
    return { success: true };
  }),
};

/** Plans the shows: one without a host every ten minutes, and one with a host every evening. */
function planShows(world: World): void {
  const now = world.now();
  const shows = world.state.liveShows;
  // Rounds down to a full ten minutes. At 10:07 the loop below checks the shows of 10:00 and
  // 10:10, so one that should already be running is opened too.
  const lastStart = Math.floor(now / SHOW_EVERY_MS) * SHOW_EVERY_MS;
  for (const startsAt of [lastStart, lastStart + SHOW_EVERY_MS]) {
    // The start time identifies a show without a host. Ended ones stay in the list for at least an
    // hour, so this still finds the show of the current ten minutes after it has ended.
    const isScheduled = shows.some((show) => !show.hostId && show.startsAt === startsAt);
    if (!isScheduled) openShow(world, { name: 'Quick-Fire Live', startsAt });
  }
  const eveningShow = shows.find((show) => show.hostId && stateOf(show) !== 'ended');
  if (!eveningShow) planEvening(world);
  // The host never came, so the show moves to the next evening.
  else if (stateOf(eveningShow) === 'scheduled' && now - eveningShow.startsAt > HOUR) {
    // A new start time also lets the host be notified again, since calledFor holds the old one.
    eveningShow.startsAt = nextEvening(now);
  }
}

/**
 * The result is later than now: at 19:59 it is 20:00 today, but at exactly 20:00 it is 20:00
 * tomorrow.
 */
function nextEvening(now: number): number {
  const today = kenyanMidnight(kenyanDay(now)) + EVENING_MS;
  return today > now ? today : today + DAY;
}

/**
 * Without an id, openShow creates one. If no account is marked isSystem, no evening show is
 * planned.
 */
function planEvening(world: World, id?: number): void {
  const host = world.state.accounts.accounts.find(({ isSystem }) => isSystem);
  if (!host) return;
  const startsAt = nextEvening(world.now());
  openShow(world, { id, name: 'The Evening Quiz', startsAt, hostId: host.id });
}

/**
 * A show that hasn't ended counts as ending at infinity, so it is never old. Shows that a member
 * joined are kept for a day, and those with only bots for an hour.
 */
const isOld = ({ endedAt = Number.POSITIVE_INFINITY, seats }: Show, now: number): boolean =>
  now - endedAt > (seats.some(({ userId }) => userId) ? DAY : HOUR);

export default area({
  seed: () => ({ liveShows: [] }),
  past: [[0, (world) => planEvening(world, 8_951)]],
  rpcRoutes,
  catchUp(world) {
    const now = world.now();
    planShows(world);
    // Runs after planning, so a show opened late gets its missed turns in the same pass.
    for (const show of world.state.liveShows) runShow(world, show);
    if (world.state.liveShows.some((show) => isOld(show, now))) {
      world.state.liveShows = world.state.liveShows.filter((show) => !isOld(show, now));
    }
  },
});
