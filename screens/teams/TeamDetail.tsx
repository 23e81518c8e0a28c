/*
 * Loads the team named in the route and shows its figures, challenge, members and join requests,
 * with buttons for what the member may do. Every server action goes through useAction, with a
 * description and a check that reads the team again to see whether the action has taken effect.
 * Joining, kicking and approving end in onChange, which reloads the team; leaving ends in onBack,
 * which closes the page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import {
  compactScore,
  readTeam,
  type TeamDetail,
  type TeamMember,
} from '@/member-frame/data/teams';
import {
  Button,
  Card,
  EmptyState,
  ErrorState,
  Heading,
  LoadingState,
  Progress,
  Row,
  Section,
} from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import { requireReply, throwIfRefused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Emblem } from './Emblem';

/** A team, its members, and what the member can do there. */
export default function TeamDetailScreen({
  params,
  onBack,
}: Pick<ScreenProps, 'params' | 'onBack'>) {
  const id = number(params.teamId);
  // An id of 0 sends no request: the 0 itself becomes the data and, being falsy, leads to “Team
  // not found”.
  const load = useAsync(async () => id && readTeam(id), [id], { staysShown: true });
  // The render tests data before error, so if both are present, the team is shown and not the
  // error.
  const { data: detail, loading } = load;
  return (
    <MintPage onBack={onBack} backLabel="‹ Back" refresh={pullToRefresh(load)}>
      {loading ? (
        <LoadingState />
      ) : detail ? (
        <TeamContent detail={detail} onChange={load.reload} onBack={onBack} />
      ) : load.error ? (
        <ErrorState code={load.error} onRetry={load.reload} />
      ) : (
        <EmptyState emoji="👥" title="Team not found" />
      )}
    </MintPage>
  );
}

interface TeamContentProps {
  detail: TeamDetail;
  onChange: () => void;
  onBack: () => void;
}

function TeamContent({ detail, onChange, onBack }: TeamContentProps) {
  // The emblem gets its own background colour because the band behind it already has the team's. A
  // rank of 0 is shown as a dash. Kick buttons need an admin, and the leader's row doesn't get one
  // even then.
  const { team, members, pending: joinRequests, challenge, isMember, isAdmin } = detail;
  return (
    <>
      <View style={[styles.hero, { backgroundColor: team.color ?? colors.purpleSub }]}>
        <Emblem team={{ ...team, color: colors.bg1 }} size={72} />
      </View>
      <Row style={styles.head}>
        <View style={styles.grow}>
          <Heading level={1} style={styles.name}>
            {team.name}
          </Heading>
          <Text
            style={styles.line}
          >{`Rank #${team.rank || '—'} · ${pluralize(team.memberCount, 'member')}`}</Text>
        </View>
        <MembershipButton detail={detail} onChange={onChange} onBack={onBack} />
      </Row>
      <Figures
        figures={[
          { label: 'team XP', value: compactScore(team.score), color: colors.greenVal },
          { label: 'wins', value: team.wins },
          { label: 'win rate', value: `${Math.round(team.winRate)}%` },
        ]}
      />
      {challenge && (
        <Card>
          <Text style={styles.title}>{challenge.name}</Text>
          <Progress pct={challenge.percent} accessibilityLabel={challenge.name} />
          <Text style={styles.line}>
            {`${challenge.value}/${challenge.target} — ${Math.round(challenge.percent)}%`}
          </Text>
        </Card>
      )}
      {isMember && (
        <Card>
          <Row style={styles.code}>
            <View style={styles.grow}>
              <Text style={styles.title}>Invite code</Text>
              <Text style={styles.line}>Share to recruit</Text>
            </View>
            <Text selectable style={styles.signs}>
              {team.code}
            </Text>
          </Row>
        </Card>
      )}
      <Section title="Members">
        {members.map((member) => (
          <Member
            key={member.id}
            member={member}
            teamId={team.id}
            canKick={isAdmin && member.role !== 'leader'}
            onChange={onChange}
          />
        ))}
      </Section>
      {joinRequests.length > 0 && (
        <Section title="Pending Requests">
          {joinRequests.map(({ id, name }) => (
            <JoinRequest key={id} id={id} name={name} teamId={team.id} onChange={onChange} />
          ))}
        </Section>
      )}
    </>
  );
}

/** The button that joins, leaves or disbands the team. */
function MembershipButton({ detail, onChange, onBack }: TeamContentProps) {
  // Offers “Join” to outsiders, “Disband” to the leader and “Leave” to other members.
  const { team, isMember, isLeader } = detail;
  // The server may let the member in at once or only record a request; pending in the reply tells
  // which.
  const joining = useAction((id: number) => api.joinTeam(id).then(requireReply), {
    alert: 'Error',
    once: {
      name: `team ${team.id}`,
      describe: () => [`your request to join ${team.name}`, 'sent'],
      // Being a member proves that the request arrived. Not being one proves nothing, since the
      // request may be waiting for approval, so the answer is undefined and not NOTHING_DONE. The
      // empty object takes the place of a reply without pending.
      check: async (id) => ((await readTeam(id))?.isMember ? {} : undefined),
    },
    onDone: ({ pending }) => {
      bvAlert('Success', pending === true ? 'Join request sent!' : 'Joined!');
      onChange();
    },
  });
  // Leaving and disbanding are the same request; isLeader changes only the words shown around it.
  const leaving = useAction((id: number) => api.leaveTeam(id).then(throwIfRefused), {
    alert: 'Error',
    once: {
      name: `leaving team ${team.id}`,
      describe: () =>
        isLeader ? [team.name, 'disbanded'] : [`your membership of ${team.name}`, 'ended'],
      // The reverse of the check for joining: still being a member means that nothing was done. If
      // the team can't be found any more, isMember is undefined, which counts as having left.
      check: async (id) => ((await readTeam(id))?.isMember ? NOTHING_DONE : {}),
    },
    // Goes back instead of reloading, because a disbanded team has no page worth showing and a
    // former member has no more to do here.
    onDone: () => {
      if (isLeader) bvAlert('Team Disbanded', 'The team has been archived.');
      onBack();
    },
  });
  // This return must stay below both useAction calls: React needs the same hooks in the same order
  // on every render, and isMember can change between renders.
  if (!isMember)
    return <Button title="Join" busy={joining.busy} onPress={() => joining.run(team.id)} />;
  const verb = isLeader ? 'Disband' : 'Leave';
  const warning = isLeader
    ? 'This will permanently delete the team. Are you sure?'
    : 'Are you sure?';
  return (
    <Button
      title={verb}
      variant="danger"
      busy={leaving.busy}
      onPress={() => confirm(`${verb} Team`, warning, verb, () => leaving.run(team.id))}
    />
  );
}

/**
 * Asks before an action that can't simply be undone. The action runs only from the second button;
 * “Cancel” has no handler. Within this module, the name hides the browser's global confirm.
 */
const confirm = (title: string, question: string, verb: string, onPress: () => void) =>
  bvAlert(title, question, [
    { text: 'Cancel', style: 'cancel' },
    { text: verb, style: 'destructive', onPress },
  ]);

interface MemberProps {
  member: TeamMember;
  teamId: number;
  /**
   * Decided by TeamContent; Member itself doesn't look at who is viewing.
   */
  canKick: boolean;
  onChange: () => void;
}

/**
 * The titles begin with a space because they follow the name directly within the same text. A role
 * that isn't listed gets no badge.
 */
const ROLES: Readonly<Record<string, { title: string; color: string } | undefined>> = {
  leader: { title: ' 👑 Captain', color: colors.goldVal },
  admin: { title: ' Admin', color: colors.orange },
};

/**
 * Roles not listed here fall back to the purple dot in Member.
 */
const DOTS: Readonly<Record<string, string | undefined>> = {
  leader: colors.green,
  admin: colors.orange,
};

function Member({ member, teamId, canKick, onChange }: MemberProps) {
  const { id, name, role, score } = member;
  const badge = lookUp(ROLES, role);
  // The name contains both the member's and the team's id, so that one removal isn't mistaken for
  // another.
  const kicking = useAction(() => api.kickTeamMember(teamId, id).then(throwIfRefused), {
    alert: 'Error',
    once: {
      name: `member ${id} out of team ${teamId}`,
      describe: () => [name, 'removed'],
      // A member who is no longer in the list counts as removed, whoever removed them.
      check: async () => ((await isMemberOf(teamId, id)) ? NOTHING_DONE : {}),
    },
    onDone: onChange,
  });
  const askToKick = () => confirm('Kick Member', `Remove ${name}?`, 'Kick', () => kicking.run());
  return (
    <Row style={styles.member}>
      <View style={[styles.dot, { backgroundColor: lookUp(DOTS, role) ?? colors.purpleSub }]} />
      <Text style={[styles.who, styles.grow]}>
        {name}
        {badge && <Text style={{ color: badge.color }}>{badge.title}</Text>}
      </Text>
      <Text style={styles.score}>{compactScore(score)}</Text>
      {canKick && (
        <Button
          title="Kick"
          variant="danger"
          accessibilityLabel={`Kick ${name}`}
          busy={kicking.busy}
          onPress={askToKick}
        />
      )}
    </Row>
  );
}

/**
 * Reads the team afresh instead of using the list on screen, which may be out of date. It gives
 * false if the team isn't found, so a kick then counts as done and an approval as not done.
 */
const isMemberOf = async (teamId: number, userId: number): Promise<boolean> =>
  (await readTeam(teamId))?.members.some(({ id }) => id === userId) ?? false;

interface JoinRequestProps {
  id: number;
  name: string;
  teamId: number;
  onChange: () => void;
}

/**
 * A person in this list isn't a member yet, hence the grey dot and the missing score.
 */
function JoinRequest({ id, name, teamId, onChange }: JoinRequestProps) {
  const approving = useAction(() => api.approveTeamMember(teamId, id).then(throwIfRefused), {
    alert: 'Error',
    once: {
      name: `member ${id} into team ${teamId}`,
      describe: () => [`${name}’s request`, 'approved'],
      // The two answers are swapped compared with kicking. Approval puts the person straight into
      // the team, so their absence does mean that nothing was done.
      check: async () => ((await isMemberOf(teamId, id)) ? {} : NOTHING_DONE),
    },
    onDone: onChange,
  });
  return (
    <Row style={styles.member}>
      <View style={[styles.dot, { backgroundColor: colors.text3 }]} />
      <Text style={[styles.who, styles.grow]}>{name}</Text>
      <Button
        title="Approve"
        accessibilityLabel={`Approve ${name}`}
        busy={approving.busy}
        onPress={() => approving.run()}
      />
    </Row>
  );
}

/**
 * With flex 1 and a minimum width of 0, a long name gives way to the score and the buttons instead
 * of pushing them out of the row.
 */
const styles = StyleSheet.create({
  hero: { alignItems: 'center', padding: space.lg, borderRadius: radius.lg },
  head: { gap: space.md, marginVertical: space.md },
  grow: { flex: 1, minWidth: 0 },
  name: mintType.h1,
  title: { ...mintType.label, marginBottom: 6 },
  line: { marginTop: 4, fontSize: 14, color: colors.text2 },
  code: { gap: space.md },
  signs: { fontSize: 20, fontWeight: '800', letterSpacing: 2, color: colors.greenVal },
  member: {
    gap: 10,
    minHeight: 54,
    paddingVertical: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  dot: { width: 14, height: 14, borderRadius: 7 },
  who: mintType.label,
  score: { fontSize: 14, fontWeight: '700', color: colors.text2 },
});
