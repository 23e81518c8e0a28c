import { api } from '../../api/backend';
import { count, flag, listOf, maybeWords, part, recordOf, words } from '../../api/fields';
import { isRecord, records, type Wire } from '../../utils/json';
import { requireReply } from '../../utils/reply';

const toTeam = recordOf({
  id: count('id'),
  name: words('name'),
  icon: words('icon'),
  color: maybeWords('color'),
  /** The rank among all teams, or 0. */
  rank: count('rank'),
  members: count('member_count'),
  score: count('total_score'),
  wins: count('total_wins'),
  /** Percent. */
  winRate: count('win_rate'),
  /** The code for inviting others. The server sends it only to members of the team. */
  code: words('code'),
});

export type Team = ReturnType<typeof toTeam>;

/** Returns the best teams, or those that match a search. */
export async function readTeams(query?: string) {
  const reply: Wire = requireReply(await api.getTeamsList(query || undefined));
  return {
    teams: records(reply.teams).map(toTeam),
    /** The member's own team, or 0. */
    ownId: count('user_team_id')(reply),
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
      id: count('id'),
      name: words('name'),
      /** "leader", "admin", or any other word for a plain member. */
      role: words('role'),
      score: count('contribution_score'),
    }),
  ),
  pending: listOf('pending_members', recordOf({ id: count('id'), name: words('name') })),
  isMember: flag('is_member'),
  isLeader: flag('is_leader'),
  isAdmin: flag('is_admin'),
  challenge: part(
    'active_challenge',
    recordOf({
      name: words('name'),
      value: count('current_value'),
      target: count('target_value'),
      percent: count('progress_percent'),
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
export const compact = (score: number): string =>
  score >= 1_000 ? `${(score / 1_000).toFixed(1)}k` : String(score);

export const emblemOf = ({ icon }: Pick<Team, 'icon'>): string =>
  icon === 'fa-users' ? '👥' : '🏆';
