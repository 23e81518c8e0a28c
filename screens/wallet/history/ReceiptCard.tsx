/*
 * Lays out a receipt from what `receiptOf` derives: the symbol, signed amount and status at the
 * top, a card of label and value rows below, and a share button last. `receiptOf` leaves the
 * amount as a number, so it is formatted here once and used both on the screen and in the shared
 * text. A failed share goes to `onFailed`, which does nothing by default.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { WalletTransaction } from '@/member-frame/data/cash';
import { Button, Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { bvShare } from '@/member-frame/kit/share';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';
import { KindTile } from './KindTile';
import { type ReceiptView, receiptOf } from './receipt';

interface ReceiptCardProps {
  movement: WalletTransaction;
  /**
   * Passed on to `receiptOf`, where it decides the last row and some fallback texts.
   */
  view: ReceiptView;
  /** Called if the receipt could not be shared. */
  onFailed?: (error: unknown) => void;
}

/** Shows the receipt of one transaction, with a button to share it. */
export function ReceiptCard({ movement, view, onFailed = () => {} }: ReceiptCardProps) {
  const { fmtWalletUSD } = useMoney();
  const { kind, isIncoming, amount, status, rows, shareText } = receiptOf(movement, view);
  // Kept without a sign because `shareText` adds its own "+" to incoming amounts; giving it
  // `signedAmount` would show the sign twice.
  const amountText = fmtWalletUSD(amount);
  // `amount` is absolute, so the sign comes back from `isIncoming`: -12.5 arrives as 12.5 and is
  // shown with a "-". Zero counts as incoming and gets a "+".
  const signedAmount = `${isIncoming ? '+' : '-'}${amountText}`;
  return (
    <>
      <View style={styles.head}>
        <View style={styles.centred}>
          <KindTile kind={kind} size={56} />
        </View>
        <FitText
          size={32}
          style={[styles.amount, { color: isIncoming ? colors.greenVal : colors.red }]}
        >
          {signedAmount}
        </FitText>
        <View style={styles.centred}>
          <StatusPill tone={status.color} label={status.label} />
        </View>
      </View>
      <Card style={styles.rows}>
        {rows.map(([label, value], index) => (
          <View
            key={label}
            accessible
            aria-label={`${label}: ${value}`}
            style={[styles.row, index > 0 && styles.ruled]}
          >
            <Text style={styles.label}>{label}</Text>
            <Text selectable style={styles.value}>
              {value}
            </Text>
          </View>
        ))}
      </Card>
      <Button
        title="Share Receipt"
        icon="share-social-outline"
        onPress={() => void bvShare({ message: shareText(amountText) }).catch(onFailed)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.sm, marginBottom: space.lg },
  amount: { fontWeight: '800', textAlign: 'center' },
  centred: { flexDirection: 'row', justifyContent: 'center' },
  rows: { paddingVertical: 4 },
  row: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: space.md,
    paddingVertical: 11,
  },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  label: { fontSize: 14, color: colors.text2 },
  value: {
    flex: 1,
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'right',
    color: colors.text1,
  },
});
