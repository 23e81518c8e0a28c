/*
 * Plays through a phone payment without a real one. The member's behaviour is chosen by a button,
 * `newServer` acts it out over time, and `usePayment` starts the payment, asks for its status and
 * reports a phase that decides the text and the buttons. The simulated server keeps its state in a
 * closure, so the same one must live as long as the component.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Badge, Button, Card, Row, Section } from '@/member-frame/kit';
import { outcomeReader } from '@/member-frame/kit/payment/paymentState';
import { usePayment } from '@/member-frame/kit/payment/usePayment';
import { useAction } from '@/member-frame/kit/useAction';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { LiveRegionText } from '@/platform/LiveRegion';
import { space, type } from '@/theme/tokens';
import { Unconfirmed } from '@/utils/failure';
import { pause } from '@/utils/pause';

/** What can happen to the payment, by the label of its choice. */
const BEHAVIOURS = {
  'Pays at once': 'done',
  Cancels: 'cancelled',
  'Never answers': 'pending',
  'Loses the connection': 'lost',
} as const;

/**
 * Taken from the object's keys, so a new entry there becomes both a valid argument and a button.
 */
type Behaviour = keyof typeof BEHAVIOURS;

const RESEND_MS = 8000;

/** Simulates a server with one payment, which ends three seconds after its prompt. */
function newServer() {
  // Zero means that no prompt has been sent, and `findPayment` relies on this to answer that there
  // is no payment.
  let promptedAt = 0;
  let state: string = 'pending';
  const sendPrompt = async (behaviour: Behaviour) => {
    await pause(600);
    // Set before the connection can be lost, so that a payment whose start threw an error can
    // still be found.
    promptedAt = Date.now();
    state = BEHAVIOURS[behaviour];
    if (state !== 'lost') return 1;
    // The payment goes on although the caller gets an error: `findPayment` returns 1 and the
    // status turns to 'done' after three seconds. This is the case in which starting again without
    // looking first could pay twice.
    state = 'done';
    throw new Unconfirmed('Connection lost.');
  };
  return {
    sendPrompt,
    findPayment: async () => (promptedAt ? 1 : undefined),
    readStatus: async () => {
      await pause(300);
      // At 2,900 ms the answer is still 'pending', and past 3,000 ms it is the chosen outcome. For
      // 'Never answers' that outcome is 'pending' as well, so it does not settle.
      return { status: Date.now() - promptedAt > 3000 ? state : 'pending' };
    },
    // Starts the three seconds again and makes the payment succeed, so even 'Never answers' is
    // paid after a resend.
    resendPrompt: async () => {
      await pause(600);
      promptedAt = Date.now();
      state = 'done';
      return undefined;
    },
  };
}

const outcomeOf = outcomeReader(['done'], ['cancelled']);

const PHASE_TEXTS = {
  ready: 'Choose what the member does.',
  starting: 'Sending the prompt…',
  unsure: 'Nobody knows yet whether this payment has started.',
  waiting: 'Check your phone and enter your M-Pesa PIN.',
  overdue: 'We have stopped looking. The payment may still arrive.',
  paid: 'Payment received.',
  failed: 'That payment did not go through.',
  review: 'We are checking your payment.',
};

/** Shows how a payment can end, with a simulated server. */
export function Payment() {
  // `newServer` is passed without being called, so React runs it for the first render and keeps
  // the result. A new server on each render would forget `promptedAt`.
  const [{ sendPrompt, findPayment, readStatus, resendPrompt }] = useState(newServer);
  const payment = usePayment({
    start: sendPrompt,
    once: { name: 'gallery payment', describe: () => ['your prompt', 'sent'], check: findPayment },
    check: readStatus,
    resend: resendPrompt,
    outcomeOf: (answer) => outcomeOf(answer.status),
    // The other behaviours settle about three seconds after the prompt, so in practice 'Never
    // answers' is the one that gets this far.
    giveUp: ({ ms }) => ms > 12_000,
    pause: 1000,
  });
  const { phase, problem } = payment;
  const checking = useAction(payment.check);
  // An overdue payment may still arrive, so checking and resending stay on offer and a new start
  // does not.
  const isUnderWay = phase === 'waiting' || phase === 'overdue';
  return (
    <Section title="Payment by M-Pesa" action={<Badge label={phase} />}>
      <Card>
        <LiveRegionText style={type.body}>{problem ?? PHASE_TEXTS[phase]}</LiveRegionText>
        {isUnderWay ? (
          <View style={styles.stack}>
            <Button
              title={checking.busy ? 'Checking…' : 'Check payment status'}
              busy={checking.busy}
              onPress={checking.run}
            />
            <Resend availableAt={payment.promptedAt + RESEND_MS} send={payment.resend} />
          </View>
        ) : (
          <Row style={styles.members}>
            {(Object.keys(BEHAVIOURS) as Behaviour[]).map((behaviour) => (
              <Button
                key={behaviour}
                title={behaviour}
                variant="secondary"
                disabled={phase === 'starting'}
                onPress={() => payment.start(behaviour)}
              />
            ))}
          </Row>
        )}
      </Card>
    </Section>
  );
}

/** A component of its own, so that only this button renders again every second. */
function Resend({ availableAt, send }: { availableAt: number; send: () => Promise<string> }) {
  // The button stays disabled while seconds are left. The time counts from the prompt, so one sent
  // at 12:00:00 can be repeated from 12:00:08.
  const left = useCountdown(availableAt);
  const sending = useAction(send);
  return (
    <>
      <Button
        title={left > 0 ? `Resend the prompt in ${left}s` : 'Resend the prompt'}
        variant="secondary"
        disabled={left > 0}
        busy={sending.busy}
        onPress={sending.run}
      />
      {sending.problem && <Text style={type.small}>{sending.problem}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  stack: { gap: space.sm, marginTop: space.md },
  members: { flexWrap: 'wrap', gap: space.sm, marginTop: space.md },
});
