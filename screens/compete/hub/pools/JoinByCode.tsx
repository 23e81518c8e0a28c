/*
 * Takes an invite code, joins the squad behind it and confirms the paid entry. Input is cleaned on
 * every change, so the draft holds the code in the form in which it is sent. useJoining runs the
 * join and supplies the busy state and the problem text, while the resulting entry is kept in the
 * draft beside the code.
 */
import { StyleSheet, Text } from 'react-native';
import type { SquadEntry } from '@/member-frame/data/squads';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import type { ViewProps } from '@/screens/compete/hub/views';
import { paidSentence, useJoining } from '@/screens/compete/squad/useJoining';
import { colors, mintType } from '@/theme/colors';
import { SquadNotice } from './SquadNotice';

const EXAMPLE = 'SQ-7F3A09CD';
const MAX_LENGTH = 16;
const MIN_LENGTH = 4;

interface JoinByCodeProps extends Pick<ViewProps, 'onNavigate'> {
  onJoined: () => void;
}

export function JoinByCode({ onJoined, onNavigate }: JoinByCodeProps) {
  const [{ code, entry }, setForm] = useFormDraft('code', () => ({
    code: '',
    entry: undefined as SquadEntry | undefined,
  }));
  const joining = useJoining({
    failure: 'No open pool with that code. Codes expire once the pool starts.',
    // Writes the joined code back, so that the field and the notice belong together. It sets the
    // draft directly, because changeCode would remove the entry.
    onDone: (newEntry, joinedCode) => {
      setForm({ code: joinedCode, entry: newEntry });
      onJoined();
    },
    go: onNavigate,
    forward: onNavigate,
  });
  const changeCode = (text: string) => {
    joining.clear();
    // Capitals come first, as the pattern would otherwise delete small letters: "sq-7f 3a" becomes
    // "SQ-7F3A". Cutting to length comes last, so dropped characters don't use up any of the 16.
    const cleaned = text.toUpperCase().replace(/[^A-Z\d-]/g, '');
    setForm({ code: cleaned.slice(0, MAX_LENGTH), entry: undefined });
  };
  const joinSquad = () => {
    // Removes the notice of an earlier join, which could otherwise be read as the result of this
    // one.
    setForm({ entry: undefined });
    joining.run(code);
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
        onChangeText={changeCode}
        placeholder={EXAMPLE}
        autoCapitalize="characters"
        autoCorrect={false}
        editable={!joining.busy}
        error={joining.problem}
      />
      <Button
        title={joining.busy ? 'Joining…' : 'Join'}
        disabled={code.length < MIN_LENGTH}
        busy={joining.busy}
        onPress={joinSquad}
        style={styles.button}
      />
      {entry && (
        <SquadNotice
          squadId={entry.id}
          text={`Joined. ${paidSentence(entry)} The pool starts once it fills. Until then you can cancel.`}
          onNavigate={onNavigate}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { ...mintType.name, marginBottom: 4 },
  text: mintType.body,
  code: { fontWeight: '700', color: colors.text1 },
  button: { marginTop: 12 },
});
