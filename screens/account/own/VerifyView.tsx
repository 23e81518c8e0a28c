/*
 * Shows three checks that matter for a payout: phone, email and ID. Constants and two helper
 * functions turn the raw values into props, which VerifyView spreads into Check, and Check draws
 * only the mark, note and button that those props call for. Phone and email keep "not known" apart
 * from "not verified", while the ID is either accepted or missing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { localPhone } from '@/utils/phone';
import type { ViewProps } from './views';

/** What has to be verified before the member is paid. */
export function VerifyView({ me, email, isPhoneVerified, go }: ViewProps) {
  const { user } = useAuth();
  // The server only sends this when the member signs in.
  const isUnconfirmed = user?.needsEmailVerify;
  // The missing address is caught here because emailCheckOf doesn't test for it: with an empty
  // address and isUnconfirmed false, it would report "Verified".
  const emailCheck = email === '' ? NO_EMAIL : emailCheckOf(email, isUnconfirmed);
  return (
    <>
      <Check
        name="Phone number"
        {...phoneCheckOf(me.phone, isPhoneVerified)}
        onPress={() => go('support-tickets')}
      />
      <Check name="Email address" {...emailCheck} onPress={() => go('change-email')} />
      <Check
        name="Government ID"
        {...(me.isVerified ? ACCEPTED_ID : MISSING_ID)}
        onPress={() => go('support-tickets')}
      />
      <Card style={styles.card}>
        <Text style={styles.name}>Why we ask at payout, not at signup</Text>
        <Text style={styles.note}>
          You can test, earn diamonds and take assessments without handing over an ID. Identity is
          verified the first time money leaves the platform.
        </Text>
      </Card>
    </>
  );
}

/**
 * This and the constants below are defined after VerifyView but read only when it renders, by
 * which time the module has loaded.
 */
const NO_PHONE = {
  isVerified: false,
  state: 'Not set',
  note: 'Add a phone number to enable withdrawals.',
  button: 'Start',
};

const NO_EMAIL = {
  isVerified: false,
  state: 'Not set',
  note: 'Add an email for receipts.',
  button: 'Start',
};

/**
 * Has no button text, so Check draws no button and the onPress from VerifyView goes unused.
 */
const ACCEPTED_ID = { isVerified: true, state: 'Verified', note: 'National ID accepted.' };

const MISSING_ID = {
  isVerified: false,
  state: 'Required for payout',
  note: 'A passport, national ID or driver licence, plus a selfie. Usually cleared within two hours.',
  button: 'Start',
};

/**
 * The order of the tests matters: a missing number gives NO_PHONE whatever isVerified says, and
 * undefined has to be ruled out before the last test, which would take it for false. While the
 * answer isn't known, the card shows just the formatted number, without mark, note or button.
 */
function phoneCheckOf(phone: string, isVerified: boolean | undefined) {
  if (phone === '') return NO_PHONE;
  if (isVerified === undefined) return { state: localPhone(phone) };
  return isVerified
    ? { isVerified, state: 'Verified', note: 'Confirmed by SMS.' }
    : { isVerified, state: 'Not verified', button: 'Start' };
}

/**
 * The flag runs opposite to isVerified: true means a warning, false means verified. Undefined is
 * tested first, because the last test would take it for false and claim a confirmed address. Each
 * result has a button, so the address can be changed in any state.
 */
function emailCheckOf(address: string, isUnconfirmed: boolean | undefined) {
  const purpose = 'Receipts and withdrawal confirmations go here.';
  if (isUnconfirmed === undefined) return { state: address, note: purpose, button: 'View' };
  return isUnconfirmed
    ? {
        isVerified: false,
        state: 'Not confirmed yet',
        note: 'Open the link that we sent you.',
        button: 'View',
      }
    : { isVerified: true, state: 'Verified', note: `Confirmed. ${purpose}`, button: 'View' };
}

interface CheckProps {
  name: string;
  /** Undefined while that isn't known. */
  isVerified?: boolean;
  state: string;
  note?: string;
  /**
   * Without this text no button is drawn, even if onPress is set.
   */
  button?: string;
  onPress?: () => void;
}

/**
 * Reads isVerified as three states: true gives the good tone and a tick, false the warn tone and
 * an exclamation mark, undefined a plain card without a mark. The state text turns gold only for
 * false, so an unknown state doesn't look like a problem. The mark is hidden from screen readers,
 * because the state text carries the meaning.
 */
function Check({ name, isVerified, state, note, button, onPress }: CheckProps) {
  return (
    <Card
      tone={isVerified === undefined ? undefined : isVerified ? 'good' : 'warn'}
      style={styles.card}
    >
      <Row style={styles.row}>
        {isVerified !== undefined && (
          <Text aria-hidden style={[styles.mark, isVerified && styles.good]}>
            {isVerified ? '✓' : '!'}
          </Text>
        )}
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={[styles.state, isVerified !== false && styles.good]}>{state}</Text>
          {note && <Text style={styles.note}>{note}</Text>}
        </View>
      </Row>
      {button && <Button title={button} variant="secondary" onPress={onPress} />}
    </Card>
  );
}

/**
 * Mark and state are gold by default; good follows them in the style arrays and overrides only the
 * colour.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  row: { alignItems: 'flex-start', gap: 12 },
  mark: { minWidth: 18, fontSize: 20, fontWeight: '800', color: colors.goldVal },
  good: { color: colors.greenVal },
  words: { flex: 1, gap: 2 },
  name: mintType.name,
  state: { fontSize: 14, fontWeight: '600', color: colors.goldVal },
  note: mintType.body,
});
