/*
 * Works out quiz events from the clock and pays extra diamonds for rounds that were finished
 * during them. The events themselves aren't stored: a time gives the number, span and theme of
 * each, and the state holds just the wins and the time of the last check. `catchUp` turns finished
 * rounds into wins and pays them, and the routes pick wins by span and sum them up for figures and
 * leaderboards. Wins have to be caught up before they are read: `eventBonus` does so itself, while
 * the routes rely on `catchUp` being handed to `area`. The theme of the month reads the rounds
 * directly instead.
 */
import { area } from '@/local-server/kernel/area';
import { DAY, HOUR, kenyanDay, kenyanMidnight } from '@/local-server/kernel/days';
import { HttpFailure } from '@/local-server/kernel/http';
import { numberParam } from '@/local-server/kernel/params';
import { type HttpRoutes, member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { kenyanDate, toServerTime } from '@/utils/time';
import { addDiamonds } from './diamonds';
import { boardName, mayRank } from './people/members';
import { showPage } from './webSite';

/** Quiz events. A paid round that is finished during an event pays several times as much. */

/** A mega event runs for two days out of three. */
const EVENT_EVERY_MS = 3 * DAY;
const EVENT_MS = 2 * DAY;
const THEMES = [
  ['SAFARI', '🦁', 'Wild Kenya'],
  ['KARIBU', '🥁', 'Music of the Coast'],
  ['HARAMBEE', '🤝', 'Together'],
] as const;
const AMBASSADOR_COUNT = 33;

/** How far Kenyan time is ahead of UTC. */
const KENYAN_OFFSET_MS = 3 * HOUR;

/**
 * Counted from midnight in Kenya, so from 09:00 to 21:00. Spots are for members, not for rounds.
 */
const FLASH = { from: 9 * HOUR, to: 21 * HOUR, spots: 50 };
/** How many times its usual diamonds a round pays during each event. */
const MULTIPLIERS = { mega: 2, flash: 3 };
const NAMES = { mega: 'Mega event', flash: 'Flash of the Day' };

type Kind = keyof typeof MULTIPLIERS;

/**
 * A finished round as figures and leaderboards need it. `coins` is the event's extra for a win,
 * but the round's own diamonds for the theme of the month.
 */
interface Play {
  userId: number;
  /** Percent. */
  score: number;
  /** Diamonds. */
  coins: number;
  at: number;
}

/**
 * A round that ends while both events run gives two wins with the same `attemptId`, one of each
 * kind.
 */
interface Win extends Play {
  of: Kind;
  attemptId: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    eventWins: { list: Win[]; checkedAt: number };
  }
}

interface Span {
  startsAt: number;
  endsAt: number;
}

/**
 * The end is not part of the span, so a round at the turn of two months counts for one of them.
 */
const isDuring = ({ startsAt, endsAt }: Span, at: number) => at >= startsAt && at < endsAt;

function megaOf(eventNumber: number): Span & { id: number; theme: (typeof THEMES)[number] } {
  // Events are counted from the start of 1970 in UTC, so each begins at 00:00 UTC, which is 03:00
  // in Kenya.
  const startsAt = eventNumber * EVENT_EVERY_MS;
  // Themes take turns: event 7 gets 7 % 3 = 1, the second one. The fallback satisfies the type of
  // an indexed read.
  const theme = THEMES[eventNumber % THEMES.length] ?? THEMES[0];
  return { id: eventNumber, theme, startsAt, endsAt: startsAt + EVENT_MS };
}

/**
 * On the day without an event this is still the number of the one just over, so callers also check
 * `isDuring`.
 */
const eventNumberAt = (now: number) => Math.floor(now / EVENT_EVERY_MS);

/** Returns the flash event of the current day in Kenya, or of the day `days` later. */
function flashAt(now: number, days = 0): Span & { id: number } {
  const id = kenyanDay(now) + days;
  const midnight = kenyanMidnight(id);
  return { id, startsAt: midnight + FLASH.from, endsAt: midnight + FLASH.to };
}

/**
 * Returns the month of the current theme. A theme is only a name: rounds pay no more than usual.
 */
function monthOf(now: number): Span {
  // Moved ahead by the offset, the UTC getters read the Kenyan calendar. 31 January 22:00 UTC is
  // already February in Kenya, and that month starts at 31 January 21:00 UTC.
  const date = new Date(now + KENYAN_OFFSET_MS);
  const month = date.getUTCMonth();
  // `Date.UTC` carries over: month 12 is January of the next year, so December needs no special
  // case.
  const monthStart = (monthsAhead: number) =>
    Date.UTC(date.getUTCFullYear(), month + monthsAhead) - KENYAN_OFFSET_MS;
  return { startsAt: monthStart(0), endsAt: monthStart(1) };
}

/**
 * A win belongs to an event by the time its round was finished, as it stores no event number.
 */
const winsIn = ({ state }: World, kind: Win['of'], span: Span): Win[] =>
  state.eventWins.list.filter((win) => win.of === kind && isDuring(span, win.at));

/** All rounds of the month count for its theme, without the extra diamonds from events. */
const monthlyPlays = ({ state }: World, span: Span): Play[] =>
  state.rounds.attempts.flatMap(({ userId, result }) =>
    result && isDuring(span, result.at)
      ? { userId, score: result.score * 10, coins: result.diamonds, at: result.at }
      : [],
  );

const statsOf = (plays: readonly Play[]) => ({
  participants: new Set(plays.map(({ userId }) => userId)).size,
  attempts: plays.length,
  total_payouts: plays.reduce((sum, { coins }) => sum + coins, 0),
});

/** Returns the leaderboard, best first. It has only members that the viewer may see. */
function boardOf(world: World, viewerId: number, plays: readonly Play[]) {
  // Members whom the viewer may not see go before the ranks are given, so the ranks have no gaps
  // but can differ from viewer to viewer.
  return [...new Set(plays.map(({ userId }) => userId))]
    .filter((id) => mayRank(world, id, viewerId))
    .map((id) => {
      // Never empty, as the ids come from the same plays; `Math.max` of nothing would be
      // -Infinity.
      const ownPlays = plays.filter(({ userId }) => userId === id);
      return {
        name: boardName(world, id),
        plays: ownPlays.length,
        best: Math.max(...ownPlays.map(({ score }) => score)),
        coins: ownPlays.reduce((sum, { coins }) => sum + coins, 0),
      };
    })
    .sort((one, other) => other.coins - one.coins || other.best - one.best)
    .map((row, index) => ({ rank: index + 1, ...row }));
}

/** Rounds up, so that a phone that asks again after its countdown finds the next event. */
const secondsIn = (ms: number) => Math.max(0, Math.ceil(ms / 1000));

/**
 * Splits the rounded total, so the parts add up to it: 90,061 seconds are 1 day, 1 hour, 1 minute
 * and 1 second.
 */
function countdown(ms: number) {
  const total = secondsIn(ms);
  return {
    total_seconds: total,
    days: Math.floor(total / 86_400),
    hours: Math.floor((total % 86_400) / 3_600),
    minutes: Math.floor((total % 3_600) / 60),
    seconds: total % 60,
  };
}

/**
 * Works for past and coming events alike; one that hasn't started has no wins, so its figures are
 * 0.
 */
function megaReply(world: World, eventNumber: number) {
  const mega = megaOf(eventNumber);
  const [code, emoji, theme_name] = mega.theme;
  const stats = { ...statsOf(winsIn(world, 'mega', mega)), bonuss_remaining: 0 };
  return { id: mega.id, code, emoji, theme_name, multiplier: MULTIPLIERS.mega, stats };
}

function flashReply(world: World, flash: Span & { id: number }) {
  const stats = statsOf(winsIn(world, 'flash', flash));
  return {
    id: flash.id,
    name: NAMES.flash,
    tier: 'daily',
    tier_label: 'Daily Flash',
    multiplier: MULTIPLIERS.flash,
    banner_text: 'Every round counts',
    requirements: { min_level: 'L0', min_streak: 0 },
    spots: spotsOf(stats.participants),
    stats,
  };
}

/**
 * With 20 members in, 40 per cent of the 50 spots are taken. `catchUp` lets no further member in
 * at 50, so it stays at 100 or below.
 */
const spotsOf = (claimed: number) => ({
  max_spots: FLASH.spots,
  spots_claimed: claimed,
  fill_percentage: (claimed / FLASH.spots) * 100,
  is_full: claimed >= FLASH.spots,
});

/**
 * `endsAt` is the first moment of the next month, so a second is taken off to show the last day of
 * this one.
 */
const currentTheme = (now: number) => {
  const { startsAt, endsAt } = monthOf(now);
  return {
    code: 'know-your-county',
    name: 'Know Your County',
    emoji: '🗺️',
    hashtag: '#KnowYourCounty',
    state: 'active',
    start_date: kenyanDate(startsAt),
    end_date: kenyanDate(endsAt - 1000),
    bonus_multiplier: 1,
    share_hashtags: '#Brivano #KnowYourCounty',
    enable_leaderboard: true,
  };
};

const rpcRoutes: RpcRoutes = {
  '/api/mega-event/status': member(({ world }) => {
    const now = world.now();
    const eventNumber = eventNumberAt(now);
    const isRunning = isDuring(megaOf(eventNumber), now);
    // Between events the reply is about the next one, and its countdown runs to the start instead
    // of the end.
    const event = megaOf(isRunning ? eventNumber : eventNumber + 1);
    const changesAt = isRunning ? event.endsAt : event.startsAt;
    // The two latest events that are over. With number 100 running these are 99 and 98; in the
    // pause after it, 100 and 99.
    const pastNumbers = [eventNumber - (isRunning ? 1 : 0), eventNumber - (isRunning ? 2 : 1)];
    return {
      success: true,
      event_type: isRunning ? 'active' : 'upcoming',
      event: { ...megaReply(world, event.id), countdown: countdown(changesAt - now) },
      recent_events: pastNumbers.map((id) => megaReply(world, id)),
    };
  }),

  '/api/mega-event/leaderboard': member(({ world, caller }) => {
    const mega = megaOf(eventNumberAt(world.now()));
    // Between events the board is empty, though `event_code` still names the event just over.
    const isRunning = isDuring(mega, world.now());
    const board = boardOf(world, caller.id, isRunning ? winsIn(world, 'mega', mega) : []);
    return {
      success: true,
      event_code: mega.theme[0],
      leaderboard: board.map(({ rank, name, plays, best, coins }) => ({
        rank,
        name,
        challenge_count: plays,
        best_score: best,
        total_payout: coins,
        qualifies_ambassador: rank <= AMBASSADOR_COUNT,
      })),
    };
  }),

  '/api/flash/status': member(({ world }) => {
    const now = world.now();
    const flash = flashAt(now);
    if (isDuring(flash, now)) {
      const left = secondsIn(flash.endsAt - now);
      return {
        success: true,
        active: true,
        flash: { ...flashReply(world, flash), time_remaining_seconds: left },
      };
    }
    // Before 09:00 today's event is still to come; from 21:00 on it is tomorrow's.
    const next = now < flash.startsAt ? flash : flashAt(now, 1);
    const upcoming = { ...flashReply(world, next), start_time: toServerTime(next.startsAt) };
    return { success: true, active: false, upcoming };
  }),

  '/api/flash/:id/spots': member(({ world }) =>
    spotsOf(statsOf(winsIn(world, 'flash', flashAt(world.now()))).participants),
  ),

  '/api/flash/leaderboard': member(({ world, caller }, params) => {
    const flash = flashAt(world.now());
    const wins = isDuring(flash, world.now()) ? winsIn(world, 'flash', flash) : [];
    // Between 1 and 100 rows, 20 if no limit is given. The cut comes after ranking, so the ranks
    // stay as they are.
    const max = Math.min(100, Math.max(1, numberParam(params, 'limit') ?? 20));
    return {
      success: true,
      flash_name: NAMES.flash,
      leaders: boardOf(world, caller.id, wins)
        .slice(0, max)
        .map(({ rank, name, best, coins }) => ({ rank, name, score: best, payout: coins })),
    };
  }),

  '/api/event-skin/active': member(({ world }) => {
    const now = world.now();
    const { participants, attempts } = statsOf(monthlyPlays(world, monthOf(now)));
    return {
      success: true,
      active: true,
      event: { ...currentTheme(now), stats: { participants, attempts } },
    };
  }),

  '/api/event-skin/leaderboard': member(({ world, caller }) => ({
    success: true,
    leaders: boardOf(world, caller.id, monthlyPlays(world, monthOf(world.now()))).map(
      ({ rank, name, plays, best, coins }) => ({
        rank,
        name,
        challenges: plays,
        best_score: best,
        total_earned: coins,
      }),
    ),
  })),
};

const httpRoutes: HttpRoutes = {
  'GET /event/:code': ({ world, pathParams }, _request, response) => {
    const { code, name, emoji, hashtag } = currentTheme(world.now());
    // There is a page for the current theme alone.
    if (pathParams.code !== code) throw new HttpFailure(404, 'Not found');
    showPage(response, `${emoji} ${name}`, `<p>${hashtag}</p><p>Open the app to play along.</p>`);
  },
};

/** Returns whether the flash event at that time has a place for a member. */
function hasSpot(world: World, userId: number, at: number): boolean {
  // A member who has a spot keeps it for further rounds of the day, even when all 50 are taken.
  const players = new Set(winsIn(world, 'flash', flashAt(at)).map((win) => win.userId));
  return players.has(userId) || players.size < FLASH.spots;
}

/**
 * Counts rounds that were finished since the last call for the events at that time. Paid rounds
 * earn extra diamonds.
 */
function catchUp(world: World): void {
  const { rounds, eventWins } = world.state;
  // Read before it is overwritten in the next line; otherwise all rounds finished since the last
  // check would be skipped.
  const since = eventWins.checkedAt;
  eventWins.checkedAt = world.now();
  for (const { id: attemptId, userId, result } of rounds.attempts) {
    // A round finished in the very millisecond of the last check is looked at again, as it may
    // have come after it. The next line keeps it from being paid twice.
    if (!result || result.at < since) continue;
    // One win of either kind marks the round as done, so both kinds have to be added in the same
    // pass.
    if (eventWins.list.some((win) => win.attemptId === attemptId)) continue;
    const { score, at } = result;
    // Goes by the time the round was finished and not by the current one, so a late check still
    // pays for an event that is over by now.
    const runningKinds = [
      isDuring(megaOf(eventNumberAt(at)), at) && 'mega',
      isDuring(flashAt(at), at) && 'flash',
    ] as const;
    for (const kind of runningKinds) {
      if (!kind || (kind === 'flash' && !hasSpot(world, userId, at))) continue;
      // The round has paid its usual diamonds already, so one share is taken off. For 20 diamonds
      // the mega event adds 20 and the flash event 40, which makes 80 in all.
      const coins = result.diamonds * (MULTIPLIERS[kind] - 1);
      eventWins.list.push({ of: kind, attemptId, userId, score: score * 10, coins, at });
      // A round that paid nothing is still kept as a win: it counts in the figures and takes a
      // flash spot.
      if (!coins) continue;
      addDiamonds(world, userId, coins, `${NAMES[kind]}: ${MULTIPLIERS[kind]}x payouts`, {
        type: 'earn_play',
        at,
      });
    }
  }
}

/** Returns how many diamonds the events add to a finished round. */
export function eventBonus(world: World, attemptId: number): number {
  // Makes sure that a round finished just now has its wins before they are summed. A round outside
  // events gives 0.
  catchUp(world);
  return world.state.eventWins.list
    .filter((win) => win.attemptId === attemptId)
    .reduce((sum, { coins }) => sum + coins, 0);
}

export default area({
  seed: () => ({ eventWins: { list: [], checkedAt: 0 } }),
  past: [[0, catchUp]],
  rpcRoutes,
  httpRoutes,
  catchUp,
});
