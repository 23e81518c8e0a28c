/*
 * Renders one diamond transfer as a card, seen from the member's side as received or sent. The
 * wording of the state comes from the helpers in `status`, while the transfer's own `canClaim` and
 * `canCancel` flags decide which buttons appear. Presses go out through callbacks, and progress
 * and failure come back as `busy` and `problem`, so the row itself keeps no state.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondTransfer } from '@/member-frame/data/diamonds';
import { Badge, Button, Card, LoadingState } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { FieldError } from '@/screens/diamonds/send/parts';
import { c, type } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import { withoutGaps } from '@/utils/gaps';
import { dateOf, pillOf, statusDetail } from './status';

interface TransferRowProps {
  transfer: DiamondTransfer;
  /**
   * While this is set, a loading block takes the place of both buttons, so neither can be pressed
   * a second time.
   */
  busy: boolean;
  /** Why the last claim or cancellation failed. */
  problem: string | undefined;
  /**
   * Neither callback is told which transfer it is for, so the parent has to bind them to this
   * row's transfer.
   */
  onClaim: () => void;
  onCancel: () => void;
}

export function TransferRow({ transfer, busy, problem, onClaim, onCancel }: TransferRowProps) {
  const { fmtDiamondWorth } = useMoney();
  // The headline and the claim button use `netAmount`, while `statusDetail` names `amount` when it
  // tells a sender what came back. The two figures in one card can therefore differ.
  const { direction, counterpartyName, netAmount, note, state } = transfer;
  // Every direction other than 'received' is drawn as sent. This one test sets the arrow, the
  // colours, "From" or "To", and the sign, so they cannot contradict each other: 50 received shows
  // as +50, and 50 sent as −50.
  const isReceived = direction === 'received';
  const pill = pillOf(state);
  return (
    <Card>
      <View style={styles.head}>
        <Disc size={36} background={isReceived ? c.greenSoft : c.blueSoft}>
          <Icon
            name={isReceived ? 'arrow-down' : 'arrow-up'}
            size={18}
            color={isReceived ? c.green : c.blue}
          />
        </Disc>
        <View style={styles.words}>
          <Text style={type.body}>
            {isReceived ? 'From ' : 'To '}
            <Text style={styles.strong}>{counterpartyName}</Text>
          </Text>
          <Text style={type.small}>{`${dateOf(transfer.createdAt)} · ${transfer.reference}`}</Text>
          {note !== '' && <Text style={styles.note}>{`“${withoutGaps(note)}”`}</Text>}
        </View>
        <View style={styles.right}>
          <View style={styles.line}>
            <Text
              style={styles.amount}
            >{`${isReceived ? '+' : '−'}${formatCount(netAmount)}`}</Text>
            <Gem size={13} />
          </View>
          <Text style={type.tiny}>{fmtDiamondWorth(netAmount)}</Text>
        </View>
      </View>
      <View style={styles.state}>
        <Badge label={pill.label.toUpperCase()} tone={pill.tone} />
        <Text style={styles.detail}>{statusDetail(transfer)}</Text>
      </View>
      {problem && <FieldError text={problem} />}
      {busy ? (
        <LoadingState height={46} />
      ) : (
        <>
          {transfer.canClaim && (
            <Button title={`Claim ${formatCount(netAmount)} diamonds`} onPress={onClaim} />
          )}
          {transfer.canCancel && (
            <Button title="Cancel and get them back" variant="danger" onPress={onCancel} />
          )}
        </>
      )}
    </Card>
  );
}

/**
 * `words` takes the width that the disc and the amount leave over, so a long name or note wraps
 * instead of pushing the amount off the card.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', gap: 10 },
  words: { flex: 1, gap: 2 },
  strong: { fontWeight: '700' },
  note: { marginTop: 2, fontSize: 13, lineHeight: 18, fontStyle: 'italic', color: c.muted },
  right: { alignItems: 'flex-end', gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  amount: { fontSize: 17, fontWeight: '800', color: c.text },
  state: {
    gap: 6,
    marginTop: 12,
    marginBottom: 10,
    paddingTop: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  detail: { fontSize: 13, lineHeight: 18, color: c.textSoft },
});
