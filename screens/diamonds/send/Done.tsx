/*
 * Confirms a transfer with what the server recorded, and leads on to the transfers, the wallet or
 * another gift. The reply comes first wherever it has an answer; `gift` just fills in the
 * recipient's name and the days to claim. A transfer that is still pending gets a different title
 * and a notice on what happens if it isn't claimed.
 */
import { StyleSheet, View } from 'react-native';
import type { DiamondTransfer } from '@/member-frame/data/diamonds';
import { Button, Card, Diamonds, Heading } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { DAY_MS } from '@/utils/dates';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { serverTime } from '@/utils/time';
import { firstName, type Gift } from './gift';
import { ConfirmLine } from './parts';

interface DoneProps {
  /** The transfer that the member requested. */
  gift: Gift;
  /** `newBalance` is missing if the reply to the transfer was lost. */
  reply: { transfer: DiamondTransfer; newBalance?: number };
  go: Navigate;
  onAgain: () => void;
}

export function Done({ gift, reply, go, onAgain }: DoneProps) {
  // Tested against `undefined` below, so a balance of 0 is still shown. Without a balance, the
  // reference becomes the last row and takes over `last`.
  const { transfer, newBalance } = reply;
  // Uses `||` and not `??`, so an empty name from the server also falls back to the member that
  // was chosen.
  const name = transfer.counterpartyName || gift.member.name;
  // The large figure is `netAmount`, which the recipient gets, while the notice names the full
  // `amount`, which comes back if nobody claims it.
  return (
    <>
      <View style={styles.hero}>
        <Icon name="checkmark-circle" size={52} color={c.green} />
        <Heading style={[type.h2, styles.title]}>
          {`${transfer.state === 'pending' ? 'On its way' : 'Sent'} to ${name}`}
        </Heading>
        <Diamonds amount={transfer.netAmount} size="lg" showWorth />
      </View>
      {transfer.state === 'pending' && (
        <Notice
          tone="orange"
          icon="time-outline"
          text={`Waiting to be claimed. ${firstName(name)} has ${pluralize(daysOf(transfer) ?? gift.days, 'day')} to claim these diamonds. If they do not, all ${formatCount(transfer.amount)} come back to your wallet automatically.`}
        />
      )}
      <Card style={styles.card}>
        <ConfirmLine label="Reference" value={transfer.reference} last={newBalance === undefined} />
        {newBalance !== undefined && (
          <ConfirmLine gem last label="Your balance now" value={formatCount(newBalance)} />
        )}
      </Card>
      <Button
        title="See it in my transfers"
        onPress={() => go('community-transfers')}
        style={styles.button}
      />
      <Button
        title="Send to someone else"
        variant="secondary"
        onPress={onAgain}
        style={styles.button}
      />
      <Button
        title="Back to my diamonds"
        variant="secondary"
        onPress={() => go('community-wallet')}
      />
    </>
  );
}

/** Returns the number of days in which the transfer can be claimed. */
function daysOf({ createdAt, expiresAt }: DiamondTransfer): number | undefined {
  // Rounds so that a small gap between the two times doesn't change the count: 6.99 days and 7.01
  // days both give 7.
  const days = Math.round((serverTime(expiresAt) - serverTime(createdAt)) / DAY_MS);
  // A span under half a day rounds to 0, and a missing time could give `NaN`; both fail this test.
  // The caller then uses the days the member chose, so the notice never says "0 days".
  return days > 0 ? days : undefined;
}

const styles = StyleSheet.create({
  hero: {
    alignItems: 'center',
    gap: 8,
    marginBottom: space.md,
    padding: 18,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  title: { textAlign: 'center' },
  card: { paddingVertical: 4 },
  button: { marginBottom: 10 },
});
