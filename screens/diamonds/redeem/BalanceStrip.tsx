/*
 * Compares the cost of an offer with the member's diamonds in three cells: the balance, what would
 * remain, and a verdict. The two amounts are worked out from the total, but the verdict depends on
 * the earned part, so a member can have a balance above the cost and still be refused.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondBalance } from '@/member-frame/data/diamonds';
import { FitText } from '@/platform/FitText';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';

interface BalanceStripProps {
  wallet: DiamondBalance;
  cost: number;
}

/**
 * Shows whether the member has enough diamonds. Bonus diamonds are part of the balance, but can't
 * pay for offers.
 */
export function BalanceStrip({ wallet: { total, earned }, cost }: BalanceStripProps) {
  // With a total of 120, of which 80 are earned, a cost of 100 is not covered: 80 is below 100.
  const hasEnough = earned >= cost;
  // The middle case explains a balance that looks large enough but isn't, as in 120 total, 80
  // earned and a cost of 100. With a total of 90 the text would be "Not enough yet".
  const message = hasEnough
    ? 'You can redeem this'
    : total >= cost
      ? 'Only earned diamonds count'
      : 'Not enough yet';
  // The remaining amount stops at 0, so a total of 50 and a cost of 100 show 0 rather than -50.
  return (
    <View style={styles.strip}>
      <Cell label="Your balance" value={`${formatCount(total)} diamonds`} />
      <Cell
        label="After redemption"
        value={`${formatCount(Math.max(0, total - cost))} diamonds`}
        style={styles.ruled}
      />
      <View style={[styles.cell, styles.ruled, styles.state]}>
        <Icon
          name={hasEnough ? 'checkmark-circle' : 'warning'}
          size={18}
          color={hasEnough ? c.green : c.goldDark}
        />
        <Text style={[styles.stateText, { color: hasEnough ? c.greenDark : c.goldDark }]}>
          {message}
        </Text>
      </View>
    </View>
  );
}

/**
 * Label and value are announced as one phrase. The optional style comes after the base cell style,
 * so it can override it; the strip uses it to draw the dividing line.
 */
function Cell({ label, value, style }: { label: string; value: string; style?: object }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={[styles.cell, style]}>
      {/* On a narrow phone, larger text doesn't fit into a third of the width. */}
      <Text maxFontSizeMultiplier={1.2} style={styles.label}>
        {label}
      </Text>
      <FitText size={14} maxLines={2} style={styles.value}>
        {value}
      </FitText>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    marginBottom: space.md,
    paddingVertical: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: c.border,
    borderRadius: radius.md,
  },
  cell: { flex: 1, gap: 3, paddingHorizontal: 10 },
  ruled: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: c.border },
  label: { fontSize: 12, color: c.muted },
  value: { fontWeight: '700', color: c.text },
  state: { alignItems: 'center', justifyContent: 'center' },
  stateText: { fontSize: 12, lineHeight: 15, fontWeight: '700', textAlign: 'center' },
});
