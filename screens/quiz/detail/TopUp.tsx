/*
 * Lets a member pay an entry fee into the wallet by phone, and reports how that payment stands.
 * `TopUpSheet` is the form: it turns the typed number into an international one and passes it to
 * `start`. From then on `phase`, owned by `useFeeTopUp`, decides what is drawn. While the payment
 * is pending, the sheet replaces its form with `TopUpNews`, which is exported so that a page can
 * show the same news without the sheet.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Heading, Overlay } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Notice } from '@/member-frame/kit/Notice';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { nineDigits } from '@/utils/phone';
import type { FeeTopUp } from './useFeeTopUp';

/**
 * Takes the whole result of `useFeeTopUp`, so the sheet and the page around it share one payment.
 */
interface TopUpSheetProps extends FeeTopUp {
  open: boolean;
  onClose: () => void;
}

/** Asks for the phone number that pays. Only its buttons close it. */
export function TopUpSheet(props: TopUpSheetProps) {
  const { open, onClose, phase, problem, start } = props;
  const [typedPhone, setTypedPhone] = useState('');
  // Blocks both buttons while the request is on its way, so that it isn't sent twice or the sheet
  // closed before the outcome is known.
  const isSending = phase === 'starting';
  const isPending = phase === 'waiting' || phase === 'overdue';

  function requestPayment(): void {
    // Anything that `nineDigits` can't turn into a number stops at the alert, and no payment
    // starts. Nine digits such as 712345678 are sent as +254712345678.
    const phone = nineDigits(typedPhone);
    if (phone) void start(`+254${phone}`);
    else bvAlert('Error', 'Enter a valid phone number');
  }

  // In the phase "unsure" the form comes back under "Not confirmed yet" rather than "Failed",
  // since the money may still have been taken. Cancel calls `onClose` alone: it doesn't call
  // `startOver`, so a pending payment stays pending.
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
        {isPending ? (
          <TopUpNews {...props} />
        ) : (
          <>
            <Text style={styles.text}>
              Mobile Money payment request will be sent to this number
            </Text>
            <Field
              label="Phone number"
              unlabelled
              value={typedPhone}
              onChangeText={setTypedPhone}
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
              title={isSending ? 'Sending...' : 'Send payment request'}
              busy={isSending}
              onPress={requestPayment}
            />
          </>
        )}
        <Button title="Cancel" variant="secondary" disabled={isSending} onPress={onClose} />
      </View>
    </Overlay>
  );
}

/** The state of the payment, for members who are back on the page. */
export function TopUpNews(props: Pick<FeeTopUp, 'phase' | 'problem' | 'startOver'>) {
  const { phase, problem, startOver } = props;
  // Both phases offer a new payment through `startOver`. The comparison also narrows `phase` to
  // the keys of PENDING_NOTICES.
  if (phase === 'waiting' || phase === 'overdue') {
    return (
      <>
        <Notice {...PENDING_NOTICES[phase]} />
        <NewPayment onPress={() => startOver()} />
      </>
    );
  }
  // If no prompt was sent, the sheet that asked for the number says why.
  if (phase !== 'failed' || problem) return null;
  return <Notice tone="red" icon="alert-circle" text="The payment was not completed." />;
}

/**
 * Declared after the component that reads it, which works because the lookup happens on render,
 * when the module has been evaluated.
 */
const PENDING_NOTICES = {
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
  text: mintType.body,
});
