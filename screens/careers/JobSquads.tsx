/*
 * Lists job squads and lets the member join one from its card. The screen loads and caches the
 * rows, and each card runs its own join request. After a successful join, the card greets the
 * member and calls back to the screen to refresh the list.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { anyId, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { Button, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { requireReply, throwIfRefused } from '@/utils/reply';

/**
 * Only the description and the industry have default texts. The name has none, and it also appears
 * in the text that describes a join request.
 */
const squadsOf = listOf(
  'squads',
  recordOf({
    id: anyId('id'),
    name: textFrom('name'),
    description: textFrom('description', 'Career development squad'),
    memberCount: numberFrom('member_count'),
    industry: textFrom('industry', 'General'),
  }),
);

type Squad = ReturnType<typeof squadsOf>[number];

/** Groups in which members look for work together. */
export default function JobSquadsScreen() {
  // Cached under its own key, apart from the invites. It has no dependencies because the request
  // takes no input.
  const load = useCached(
    'squads',
    async () => squadsOf(requireReply(await api.getJobSquads())),
    [],
  );
  return (
    <MintPage
      title="Job Squads"
      subtitle="Join an accountability group, land a job faster"
      scroll={false}
    >
      <List
        rows={load.data}
        keyOf={(squad) => squad.id}
        load={load}
        empty={{
          emoji: '👥',
          title: 'No squads available',
          hint: 'Check back soon — new squads form weekly!',
        }}
      >
        {(squad) => <SquadCard squad={squad} onJoined={load.refresh} />}
      </List>
    </MintPage>
  );
}

/**
 * The card doesn't change its squad after a join. It calls onJoined, and the screen passes new
 * rows down.
 */
function SquadCard({ squad, onJoined }: { squad: Squad; onJoined: () => void }) {
  // The name of the once entry contains the squad's ID, so requests for different squads are kept
  // apart: squad 7 gives "job squad 7". With one shared name, joining one squad could be taken for
  // joining another.
  const joining = useAction(async () => throwIfRefused(await api.joinSquad(squad.id)), {
    alert: 'Error',
    failure: 'Could not join',
    once: {
      name: `job squad ${squad.id}`,
      describe: () => [`your request to join ${squad.name}`, 'sent'],
      isHarmless: true,
    },
    // Runs after a join that was not refused. The refresh reads the member count again.
    onDone: () => {
      bvAlert('Joined!', 'Welcome to the squad!');
      onJoined();
    },
  });
  return (
    <Card>
      <Text style={styles.name}>{squad.name}</Text>
      <Text numberOfLines={2} style={styles.text}>
        {squad.description}
      </Text>
      <Row style={styles.facts}>
        <Text style={styles.fact}>{pluralize(squad.memberCount, 'member')}</Text>
        <Text style={styles.fact}>{squad.industry}</Text>
      </Row>
      <Button title="Join Squad" busy={joining.busy} onPress={() => void joining.run()} />
    </Card>
  );
}

const styles = StyleSheet.create({
  name: { fontSize: 17, fontWeight: '700', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
  facts: { flexWrap: 'wrap', gap: space.md, marginVertical: space.sm },
  fact: { fontSize: 13, fontWeight: '600', color: colors.greenVal },
});
