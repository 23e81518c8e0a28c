import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { readOwnTeam } from '../../member-frame/data/teams';
import { Button, Chip, Section } from '../../member-frame/kit';
import { Field } from '../../member-frame/kit/forms/Field';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { Notice } from '../../member-frame/kit/Notice';
import { useAction } from '../../member-frame/kit/useAction';
import { bvAlert } from '../../services/alert';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import { number } from '../../utils/json';
import { requireReply } from '../../utils/reply';
import type { ScreenProps } from '../../utils/routes';
import { Emblem } from './Emblem';

type Props = Pick<ScreenProps, 'onForward' | 'onBack'>;

const MIN_LENGTH = 3;
const MAX_LENGTH = 30;
const MAX_MEMBERS = 20;

/** Creates a team. Its members can then invite others with its code. */
export default function CreateTeamScreen({ onForward, onBack }: Props) {
  const [{ name, isOpen }, change, forget] = useFormDraft('team', () => ({
    name: '',
    isOpen: true,
  }));
  const creating = useAction(
    async (teamName: string, isPublic: boolean) => {
      const reply = await api.createTeam(teamName, undefined, isPublic, !isPublic, MAX_MEMBERS);
      return number(requireReply(reply).team_id);
    },
    {
      alert: 'Error',
      draft: { args: [name.trim(), isOpen], forget },
      once: {
        name: 'team',
        describe: (team) => [`the team “${team}”`, 'created'],
        // Meanwhile, another team may have let the member in.
        async check(team) {
          const [ownTeam] = await readOwnTeam();
          return ownTeam?.name === team ? ownTeam.id : undefined;
        },
        awayButton: 'Open the team',
      },
      onDone: (teamId) => onForward('team-detail', { teamId }),
    },
  );
  const createTeam = () => {
    if (name.trim().length >= MIN_LENGTH) creating.run(name.trim(), isOpen);
    else bvAlert('Error', 'Team name must be at least 3 characters');
  };
  return (
    <MintPage
      onBack={onBack}
      backLabel="‹ Create a team"
      footer={
        <Button
          title={creating.busy ? 'Creating...' : 'Create team'}
          busy={creating.busy}
          onPress={createTeam}
        />
      }
    >
      <View style={styles.emblem}>
        <Emblem team={{ icon: 'fa-users' }} size={84} />
        <Text style={styles.caption}>Team emblem</Text>
      </View>
      <Field
        label="Team name"
        placeholder="e.g. Nairobi Lions"
        value={name}
        onChangeText={(text) => change({ name: text })}
        maxLength={MAX_LENGTH}
        style={styles.name}
      />
      <Section title="Privacy">
        <View style={styles.choices}>
          <Chip label="Open" selected={isOpen} onPress={() => change({ isOpen: true })} />
          <Chip label="Invite only" selected={!isOpen} onPress={() => change({ isOpen: false })} />
        </View>
      </Section>
      <Notice
        title="What happens next?"
        text="Your team gets a unique invite code. Share it with friends to recruit members."
      />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  emblem: { alignItems: 'center', gap: 8, marginBottom: space.lg },
  caption: { fontSize: 14, color: colors.text2 },
  name: { marginBottom: space.lg },
  choices: { flexDirection: 'row', flexWrap: 'wrap' },
});
