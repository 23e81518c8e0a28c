import { StyleSheet, Text } from 'react-native';
import { useSquadJoining } from '../../../../member-frame/data/squads';
import { Button, Card, Heading } from '../../../../member-frame/kit';
import { Field } from '../../../../member-frame/kit/forms/Field';
import { useTyped } from '../../../../member-frame/kit/forms/useTyped';
import { colors } from '../../../../theme/colors';
import { UNKNOWN_ENTRY } from '../../squad/invite';
import type { ViewProps } from '../views';
import { SquadNotice } from './SquadNotice';

const EXAMPLE = 'SQ-7F3A09CD';
const LONGEST = 16;
const SHORTEST = 4;

interface JoinByCodeProps extends Pick<ViewProps, 'onNavigate'> {
  onJoined: () => void;
}

export function JoinByCode({ onJoined, onNavigate }: JoinByCodeProps) {
  const [{ code, squadId }, setForm] = useTyped('code', () => ({
    code: '',
    squadId: undefined as number | undefined,
  }));
  const joining = useSquadJoining({
    failure: 'No open pool with that code. Codes expire once the pool starts.',
    done: (id, [joined]) => {
      setForm({ code: joined, squadId: id });
      onJoined();
    },
  });
  const type = (typed: string) => {
    joining.clear();
    const kept = typed.toUpperCase().replace(/[^A-Z\d-]/g, '');
    setForm({ code: kept.slice(0, LONGEST), squadId: undefined });
  };
  const join = () => {
    setForm({ code, squadId: undefined });
    void joining.run(code);
  };
  return (
    <Card>
      <Heading style={styles.heading}>Join with a code</Heading>
      <Text style={styles.text}>
        Someone sent you an invite code? Paste it here. Codes look like{' '}
        <Text style={styles.code}>{EXAMPLE}</Text>.
      </Text>
      <Field
        label="Invite code"
        unlabelled
        value={code}
        onChangeText={type}
        placeholder={EXAMPLE}
        autoCapitalize="characters"
        autoCorrect={false}
        editable={!joining.busy}
        error={joining.problem}
      />
      <Button
        title={joining.busy ? 'Joining…' : 'Join'}
        disabled={code.length < SHORTEST}
        busy={joining.busy}
        onPress={join}
        style={styles.button}
      />
      {squadId === undefined ? (
        <Text style={styles.note}>{UNKNOWN_ENTRY}</Text>
      ) : (
        <SquadNotice
          squadId={squadId}
          text="Joined. The entry has left My Deposits — the pool starts once it fills."
          onNavigate={onNavigate}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { marginBottom: 4, fontSize: 16, fontWeight: '700', color: colors.text1 },
  text: { fontSize: 14, lineHeight: 20, color: colors.text2 },
  code: { fontWeight: '700', color: colors.text1 },
  button: { marginTop: 12 },
  note: { marginTop: 8, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
