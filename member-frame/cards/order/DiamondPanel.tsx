/*
 * Tells the member what the order costs in diamonds, and draws nothing when it costs none. The
 * panel serves both sides of the payment: before it, the text gives the projected balance, and
 * after it the current one. `isPaid` alone makes that choice, as the order's state isn't read.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Disc } from '@/member-frame/kit/Disc';
import { Gem } from '@/member-frame/kit/Gem';
import { c, radius, space, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';

interface DiamondPanelProps {
  order: Pick<Order, 'amounts' | 'balance'>;
  /** The payment is confirmed, and the diamonds have been taken. */
  isPaid?: boolean;
}

export function DiamondPanel({ order, isPaid }: DiamondPanelProps) {
  const { diamonds } = order.amounts;
  // The projected balance can be below 0 and is raised to 0 for display, so -5 reads as '0 left'.
  // The current balance is shown as it comes.
  const { current, projected } = order.balance;
  if (!diamonds) return null;
  return (
    <View style={styles.panel}>
      <Disc size={38} background={c.white}>
        <Gem size={18} />
      </Disc>
      <View style={styles.words}>
        <Text style={styles.title}>
          {isPaid ? `${diamonds} diamonds used` : `${diamonds} diamonds unlock the member price`}
        </Text>
        <Text style={type.small}>
          {isPaid
            ? `You have ${formatWhole(current)} diamonds left.`
            : `Taken only when your payment is confirmed. You will have ${formatWhole(Math.max(0, projected))} left.`}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 14, fontWeight: '700', color: c.text },
});
