import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Heading, Overlay } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { Notice } from '../../../member-frame/kit/Notice';
import { NewPayment } from '../../../member-frame/kit/payment/NewPayment';
import { bvAlert } from '../../../services/alert';
import { colors } from '../../../theme/colors';
import { radius, space } from '../../../theme/tokens';
import { nineDigits } from '../../../utils/phone';
import type { FeeTopUp } from './useFeeTopUp';

interface TopUpSheetProps extends FeeTopUp {
  open: boolean;
  onClose: () => void;
}

/** Asks for the phone number that pays. Only its buttons close it. */
export function TopUpSheet(props: TopUpSheetProps) {
  const { open, onClose, phase, problem, start } = props;
  const [typed, setTyped] = useState('');
  const sending = phase === 'starting';
  const isOpen = phase === 'waiting' || phase === 'overdue';

  function send(): void {
    const phone = nineDigits(typed);
    if (phone) void start(`+254${phone}`);
    else bvAlert('Error', 'Enter a valid phone number');
  }

  return (
    <Overlay
      open={open}
      onClose={() => {}}
      accessibilityLabel="Top Up to Play"
      dim={0.55}
      style={styles.layer}
    >
      <View style={styles.card}>
        <Heading level={1} style={styles.title}>
          Top Up to Play
        </Heading>
        {isOpen ? (
          <TopUpNews {...props} />
        ) : (
          <>
            <Text style={styles.text}>
              Mobile Money payment request will be sent to this number
            </Text>
            <Field
              label="Phone number"
              unlabelled
              value={typed}
              onChangeText={setTyped}
              placeholder="e.g. 0712345678"
              keyboardType="phone-pad"
              autoComplete="tel"
            />
            {problem && (
              <Notice
                tone="red"
                title={phase === 'unsure' ? 'Not confirmed yet' : 'Failed'}
                text={problem}
              />
            )}
            <Button
              title={sending ? 'Sending...' : 'Send payment request'}
              busy={sending}
              onPress={send}
            />
          </>
        )}
        <Button title="Cancel" variant="secondary" disabled={sending} onPress={onClose} />
      </View>
    </Overlay>
  );
}

/** The state of the payment, for members who are back on the page. */
export function TopUpNews(props: Pick<FeeTopUp, 'phase' | 'problem' | 'startOver'>) {
  const { phase, problem, startOver } = props;
  if (phase === 'waiting' || phase === 'overdue') {
    return (
      <>
        <Notice {...OPEN[phase]} />
        <NewPayment onPress={() => startOver()} />
      </>
    );
  }
  // If no prompt was sent, the sheet that asked for the number says why.
  if (phase !== 'failed' || problem) return null;
  return <Notice tone="red" icon="alert-circle" text="The payment was not completed." />;
}

const OPEN = {
  waiting: {
    icon: 'phone-portrait-outline',
    text: 'Enter your M-Pesa PIN on your phone. You can play as soon as the money arrives.',
  },
  overdue: {
    tone: 'orange',
    icon: 'time-outline',
    text: 'Your payment isn’t confirmed yet. If you have paid, the money will still reach your wallet.',
  },
} as const;

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'center', padding: space.lg },
  card: {
    gap: 10,
    width: '100%',
    maxWidth: 420,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.bg1,
  },
  title: { fontSize: 20, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 14, lineHeight: 20, color: colors.text2 },
});
