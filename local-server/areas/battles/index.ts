/*
 * Serves the routes through which members challenge each other to quiz battles, and seeds a
 * history of settled ones. All battles sit in one list in the world state. A handler either
 * filters that list or fetches one battle through battleFor, which also checks that the caller may
 * see it. Changes to a battle are left to the functions from ./battle, and every battle that is
 * sent out is shaped by reply for the member who asks. Stakes are kept in cents and sent in
 * dollars.
 */
import { isBlocked } from '@/local-server/areas/chat/blocks';
import { nameFor, reachableMember } from '@/local-server/areas/people/members';
import { FEE_PERCENT, prizeOf } from '@/local-server/areas/pools/pot';
import { allows } from '@/local-server/areas/preferences/switches';
import { CATEGORIES } from '@/local-server/areas/rounds/bank';
import { hasBegun, ownRound, UNPLAYED } from '@/local-server/areas/rounds/shared';
import { area, type Past } from '@/local-server/kernel/area';
import { byId } from '@/local-server/kernel/ids';
import { idParam, numberParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import {
  acceptBattle,
  type Battle,
  continueBattles,
  declineBattle,
  openBattle,
  playsIn,
  scoreOf,
  settleBattle,
  winnerIdOf,
} from './battle';

/**
 * Adds this area's part to the shared State type by declaration merging. The seed at the end of
 * the file has to supply the same shape.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    battles: {
      list: Battle[];
      /** When a bot last challenged each member. */
      challengedAt: Record<number, number>;
    };
  }
}

/** Dollars. */
const WAGERS = [0, 10, 20, 50, 100];
/**
 * Limits only the completed battles that are sent. The statistics still count every finished
 * battle.
 */
const RECENT_COUNT = 50;

/**
 * Returns the state as this member sees it. "in_progress" means that only the opponent has played.
 */
function stateOf(world: World, battle: Battle, viewerId: number): string {
  // A battle without a round gets the round id 0 here, so that hasBegun receives a number.
  const { settled, makerId, opponentId, roundId = 0 } = battle;
  if (settled) return 'completed';
  // This check has to come before otherId is worked out, because the challenger's view would
  // otherwise look up the score of an undefined member.
  if (!opponentId) return 'pending';
  const otherId = viewerId === makerId ? opponentId : makerId;
  const hasOtherPlayed = scoreOf(world, battle, otherId) !== undefined;
  // If 11 challenged 12 and only 12 has a score, 11 sees "in_progress" until they begin their own
  // round, and "accepted" from then on. Member 12 sees "accepted" the whole time, since 11 has no
  // score yet.
  return hasOtherPlayed && !hasBegun(world, roundId, viewerId) ? 'in_progress' : 'accepted';
}

/**
 * Meant for settled battles only, as reply calls it. A battle without a winner id is a tie and
 * pays nothing.
 */
function outcome(battle: Battle): Wire {
  const winner = winnerIdOf(battle);
  // The first score belongs to the challenger and the second to the opponent. UNPLAYED is a marker
  // and no score, so it is turned into undefined before it can reach the app.
  const [challenger_score, opponent_score] = battle.scores.map((score) =>
    score === UNPLAYED ? undefined : score,
  );
  // The prize is in cents, so it is divided by 100 to match wager_amount in the reply.
  return {
    result: winner ? (winner === battle.makerId ? 'challenger_win' : 'opponent_win') : 'tie',
    winner_id: winner ?? null,
    winner_payout: winner ? prizeOf(battle) / 100 : 0,
    challenger_score,
    opponent_score,
  };
}

/**
 * The scores of both sides are added only once the battle is settled. Until then, the viewer gets
 * the fields of their own round instead.
 */
function reply(world: World, battle: Battle, viewerId: number): Wire {
  const { id, makerId, opponentId, category, stake, roundId } = battle;
  return {
    id,
    challenger_id: makerId,
    challenger_name: nameFor(world, makerId, viewerId),
    opponent_name: opponentId ? nameFor(world, opponentId, viewerId) : '',
    category,
    wager_amount: stake / 100,
    state: stateOf(world, battle, viewerId),
    ...(battle.settled ? outcome(battle) : ownRound(world, roundId, viewerId)),
  };
}

/**
 * An offer ends as soon as the battle has an opponent. A block between the two members hides it as
 * well, without changing the battle.
 */
const isOffered = (world: World, battle: Battle, userId: number): boolean =>
  !battle.opponentId && battle.offeredTo === userId && !isBlocked(world, battle.makerId, userId);

/** Returns a battle. Throws if the caller neither plays in it nor was challenged. */
function battleFor({ world, caller }: MemberCall, params: Wire): Battle {
  const battle = byId(world.state.battles.list, idParam(params, 'battle_id'));
  // An unknown id and a battle between other members get the same refusal, so the answer doesn't
  // reveal which battles exist.
  if (!battle || !(playsIn(battle, caller.id) || isOffered(world, battle, caller.id))) {
    throw new Refusal('This battle was not found.');
  }
  return battle;
}

/** The accounts that people use to try the app. */
const TRIAL_ACCOUNTS = [12, 11];

/** Returns the other account that could accept the battle. */
const otherTrialAccount = (world: World, userId: number): number | undefined =>
  TRIAL_ACCOUNTS.find(
    (id) =>
      id !== userId && !isBlocked(world, id, userId) && allows(world, id, 'challenge_invites'),
  );

const rpcRoutes: RpcRoutes = {
  '/api/battles/list': member(({ world, caller }) => {
    const { list } = world.state.battles;
    // The filter makes a new array, so reversing it leaves the stored list in its order.
    const ownBattles = list.filter((battle) => playsIn(battle, caller.id)).reverse();
    const finished = ownBattles.filter(({ settled }) => settled);
    const wins = finished.filter((battle) => winnerIdOf(battle) === caller.id).length;
    // Whatever is neither a win nor a tie is a loss. With 5 finished battles, 2 wins and 1 tie,
    // there are 2 losses and the win rate is 40.
    const ties = finished.filter((battle) => !winnerIdOf(battle)).length;
    const replies = (battles: Battle[]) => battles.map((battle) => reply(world, battle, caller.id));
    return {
      success: true,
      stats: {
        total_battles: finished.length,
        wins,
        losses: finished.length - wins - ties,
        ties,
        win_rate: finished.length > 0 ? (wins / finished.length) * 100 : 0,
      },
      pending_received: replies(list.filter((battle) => isOffered(world, battle, caller.id))),
      active: replies(ownBattles.filter(({ settled }) => !settled)),
      completed: replies(finished.slice(0, RECENT_COUNT)),
    };
  }),

  '/api/battles/config': member(() => ({
    success: true,
    config: { platform_fee_percent: FEE_PERCENT },
  })),

  '/api/battles/detail': member((call, params) => ({
    success: true,
    battle: reply(call.world, battleFor(call, params), call.caller.id),
  })),

  '/api/battles/create': member(({ world, caller }, params) => {
    const category = byId(CATEGORIES, idParam(params, 'category_id'));
    if (!category) throw new Refusal('This category was not found.');
    // A missing amount counts as 0, which is an allowed wager and makes the battle free.
    const wager = numberParam(params, 'wager_amount') ?? 0;
    if (!WAGERS.includes(wager)) throw new Refusal('This entry fee is not available.');
    const opponentId = idParam(params, 'opponent_id');
    // The opponent is optional. If one is named, it must be another member whom the caller can
    // reach.
    if (
      opponentId &&
      (opponentId === caller.id || !reachableMember(world, opponentId, caller.id))
    ) {
      throw new Refusal('This member was not found.');
    }
    // Asked only after the member was found reachable, so that the caller learns nothing about the
    // preferences of anybody else.
    if (opponentId && !allows(world, opponentId, 'challenge_invites')) {
      throw new Refusal('This member doesn’t accept challenges.');
    }
    // A wager of 20 dollars is stored as a stake of 2,000 cents. Without a named opponent, the
    // battle is offered to the other trial account if that one can be challenged, and closed stays
    // false.
    const battle = openBattle(world, {
      makerId: caller.id,
      category: category.name,
      stake: wager * 100,
      offeredTo: opponentId || otherTrialAccount(world, caller.id),
      closed: opponentId > 0,
    });
    return { success: true, ...extraFields({ battle_id: battle.id }) };
  }),

  '/api/battles/accept': member((call, params) => {
    const battle = battleFor(call, params);
    // The lookup above lets in players as well as the invited member, so the challenger has to be
    // turned away here.
    if (battle.makerId === call.caller.id) throw new Refusal('This is your own challenge.');
    acceptBattle(call.world, battle, call.caller.id);
    return { success: true };
  }),

  '/api/battles/decline': member((call, params) => {
    const battle = battleFor(call, params);
    // Players pass the lookup too, but only an offer that is still open can be declined.
    if (!isOffered(call.world, battle, call.caller.id)) {
      throw new Refusal('This challenge can no longer be declined.');
    }
    declineBattle(call.world, battle);
    return { success: true };
  }),
};

/**
 * Describes a battle that was played some days ago. The scores are given as challenger first,
 * opponent second, and the stake is 0, so the seeded history involves no wagers.
 */
const pastBattle = (
  id: number,
  daysAgo: number,
  makerId: number,
  opponentId: number,
  scores: Battle['scores'],
): Past => [
  daysAgo,
  (world) => {
    // The remainder picks a category from the challenger's id, so the same battle gets the same
    // category at each start.
    const { name: category } = CATEGORIES[makerId % CATEGORIES.length] ?? { name: '' };
    settleBattle(world, openBattle(world, { id, makerId, opponentId, scores, category, stake: 0 }));
  },
];

export default area({
  seed: () => ({ battles: { list: [], challengedAt: {} } }),
  past: [
    pastBattle(8_951, 12, 103, 106, [8, 5]),
    pastBattle(8_952, 11, 107, 102, [6, 7]),
    pastBattle(8_953, 10, 101, 104, [9, 4]),
    pastBattle(8_954, 9, 11, 103, [7, 5]),
    pastBattle(8_955, 6, 109, 113, [8, 6]),
    pastBattle(8_956, 5, 12, 11, [8, 6]),
    pastBattle(8_957, 4, 106, 103, [4, 6]),
    pastBattle(8_958, 2, 101, 11, [6, 6]),
  ],
  rpcRoutes,
  catchUp: continueBattles,
});
