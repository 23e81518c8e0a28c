/*
 * Shows the details of one wallet transaction in a sheet. The parent holds the chosen transaction:
 * passing one opens the sheet, and passing undefined closes it. `Receipt` controls the sheet,
 * while `Facts` turns the transaction into rows.
 */
import { StyleSheet, Text, View } from 'react-native';
import { stateOf, type WalletTransaction } from '@/member-frame/data/cash';
import { Sheet } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { amountWithCents } from '@/utils/amounts';
import { localDateOf, signedAmount } from './movement';

interface ReceiptProps {
  movement: WalletTransaction | undefined;
  onClose: () => void;
}

export function Receipt({ movement, onClose }: ReceiptProps) {
  // `open` follows the current prop, but the content follows the last transaction that was
  // defined. Without this the text would vanish as soon as the parent clears its choice, while the
  // sheet is still closing.
  const lastMovement = useLastDefined(movement);
  return (
    <Sheet open={movement !== undefined} onClose={onClose} title="Receipt" withCross scroll>
      {lastMovement && <Facts movement={lastMovement} />}
    </Sheet>
  );
}

function Facts({ movement }: { movement: WalletTransaction }) {
  const { title, amount, ref, type, wallet, status, fee, net } = movement;
  // The rows appear in this order, and one with an empty value is left out. Status stands apart
  // because it is shown in any case and has its own colour.
  const rows = [
    ['Reference', ref],
    ['Date', localDateOf(movement)],
    ['Type', type],
    ['Wallet', wallet],
  ] as const;
  // The headline keeps its sign and counts 0 as incoming. The fee block appears for a fee other
  // than 0 and uses absolute values, so a withdrawal of -20 reads as an amount of 20 there.
  return (
    <>
      <Text style={styles.title}>{title}</Text>
      <Text style={[styles.amount, { color: amount >= 0 ? colors.greenVal : colors.red }]}>
        {signedAmount(amount)}
      </Text>
      {rows.map(
        ([label, value]) =>
          value && <ValueRow key={label} selectable label={label} value={value} />,
      )}
      <ValueRow
        label="Status"
        value={status}
        color={stateOf(movement) === 'completed' ? colors.greenVal : colors.goldVal}
      />
      {fee !== 0 && (
        <View style={styles.fee}>
          <ValueRow label="Amount" value={amountWithCents(Math.abs(amount))} />
          <ValueRow label="Fee" value={amountWithCents(Math.abs(fee))} />
          <ValueRow label="Net" value={amountWithCents(Math.abs(net))} color={colors.greenVal} />
        </View>
      )}
      <Text style={styles.note}>
        Keep this reference if you contact support about the transaction.
      </Text>
    </>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 15, color: colors.text2 },
  amount: { marginBottom: space.sm, fontSize: 30, fontWeight: '800' },
  fee: { marginTop: 6, paddingTop: 6, borderTopWidth: 1, borderTopColor: colors.borderLight },
  note: { ...mintType.small, marginTop: space.md },
});
