import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '../../../member-frame/kit';
import { useAuth } from '../../../services/auth';
import { colors } from '../../../theme/colors';
import type { ViewProps } from './views';

/** What is known for sure about the member. */
export function VerifyView({ me, address, phoneVerified, go }: ViewProps) {
  const { user } = useAuth();
  const isConfirmed = address !== '' && !user?.needsEmailVerify;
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
      <Check
        name="Email address"
        done={isConfirmed}
        state={isConfirmed ? 'Verified' : address ? 'Not confirmed yet' : 'Not set'}
        note={
          isConfirmed
            ? 'Confirmed. Receipts and withdrawal confirmations go here.'
            : address
              ? 'Open the link that we sent you.'
              : 'Add an email for receipts.'
        }
        button={address ? 'View' : 'Start'}
        onPress={() => go('change-email')}
      />
      <Check
        name="Government ID"
        done={me.verified}
        state={me.verified ? 'Verified' : 'Required for payout'}
      />
      <Card>
        <Text style={styles.name}>Why we ask at payout, not at signup</Text>
        <Text style={styles.note}>
          You can test, earn diamonds and take assessments without handing over an ID. Identity is
          verified the first time money leaves the platform.
        </Text>
      </Card>
    </>
  );
}

interface CheckProps {
  name: string;
  done: boolean;
  state: string;
  note?: string;
  button?: string;
  onPress?: () => void;
}

function Check({ name, done, state, note, button, onPress }: CheckProps) {
  return (
    <Card tone={done ? 'good' : 'warn'} style={styles.card}>
      <Row style={styles.row}>
        <Text aria-hidden style={[styles.mark, done && styles.good]}>
          {done ? '✓' : '!'}
        </Text>
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={[styles.state, done && styles.good]}>{state}</Text>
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
