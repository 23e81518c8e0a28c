/*
 * Shows what has become of a contribution once the payment has been started. The `phase` of the
 * payment decides everything: the sign, the title, the note and which buttons are offered. While
 * it waits, the note is the server's message; after that, `noteOf` words the outcome. The text
 * sits in a live region with the role “status”, so that screen readers can announce a change of
 * phase.
 */
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import type { Contribution } from '@/member-frame/data/missions';
import { Button, Heading, Screen } from '@/member-frame/kit';
import { NewPayment } from '@/member-frame/kit/payment/NewPayment';
import type { PaymentWait } from '@/member-frame/kit/payment/usePayment';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';

interface ContributionStateProps {
  payment: Pick<
    PaymentWait<never, never, Contribution>,
    'phase' | 'answer' | 'problem' | 'startOver'
  >;
  /** The server's message about the prompt. */
  message: string;
  onMission: () => void;
}

/** Shows whether a contribution is waiting for approval, has arrived or has failed. */
export function ContributionState(props: ContributionStateProps) {
  // “Back to the mission” is offered once the wait is over, whatever the outcome. Starting a new
  // payment is offered while waiting and when overdue, the phases in which the prompt may never
  // have arrived.
  const { payment, message, onMission } = props;
  const { phase } = payment;
  const isWaiting = phase === 'waiting';
  return (
    <Screen step={phase} centred>
      <LiveRegion role="status" style={styles.state}>
        {isWaiting ? (
          <ActivityIndicator size="large" color={c.green} style={styles.sign} />
        ) : (
          <StateIcon phase={phase} />
        )}
        <Heading level={1} style={[type.h1, styles.centre]}>
          {TITLES[phase] ?? 'Not completed'}
        </Heading>
        <Text style={styles.note}>{isWaiting ? message : noteOf(payment)}</Text>
        {isWaiting && (
          <Text style={[type.small, styles.hint]}>
            Enter your M-Pesa PIN on the prompt. If nothing arrives in a minute, check the mission
            before you contribute again.
          </Text>
        )}
      </LiveRegion>
      {!isWaiting && <Button title="Back to the mission" onPress={onMission} />}
      {(isWaiting || phase === 'overdue') && <NewPayment onPress={() => payment.startOver()} />}
    </Screen>
  );
}

/**
 * Derived from the payment hook's own type, so the comparisons with phase names below are checked
 * against the phases it really has.
 */
type Phase = ContributionStateProps['payment']['phase'];

/** In the last two phases, nobody knows whether the money was sent. */
const TITLES: Partial<Record<Phase, string>> = {
  waiting: 'Check your phone',
  paid: 'Thank you',
  overdue: 'Not confirmed yet',
  unsure: 'Not confirmed yet',
};

/**
 * Not used while waiting, when a spinner of the same height takes its place. Phases other than
 * “paid” and “failed” get the orange clock, because their outcome is still open.
 */
function StateIcon({ phase }: { phase: Phase }) {
  if (phase === 'paid') return <Icon name="checkmark-circle" size={72} color={c.green} />;
  if (phase === 'failed') return <Icon name="alert-circle" size={72} color={c.red} />;
  return <Icon name="time" size={72} color={c.orange} />;
}

/**
 * Words the outcome for each phase except “waiting”, whose note is the server's message.
 */
function noteOf({ phase, answer, problem }: ContributionStateProps['payment']): string {
  if (phase === 'paid') {
    // A payment can count as paid without the details of the contribution, so no amounts are named
    // then. With 1000 and 12500 in the answer, the note reads “KSh 1,000 received. KSh 12,500
    // raised so far.”
    if (!answer) return 'The mission has received your contribution.';
    return `${kes(answer.amountKes)} received. ${kes(answer.missionRaisedKes)} raised so far.`;
  }
  if (phase === 'overdue') {
    return 'We have not heard back from M-Pesa. If you completed the payment it will still show up — check the mission in a minute.';
  }
  // The remaining phases use the first reason that has any text. `||` rather than `??` also passes
  // over an empty string, which would leave the note blank.
  return problem || answer?.failureReason || 'The payment was not completed.';
}

const styles = StyleSheet.create({
  state: { alignItems: 'center', gap: 12, marginBottom: space.xl },
  sign: { height: 72 },
  centre: { textAlign: 'center' },
  note: { fontSize: 16, lineHeight: 23, textAlign: 'center', color: c.textSoft },
  hint: { lineHeight: 19, textAlign: 'center' },
});
