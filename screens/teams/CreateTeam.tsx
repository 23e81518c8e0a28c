/*
 * Shows a form for a team's name and privacy, creates the team and then opens its page. The form
 * hook holds the values and is given each stage as a function: check, createTeam as send, and
 * onDone, which receives the new team's id. The privacy chips and the name field both write to the
 * same form values.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { readOwnTeam } from '@/member-frame/data/teams';
import { Button, Chip, Section } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Emblem } from './Emblem';

type Props = Pick<ScreenProps, 'onForward' | 'onBack'>;

/**
 * The minimum is enforced by the form's check, the maximum by the field's maxLength. “AB” is
 * refused; “ABC” passes.
 */
const MIN_LENGTH = 3;
const MAX_LENGTH = 30;
const MAX_MEMBERS = 20;

/**
 * Serves as the starting values and, through typeof, as the type that createTeam accepts.
 */
const NEW_TEAM = { name: '', isOpen: true };

async function createTeam({ name, isOpen }: typeof NEW_TEAM): Promise<number> {
  // The one choice is sent as two opposite flags: an open team sends true and false, an
  // invite-only team false and true.
  const reply = await api.createTeam(name, undefined, isOpen, !isOpen, MAX_MEMBERS);
  return number(requireReply(reply).team_id);
}

/** Creates a team. Its members can then invite others with its code. */
export default function CreateTeamScreen({ onForward, onBack }: Props) {
  const form = useForm({
    name: 'team',
    initial: NEW_TEAM,
    // Gives false if the name is long enough, otherwise the title and text of the alert.
    check: ({ name }) =>
      name.length < MIN_LENGTH && ['Error', 'Team name must be at least 3 characters'],
    send: createTeam,
    alert: 'Error',
    once: {
      name: 'new team',
      describe: ({ name }) => [`the team “${name}”`, 'created'],
      // Meanwhile, another team may have let the member in.
      async check({ name }) {
        const [ownTeam] = await readOwnTeam();
        // Having a team is not enough; its name must match the one sent. The result is a team id,
        // just as from createTeam, and undefined means that no such team was found.
        return ownTeam?.name === name ? ownTeam.id : undefined;
      },
      awayButton: 'Open the team',
    },
    onDone: (teamId) => onForward('team-detail', { teamId }),
  });
  const { isOpen } = form.values;
  return (
    <MintPage
      onBack={onBack}
      backLabel="‹ Create a team"
      footer={
        <Button
          title={form.busy ? 'Creating...' : 'Create team'}
          busy={form.busy}
          onPress={form.submit}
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
        maxLength={MAX_LENGTH}
        style={styles.name}
        {...form.text('name')}
      />
      <Section title="Privacy">
        <View style={styles.choices}>
          <Chip label="Open" selected={isOpen} onPress={() => form.change({ isOpen: true })} />
          <Chip
            label="Invite only"
            selected={!isOpen}
            onPress={() => form.change({ isOpen: false })}
          />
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
