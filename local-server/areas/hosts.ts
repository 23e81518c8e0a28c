/*
 * Works out how active members are as hosts, from the pools and tournaments they opened and the
 * friends they invited. Nothing is stored here: each request goes through the current state again.
 * hostedEvents brings both kinds of event into one shape, hostStatsOf turns them into XP, a level
 * and earnings for one member, and the routes show these as a ranking or as the caller's own
 * figures.
 */
import { area } from '@/local-server/kernel/area';
import { member, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { movesOf } from './money';
import { boardName, mayRank } from './people/members';
import { guestsOf } from './pools/contest';
import { HOST_SHARE } from './pools/pot';
import { inviteLink, invitesOf } from './referrals';
import { purseOf } from './wallet';

const MAX_HOSTS = 50;
const XP = { pool: 20, player: 5, friend: 10 };
/**
 * Ordered from the highest down, because the first level whose threshold is reached is taken. With
 * 500 XP a host is a veteran, with 499 rising, and below 100 a newcomer.
 */
const LEVELS = [
  ['legend', 2_000],
  ['veteran', 500],
  ['rising', 100],
] as const;

interface HostedEvent {
  hostId: number;
  players: number[];
}

/** Returns the pools and tournaments that members opened, with their players. */
function hostedEvents(world: World): HostedEvent[] {
  // Pools without a host are left out. The fallback to 0 further down only satisfies the type,
  // since the filter has removed those pools.
  const { pools, tournaments } = world.state;
  return [
    ...pools.list
      .filter(({ hostId }) => hostId)
      .map((pool) => ({ hostId: pool.hostId ?? 0, players: guestsOf(pool) })),
    // Nobody else can join a tournament: its maker plays against bots.
    ...tournaments.map(({ makerId }) => ({ hostId: makerId, players: [] })),
  ];
}

export const hostIds = (world: World): number[] => [
  ...new Set(hostedEvents(world).map(({ hostId }) => hostId)),
];

/**
 * The leaderboard passes its events in, so that they aren't collected again for each host.
 */
export function hostStatsOf(world: World, userId: number, events = hostedEvents(world)) {
  const ownEvents = events.filter(({ hostId }) => hostId === userId);
  const players = ownEvents.flatMap((one) => one.players);
  // An invited friend counts only once the invite has its paidAt.
  const friends = invitesOf(world, userId).filter(({ paidAt }) => paidAt);
  // Opening a pool is free, so it counts only if somebody has joined.
  const joinedEvents = ownEvents.filter((one) => one.players.length > 0);
  // Players who come back count each time here. Two pools with three guests and none, plus one
  // such friend, give 20 + 15 + 10 = 45 XP: the empty pool adds nothing.
  const xp =
    joinedEvents.length * XP.pool + players.length * XP.player + friends.length * XP.friend;
  // Each person appears once, even if they came to several events or are also an invited friend.
  const guestIds = [...new Set([...players, ...friends.map((invite) => invite.userId)])];
  // The number of pools includes empty ones and tournaments, unlike the XP. A friend who never
  // joined an event is among the players but can't be retained. The rake adds up the moves in the
  // host's pool purse whose reason starts with HOST_SHARE, and divides the sum by 100.
  return {
    pools: ownEvents.length,
    players: guestIds,
    /** How many players came more than once. */
    retained: guestIds.filter((id) => players.filter((player) => player === id).length > 1).length,
    xp,
    level: LEVELS.find(([, from]) => xp >= from)?.[0] ?? 'newcomer',
    rake:
      movesOf(world, purseOf(userId, 'pool'))
        .filter(({ why }) => why.startsWith(HOST_SHARE))
        .reduce((sum, { amount }) => sum + amount, 0) / 100,
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/host-leaderboard': member(({ world, caller }) => {
    const events = hostedEvents(world);
    // Somebody who hosted several events must be listed once. Hosts who may not be ranked for this
    // caller are dropped before their figures are worked out.
    const hosts = [...new Set(events.map(({ hostId }) => hostId))]
      .filter((id) => mayRank(world, id, caller.id))
      .map((id) => {
        const { pools, xp } = hostStatsOf(world, id, events);
        return { name: boardName(world, id), pools_created: pools, xp };
      })
      .sort((one, other) => other.xp - one.xp);
    // Cut only after sorting, so the hosts with the most XP remain.
    return { success: true, hosts: hosts.slice(0, MAX_HOSTS) };
  }),

  '/api/mobile/ambassador/dashboard': member(({ world, caller }) => {
    const { level, xp, players, rake } = hostStatsOf(world, caller.id);
    return {
      success: true,
      host_level: level,
      hosting_xp: xp,
      unique_players: players.length,
      rake_earnings: rake,
    };
  }),

  '/agent/dashboard/data': member(({ world, caller, origin }) => {
    // In the funnel, signups counts all invites, while paid counts the different people among
    // guests and friends with a paidAt. The referral_count is the number of hosted events.
    const { level, pools, players, retained, rake } = hostStatsOf(world, caller.id);
    return {
      success: true,
      referral_url: inviteLink(origin, caller),
      agent: { name: caller.name, status: `${level} host` },
      funnel: {
        signups: invitesOf(world, caller.id).length,
        paid: players.length,
        retained,
        referral_count: pools,
      },
      earnings: { total: rake },
    };
  }),

  '/agent/starter-pack': member(({ caller, origin }) => {
    const link = inviteLink(origin, caller);
    return {
      success: true,
      referral_url: link,
      offer: 'You and your friend both get 50 Gold when they finish their first quiz.',
      openers: [
        `Hi! I play quizzes on Brivano and meet people from around here. Join me: ${link}`,
        `Ten questions, two minutes. Do you know more than I do? ${link}`,
      ],
      follow_ups: [
        'Did you get to try the quiz? The first round is free.',
        'We are opening a pool on Saturday evening. Shall I keep you a place?',
      ],
      rules: [
        'Say honestly how it works: people win by knowing the answers.',
        'Never promise anybody that they will earn money.',
        'Write to people you know, and only once.',
      ],
      proof_tips: [
        'Friends count once they have joined through your link and finished a quiz.',
        'You see all of them under “Refer & Earn”.',
      ],
    };
  }),
};

export default area({ rpcRoutes });
