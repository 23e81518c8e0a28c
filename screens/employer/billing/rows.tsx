/*
 * Draws a transaction or an invoice as a card with its name, day and amount. The records arrive
 * already converted by calls.ts, and these rows only choose wording, symbols and colors. A
 * transaction's look depends on its kind and the sign of its amount, an invoice's on whether it is
 * paid.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import type { Invoice, Transaction } from './calls';
import { dayOf } from './dayOf';

const GREEN = { color: colors.greenVal, backgroundColor: colors.greenBg };
/**
 * Also the fallback for kinds that have no entry in the table below, so an unfamiliar kind still
 * gets a complete row.
 */
const PAYMENT = { symbol: '+', look: GREEN, label: 'Payment' };

type Kind = typeof PAYMENT | { symbol: string; look: object; label: string };

/**
 * Keys must be in lower case with underscores, as toTransaction writes them. The undefined in the
 * value type makes the compiler insist on a fallback after a lookup.
 */
const KINDS: Readonly<Record<string, Kind | undefined>> = {
  escrow_deposit: { symbol: '+', look: GREEN, label: 'Escrow Deposit' },
  escrow_release: {
    symbol: '↑',
    look: { color: colors.blueVal, backgroundColor: colors.greenBg },
    label: 'Escrow Released',
  },
  escrow_refund: {
    symbol: '↩',
    look: { color: colors.goldVal, backgroundColor: colors.goldBg },
    label: 'Escrow Refund',
  },
  subscription: {
    symbol: 'S',
    look: { color: colors.purpleSub, backgroundColor: colors.greenBg },
    label: 'Subscription',
  },
};

export function TransactionRow({ transaction }: { transaction: Transaction }) {
  const { kind, name, date, task, amount } = transaction;
  const { symbol, look, label } = lookUp(KINDS, kind) ?? PAYMENT;
  const { fmtWalletUSD } = useMoney();
  // The sign is written separately from the formatted absolute value, so it can't appear twice:
  // -25 gives "-" before the text for 25. Zero counts as incoming and gets "+" in green.
  const isOutgoing = amount < 0;
  // The symbol is decoration, so it is hidden from screen readers, and it ignores the system's
  // font scaling because its box has a fixed size. The label stands in when the transaction has no
  // name, and an empty task leaves out its line.
  return (
    <Card style={styles.row}>
      <Text aria-hidden allowFontScaling={false} style={[styles.symbol, look]}>
        {symbol}
      </Text>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name || label}
        </Text>
        <Text style={styles.text}>{dayOf(date)}</Text>
        {task !== '' && (
          <Text numberOfLines={1} style={styles.text}>
            {task}
          </Text>
        )}
      </View>
      <Text style={[styles.amount, { color: isOutgoing ? colors.red : colors.greenVal }]}>
        {`${isOutgoing ? '-' : '+'}${fmtWalletUSD(Math.abs(amount))}`}
      </Text>
    </Card>
  );
}

export function InvoiceRow({ invoice }: { invoice: Invoice }) {
  const { name, date, amount, isPaid } = invoice;
  const { fmtWalletUSD } = useMoney();
  // "Pending" covers every state other than "paid", since the invoice carries just that one flag.
  return (
    <Card style={styles.row}>
      <Icon name="document-text-outline" size={24} color={colors.text2} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Text style={styles.text}>{dayOf(date)}</Text>
      </View>
      <View style={styles.end}>
        <Text style={styles.amount}>{fmtWalletUSD(amount)}</Text>
        <StatusPill
          tone={isPaid ? colors.greenVal : colors.goldVal}
          label={isPaid ? 'Paid' : 'Pending'}
          dot={false}
        />
      </View>
    </Card>
  );
}

/**
 * The symbol's line height equals its box height, which centers it vertically. The minimum width
 * of 0 lets long names shrink and be cut off instead of pushing the amount out.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 10 },
  symbol: {
    width: 36,
    height: 36,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 18,
    lineHeight: 36,
    fontWeight: '800',
    textAlign: 'center',
  },
  words: { flex: 1, minWidth: 0, gap: 2 },
  name: mintType.label,
  text: mintType.small,
  end: { alignItems: 'flex-end', gap: 4 },
  amount: { fontSize: 15, fontWeight: '800', color: colors.text1 },
});
