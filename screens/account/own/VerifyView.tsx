import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '../../../member-frame/kit';
import { useAuth } from '../../../services/auth';
import { colors } from '../../../theme/colors';
import type { ViewProps } from './views';

/** Which details of the member are verified. */
export function VerifyView({ me, address, phoneVerified, go }: ViewProps) {
  const { user } = useAuth();
  // The server only sends this when the member signs in.
  const isWaiting = user?.needsEmailVerify;
  const email = address === '' ? NO_EMAIL : emailOf(address, isWaiting);
  const phoneState = phoneVerified ? 'Verified' : 'Not verified';
  return (
    <>
      {(me.phone === '' || phoneVerified !== undefined) && (
        <Check
          name="Phone number"
          done={phoneVerified === true}
          state={me.phone ? phoneState : 'Not set'}
          note={phoneVerified ? 'Confirmed by SMS.' : undefined}
        />
      )}
      <Check name="Email address" {...email} onPress={() => go('change-email')} />
    </>
  );
}

const NO_EMAIL = {
  done: false,
  state: 'Not set',
  note: 'Add an email for receipts.',
  button: 'Start',
};

function emailOf(address: string, isWaiting: boolean | undefined) {
  const use = 'Receipts and withdrawal confirmations go here.';
  if (isWaiting === undefined) return { state: address, note: use, button: 'View' };
  return isWaiting
    ? {
        done: false,
        state: 'Not confirmed yet',
        note: 'Open the link that we sent you.',
        button: 'View',
      }
    : { done: true, state: 'Verified', note: `Confirmed. ${use}`, button: 'View' };
}

interface CheckProps {
  name: string;
  /** Undefined while that isn't known. */
  done?: boolean;
  state: string;
  note?: string;
  button?: string;
  onPress?: () => void;
}

function Check({ name, done, state, note, button, onPress }: CheckProps) {
  return (
    <Card tone={done === undefined ? undefined : done ? 'good' : 'warn'} style={styles.card}>
      <Row style={styles.row}>
        {done !== undefined && (
          <Text aria-hidden style={[styles.mark, done && styles.good]}>
            {done ? '✓' : '!'}
          </Text>
        )}
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={[styles.state, done !== false && styles.good]}>{state}</Text>
          {note && <Text style={styles.note}>{note}</Text>}
        </View>
      </Row>
      {button && <Button title={button} variant="secondary" onPress={onPress} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  row: { alignItems: 'flex-start', gap: 12 },
  mark: { minWidth: 18, fontSize: 20, fontWeight: '800', color: colors.goldVal },
  good: { color: colors.greenVal },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 16, fontWeight: '700', color: colors.text1 },
  state: { fontSize: 14, fontWeight: '600', color: colors.goldVal },
  note: { fontSize: 14, lineHeight: 20, color: colors.text2 },
});
