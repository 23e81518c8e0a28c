/*
 * Shows the finished transfer for a last look before it is sent. The figures come ready from
 * `gift`; only the balance afterwards is worked out here. Sending itself is up to the parent,
 * which reports back through `busy`, `isUnsure` and `refusal`. These three decide which notices
 * appear and whether the buttons are there at all.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, LoadingState } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Notice } from '@/member-frame/kit/Notice';
import { NotConfirmed } from '@/screens/diamonds/NotConfirmed';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import { firstName, type Gift } from './gift';
import { ConfirmLine } from './parts';

interface ConfirmProps {
  gift: Gift;
  /** All diamonds that the member can send. */
  balance: number;
  /**
   * While this is true, a loading state replaces both buttons, so the member can neither send a
   * second time nor go back in the middle of a transfer.
   */
  busy: boolean;
  /** The reply to an earlier transfer was lost, so it may have been made. */
  isUnsure: boolean;
  /**
   * The reason why the transfer was turned down, shown above the buttons, which stay available for
   * another try.
   */
  refusal: string | undefined;
  onSend: () => void;
  onBack: () => void;
}

export function Confirm({ gift, balance, busy, isUnsure, refusal, onSend, onBack }: ConfirmProps) {
  const { fmtDiamondWorth } = useMoney();
  // `amount` leaves the wallet and `net` arrives, so the heading and the send button show `net`
  // while the wallet line shows `amount`. The balance afterwards subtracts `amount` alone, because
  // the fee is already part of it: with 500 diamonds, an amount of 100 and a fee of 5, it shows
  // 400 and not 395.
  const { member, amount, fee, net, days, note } = gift;
  const claimPeriod = pluralize(days, 'day');
  // Rows without content are left out: the fee when it is 0 and the note when it is empty. The
  // warning about an unconfirmed transfer hides while a new attempt runs, since that attempt may
  // settle the question.
  return (
    <>
      <View style={styles.sum}>
        <Text style={styles.label}>YOU ARE SENDING</Text>
        <View style={styles.line}>
          <Text style={styles.net}>{formatCount(net)}</Text>
          <Gem size={28} />
        </View>
        <Text style={type.small}>{`≈ ${fmtDiamondWorth(net)} of merchant discounts`}</Text>
      </View>
      <Card style={styles.card}>
        <ConfirmLine label="To" value={member.name} />
        <ConfirmLine label="Found by" value={`${member.matchedBy} · ${member.maskedContact}`} />
        <ConfirmLine gem label="Leaves your wallet" value={formatCount(amount)} />
        {fee > 0 && <ConfirmLine gem label="Transfer fee" value={fee} />}
        <ConfirmLine label="They must claim within" value={claimPeriod} />
        {note !== '' && <ConfirmLine label="Note" value={note} />}
        <ConfirmLine gem last label="Your balance after" value={formatCount(balance - amount)} />
      </Card>
      <Notice
        tone="blue"
        icon="information-circle-outline"
        text={`The diamonds leave your wallet now and wait for ${firstName(member.name)} to claim them. Unclaimed after ${claimPeriod}, they return to you automatically. You can cancel before then and get them back straight away.`}
      />
      {isUnsure && !busy && (
        <NotConfirmed
          title="Your last transfer is not confirmed yet"
          text="It may have gone through. Send it again to find out. You won’t pay twice."
        />
      )}
      {refusal && <Notice tone="red" icon="alert-circle" text={refusal} />}
      {busy ? (
        <LoadingState label="Sending…" height={102} />
      ) : (
        <>
          <Button
            title={`Send ${formatCount(net)} diamonds`}
            onPress={onSend}
            style={styles.send}
          />
          <Button title="Back" variant="secondary" onPress={onBack} />
        </>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  sum: {
    alignItems: 'center',
    gap: 4,
    marginBottom: space.md,
    padding: 18,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  label: { fontSize: 12, fontWeight: '700', letterSpacing: 0.8, color: c.greenDark },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  net: { fontSize: 40, lineHeight: 48, fontWeight: '800', color: c.greenDark },
  card: { paddingVertical: 4 },
  send: { marginBottom: 10 },
});
