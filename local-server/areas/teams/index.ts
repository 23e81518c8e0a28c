/*
 * Serves the calls about teams and seeds the first ones. Ranks and scores are not stored:
 * rankTeams calculates them for all teams on each call that needs them. teamFor finds a team the
 * caller may see, and managedTeam also requires the caller to be its leader or an admin. Seats
 * change through addMember and removeMember, which keep a member in one team at a time and end a
 * team when its leader goes.
 */
import { notify, quoted } from '@/local-server/areas/notifications';
import { nameFor, reachableMember } from '@/local-server/areas/people/members';
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { byId, newId } from '@/local-server/kernel/ids';
import { limitTries } from '@/local-server/kernel/limits';
import {
  idParam,
  numberParam,
  pageOf,
  requiredText,
  textParam,
  validName,
} from '@/local-server/kernel/params';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { newCode } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import {
  addMember,
  challengeOf,
  figuresOf,
  isLeader,
  isManager,
  isShown,
  PAGE,
  pointsOf,
  refuseSecondTeam,
  removeMember,
  seatIn,
  type Team,
  teamOf,
} from './team';

/**
 * Adds the teams to the type of the shared state. The seed below must return the same key.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    teams: Team[];
  }
}

const PAGE_SIZE = 50;
const MIN_NAME = 3;
const MAX_NAME = 30;
const MAX_MEMBERS = 50;
const COLORS = ['#0E4F2D', '#1D4ED8', '#A16207', '#9D174D', '#5B21B6'];

/**
 * Picks a color from the ID, so it needs no stored counter. For example, 8_901 % 5 is 1, which
 * gives the second color.
 */
const colorOf = (id: number): string => COLORS[id % COLORS.length] ?? '';

/** Returns all teams with their ranks, best first. */
function rankTeams(world: World) {
  // Mapping first makes a new array, so sorting leaves the stored order alone. Ties go to the
  // lower ID and still get different ranks: two teams with 500 points each become 1 and 2.
  return world.state.teams
    .map((team) => ({ team, ...figuresOf(world, team) }))
    .sort((a, b) => b.total_score - a.total_score || a.team.id - b.team.id)
    .map((row, index) => ({ ...row, rank: index + 1 }));
}

type RankedTeam = ReturnType<typeof rankTeams>[number];

/**
 * Spreads the calculated figures and the rank into the reply. The join code is added only if the
 * viewer has a seat in the team.
 */
function teamReply({ team, ...figures }: RankedTeam, viewerId: number): Wire {
  return {
    id: team.id,
    name: team.name,
    icon: 'fa-users',
    color: team.color,
    member_count: team.seats.length,
    ...figures,
    ...(seatIn(team, viewerId) && { code: team.code }),
  };
}

/**
 * A team that is missing and a team hidden by a block get the same refusal, so the caller can't
 * tell that a hidden one exists.
 */
function teamFor({ world, caller }: MemberCall, id: number): Team {
  const team = byId(world.state.teams, id);
  if (!team || !isShown(world, team, caller.id)) throw new Refusal('This team was not found.');
  return team;
}

/**
 * Visibility is checked before the role, so a hidden team is reported as not found and not as
 * forbidden.
 */
function managedTeam(call: MemberCall, params: Wire): Team {
  const team = teamFor(call, idParam(params, 'team_id'));
  if (!isManager(team, call.caller.id)) {
    throw new Refusal('Only the captain and the admins of this team can do that.');
  }
  return team;
}

/**
 * Returns a member's name for others in the team. They see it even if the member is hidden
 * elsewhere.
 */
const mateName = (world: World, userId: number, viewerId: number): string =>
  reachableMember(world, userId, viewerId)?.name ?? nameFor(world, userId, viewerId);

/** Adds a request to join, and notifies the members who can approve it. */
function askToJoin(world: World, team: Team, userId: number): void {
  // A repeated request stops here, so the managers are notified once.
  if (team.asking.includes(userId)) return;
  team.asking.push(userId);
  const url = `/team-detail?teamId=${team.id}`;
  // The name is worked out again for each manager, because what one viewer may see can differ from
  // what another may see.
  for (const { userId: managerId } of team.seats.filter((one) => isManager(team, one.userId))) {
    const applicant = mateName(world, userId, managerId);
    notify(world, managerId, 'quiz', `${applicant} asks to join your team`, quoted(team.name), {
      url,
    });
  }
}

/** Returns the team with this code. The code is an invitation, so no approval is needed. */
function teamWithCode(call: MemberCall, code: string): Team {
  // Runs before the lookup, so right and wrong codes both use up a try. The key holds the caller's
  // ID, which gives each member their own limit.
  limitTries(
    call.world,
    `team code ${call.caller.id}`,
    10,
    60_000,
    'Too many tries. Wait a minute.',
  );
  // The typed code is put in upper case but the stored one is compared as it is, so stored codes
  // must be in upper case.
  const team = call.world.state.teams.find((one) => one.code === code.toUpperCase());
  if (!team || !isShown(call.world, team, call.caller.id)) {
    throw new Refusal('No team has this code.');
  }
  return team;
}

const rpcRoutes: RpcRoutes = {
  '/api/teams/list': member(({ world, caller }, params) => {
    const query = textParam(params, 'query').toLowerCase();
    // Ranks are given before the search filter, so a team found by name keeps its place among all
    // teams. An empty query matches every name.
    const matches = rankTeams(world).filter(
      ({ team }) => isShown(world, team, caller.id) && team.name.toLowerCase().includes(query),
    );
    return {
      success: true,
      teams: pageOf(params, matches, PAGE_SIZE).rows.map((row) => teamReply(row, caller.id)),
      user_team_id: teamOf(world, caller.id)?.id ?? null,
    };
  }),

  '/api/teams/my-team': member(({ world, caller }) => {
    const row = rankTeams(world).find(({ team }) => seatIn(team, caller.id));
    return { success: true, team: row ? teamReply(row, caller.id) : null };
  }),

  '/api/teams/detail': member((call, params) => {
    const { world, caller } = call;
    const team = teamFor(call, idParam(params, 'team_id'));
    // The cast holds because rankTeams keeps the same team objects, and this team was just found
    // in the same list.
    const row = rankTeams(world).find((one) => one.team === team) as RankedTeam;
    const isAdmin = isManager(team, caller.id);
    // Teammates get the wider naming rule, and outsiders get the general one. The choice applies
    // to the pending members too.
    const nameOf = seatIn(team, caller.id) ? mateName : nameFor;
    const nameReply = (id: number) => ({ id, name: nameOf(world, id, caller.id) });
    return {
      success: true,
      team: teamReply(row, caller.id),
      members: team.seats.map((mate) => ({
        ...nameReply(mate.userId),
        role: mate.role,
        contribution_score: pointsOf(world, mate),
      })),
      pending_members: isAdmin ? team.asking.map(nameReply) : [],
      is_member: Boolean(seatIn(team, caller.id)),
      is_leader: isLeader(team, caller.id),
      is_admin: isAdmin,
      active_challenge: challengeOf(world, team),
    };
  }),

  '/api/teams/create': member(({ world, caller }, params) => {
    // addMember checks this again, but only after the team is in the state. Without the early
    // check, a refused founder would leave a team with no seats behind.
    refuseSecondTeam(world, caller.id);
    const name = validName(requiredText(params, 'name', MAX_NAME), true);
    if (name.length < MIN_NAME) throw new Refusal('Team name must be at least 3 characters');
    // A missing size becomes 20 and fractions are cut off. The result is then held between 2 and
    // MAX_MEMBERS, so 1 becomes 2 and 80 becomes 50.
    const max = Math.trunc(numberParam(params, 'max_members') ?? 20);
    const id = newId(world);
    const team: Team = {
      id,
      name,
      code: newCode(),
      color: colorOf(id),
      asks: params.require_approval === true || params.is_public === false,
      most: Math.min(Math.max(2, max), MAX_MEMBERS),
      seats: [],
      asking: [],
    };
    world.state.teams.push(team);
    addMember(world, team, caller.id);
    // addMember seats everyone as a plain member. The founder holds the first seat and is raised
    // to leader here, because without a leader nobody could approve requests or end the team.
    Object.assign(team.seats[0] ?? {}, { role: 'leader' });
    return { success: true, team_id: id };
  }),

  '/api/teams/join': member((call, params) => {
    const { world, caller } = call;
    const code = textParam(params, 'code');
    // If both a code and a team ID are sent, the code decides.
    const team = code ? teamWithCode(call, code) : teamFor(call, idParam(params, 'team_id'));
    // The first reply may have been lost, so a repeated call succeeds too.
    if (seatIn(team, caller.id)) return { success: true, team_id: team.id };
    // Joining directly needs no separate check for a second team, because addMember refuses it, as
    // it does for a full team.
    if (!team.asks || code) {
      addMember(world, team, caller.id);
      return { success: true, team_id: team.id };
    }
    // askToJoin doesn't look for a current team, so this must come first.
    refuseSecondTeam(world, caller.id);
    askToJoin(world, team, caller.id);
    return { success: true, team_id: team.id, pending: true };
  }),

  '/api/teams/leave': member((call, params) => {
    const team = teamFor(call, idParam(params, 'team_id'));
    if (!seatIn(team, call.caller.id)) throw new Refusal('You are not in this team.');
    removeMember(call.world, team, call.caller.id);
    return { success: true };
  }),

  '/api/teams/kick': member((call, params) => {
    const team = managedTeam(call, params);
    const userId = idParam(params, 'user_id');
    if (!seatIn(team, userId)) throw new Refusal('This member is not in the team.');
    // removeMember ends the whole team when it removes the leader, so an admin must not reach it
    // with the leader's ID.
    if (isLeader(team, userId)) throw new Refusal('The captain can’t be removed.');
    removeMember(call.world, team, userId);
    // With the old code, the removed member could join again at once.
    if (team.asks) team.code = newCode();
    notify(call.world, userId, 'quiz', 'You were removed from a team', quoted(team.name), PAGE);
    return { success: true };
  }),

  '/api/teams/approve': member((call, params) => {
    const team = managedTeam(call, params);
    const userId = idParam(params, 'user_id');
    if (!team.asking.includes(userId)) throw new Refusal('This request is no longer available.');
    // If the team is full, this throws before it touches the requests, so the request stays and no
    // notification is sent. On success it clears the member's requests to all teams.
    addMember(call.world, team, userId);
    notify(call.world, userId, 'quiz', 'You have joined a team', quoted(team.name), PAGE);
    return { success: true };
  }),
};

/**
 * Points count only from the day of joining, so this lets rounds and battles from the last 30 days
 * count for seeded members.
 */
const JOINED_DAYS_AGO = 30;

export default area({
  seed(now) {
    // The order of the IDs sets the roles: first the leader, then an admin, then members. It also
    // lowers the starting points. In team 8_901, where id % 7 is 4, the three members start with
    // 3_640, 2_810 and 1_980. The extra fields come last, so they replace the defaults.
    const team = (id: number, name: string, userIds: number[], more: Partial<Team> = {}): Team => ({
      id,
      name,
      code: newCode(),
      color: colorOf(id),
      asks: false,
      most: 20,
      seats: userIds.map((userId, index) => ({
        userId,
        role: (['leader', 'admin'] as const)[index] ?? 'member',
        joinedAt: now - JOINED_DAYS_AGO * DAY,
        // Only seeded members start with points.
        points: userId > 100 ? 2_400 - index * 830 + (id % 7) * 310 : 0,
      })),
      asking: [],
      ...more,
    });
    return {
      teams: [
        team(8_901, 'Nairobi Lions', [103, 107, 109]),
        team(8_902, 'Mtaa Stars', [11, 101, 114], { asks: true, asking: [108] }),
        team(8_903, 'Coast Minds', [102, 116]),
        team(8_904, 'Lakeside Scholars', [106, 113], { asks: true }),
        team(8_905, 'Rift Valley Runners and Readers', [104, 105]),
      ],
    };
  },
  rpcRoutes,
});
