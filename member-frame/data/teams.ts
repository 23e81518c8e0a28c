import { api } from '@/api/backend';
import { flag, listOf, maybeTextFrom, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import { isRecord, records, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';

const toTeam = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  icon: textFrom('icon'),
  color: maybeTextFrom('color'),
  /** The rank among all teams, or 0. */
  rank: numberFrom('rank'),
  memberCount: numberFrom('member_count'),
  score: numberFrom('total_score'),
  wins: numberFrom('total_wins'),
  /** Percent. */
  winRate: numberFrom('win_rate'),
  /** The code for inviting others. The server sends it only to members of the team. */
  code: textFrom('code'),
});

export type Team = ReturnType<typeof toTeam>;

/** Returns the best teams, or those that match a search. */
export async function readTeams(query?: string) {
  const reply: Wire = requireReply(await api.getTeamsList(query || undefined));
  return {
    teams: records(reply.teams).map(toTeam),
    /** The member's own team, or 0. */
    ownId: numberFrom('user_team_id')(reply),
  };
}

/** Returns a list with the member's own team, or an empty list. */
export async function readOwnTeam(): Promise<Team[]> {
  const { team }: Wire = requireReply(await api.getMyTeam());
  return isRecord(team) ? [toTeam(team)] : [];
}

const toDetail = recordOf({
  members: listOf(
    'members',
    recordOf({
      id: numberFrom('id'),
      name: textFrom('name'),
      /** "leader", "admin", or any other word for a plain member. */
      role: textFrom('role'),
      score: numberFrom('contribution_score'),
    }),
  ),
  pending: listOf('pending_members', recordOf({ id: numberFrom('id'), name: textFrom('name') })),
  isMember: flag('is_member'),
  isLeader: flag('is_leader'),
  isAdmin: flag('is_admin'),
  challenge: nested(
    'active_challenge',
    recordOf({
      name: textFrom('name'),
      value: numberFrom('current_value'),
      target: numberFrom('target_value'),
      percent: numberFrom('progress_percent'),
    }),
  ),
});

/** Returns `undefined` if there is no such team. */
export async function readTeam(id: number) {
  const reply: unknown = await api.getTeamDetail(id);
  return isRecord(reply) && isRecord(reply.team)
    ? { ...toDetail(reply), team: toTeam(reply.team) }
    : undefined;
}

export type TeamDetail = NonNullable<Awaited<ReturnType<typeof readTeam>>>;
export type TeamMember = TeamDetail['members'][number];

/** "999", "1.0k", "12.3k" */
export const compactScore = (score: number): string =>
  score >= 1_000 ? `${(score / 1_000).toFixed(1)}k` : String(score);

export const emblemOf = ({ icon }: Pick<Team, 'icon'>): string =>
  icon === 'fa-users' ? '👥' : '🏆';
