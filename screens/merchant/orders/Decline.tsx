/*
 * Asks the shop why it can't fulfil an order, with a list of reasons, an optional note and two
 * buttons. The parent holds the refusal: each edit hands onChange a whole new value, copied from
 * the old one so that choosing a reason keeps the note, and typing a note keeps the reason.
 * Nothing is sent from here, as the buttons only call back.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { Field } from '@/member-frame/kit/portal';
import { useNewHeading } from '@/platform/tapRule';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { Choice } from '@/screens/merchant/kit';
import { c, space, type } from '@/theme/tokens';

export interface Refusal {
  /**
   * The key of a reason, not its label; undefined until one is chosen.
   */
  reason?: string;
  note: string;
}

interface DeclineProps {
  reasons: MerchantOrderRecord['cantFulfilReasons'];
  value: Refusal;
  onChange: (value: Refusal) => void;
  busy: boolean;
  onKeep: () => void;
  onDecline: () => void;
}

/**
 * One text serves the visible heading, the label of the radio group and useNewHeading, so what is
 * seen and what is read out agree.
 */
const TITLE = "Why can't you fulfil it?";

export function Decline(props: DeclineProps) {
  const { reasons, value, onChange, busy, onKeep, onDecline } = props;
  useNewHeading(TITLE);
  // Cancel order is enabled only if the chosen key is in the current list of reasons. When a
  // reload drops that reason, no option is selected and the button is disabled again, so an
  // outdated key can't be sent. An empty list keeps it disabled.
  return (
    <InSight>
      <Card style={styles.card}>
        <Heading>{TITLE}</Heading>
        <View role="radiogroup" aria-label={TITLE} style={styles.reasons}>
          {reasons.map(({ key, label }) => (
            <Choice
              key={key}
              plain
              title={label}
              selected={key === value.reason}
              onPress={() => onChange({ ...value, reason: key })}
            />
          ))}
        </View>
        <Field
          unlabelled
          label="Note for the customer"
          placeholder="Add a note for the customer (optional)"
          maxLength={150}
          multiline
          submitBehavior="blurAndSubmit"
          value={value.note}
          onChangeText={(note) => onChange({ ...value, note })}
          style={styles.note}
        />
        <Text style={[type.small, styles.note]}>
          The order is cancelled and the customer gets a full refund and their diamonds back.
        </Text>
        <Row style={styles.buttons}>
          <Button title="Keep order" variant="secondary" onPress={onKeep} style={styles.button} />
          <Button
            title={busy ? 'Cancelling…' : 'Cancel order'}
            variant="danger"
            busy={busy}
            disabled={!reasons.some(({ key }) => key === value.reason)}
            onPress={onDecline}
            style={styles.button}
          />
        </Row>
      </Card>
    </InSight>
  );
}

const styles = StyleSheet.create({
  card: { borderWidth: 1, borderColor: c.red },
  reasons: { marginTop: space.sm },
  note: { marginTop: space.md },
  buttons: { gap: 10, marginTop: space.md },
  button: { flex: 1 },
});
