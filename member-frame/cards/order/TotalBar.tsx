/*
 * Puts the order's total and the caller's button side by side, with at most one small line under
 * the total. A problem goes above the bar in an urgent live region, so that screen readers
 * announce it without the member having to look for it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

interface TotalBarProps {
  order: Pick<Order, 'amounts'>;
  /** Says why the button didn't work. */
  problem?: string;
  /** The button for the next step. */
  children: ReactNode;
}

/** Shows the total next to the button at the bottom of a page. */
export function TotalBar({ order, problem, children }: TotalBarProps) {
  const { total, diamonds, saving } = order.amounts;
  // Diamonds come before the saving: with 15 diamonds and a saving of 120, only '+ 15 diamonds' is
  // shown. If both are 0 this is false, and the small line is left out.
  const benefit = diamonds > 0 ? `+ ${diamonds} diamonds` : saving > 0 && `You save ${ksh(saving)}`;
  return (
    <>
      {problem && (
        <LiveRegionText urgent style={styles.problem}>
          {problem}
        </LiveRegionText>
      )}
      <View style={styles.bar}>
        <View style={styles.total}>
          <Text style={styles.sum}>{ksh(total)}</Text>
          {benefit && <Text style={type.small}>{benefit}</Text>}
        </View>
        <View style={styles.action}>{children}</View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  problem: { marginBottom: space.sm, fontSize: 14, lineHeight: 20, color: c.red },
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  total: { flexGrow: 1, maxWidth: '55%' },
  sum: { fontSize: 20, fontWeight: '800', color: c.text },
  action: { flexGrow: 1.4, flexShrink: 1 },
});
