/*
 * Shows the redemption totals as three equal cells in one row. `Summary` picks the figures and
 * formats the money, and `Cell` lays out an icon, a value and a label. The totals come ready from
 * the caller; nothing is added up here.
 */
import { StyleSheet, View } from 'react-native';
import type { RedemptionTotals } from '@/member-frame/data/diamonds';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

export function Summary({ totals }: { totals: RedemptionTotals }) {
  const { confirmedCount, shillingsSaved, diamondsSpent } = totals;
  return (
    <View style={styles.card}>
      <Cell icon="receipt-outline" value={confirmedCount} label="Redemptions" />
      <Cell icon="wallet-outline" value={ksh(shillingsSaved)} label="Total saved" />
      <Cell icon="diamond-outline" value={diamondsSpent} label="Diamonds spent" color={c.green} />
    </View>
  );
}

interface CellProps {
  icon: IconName;
  /**
   * A string if it is already formatted, as the savings are, or a plain number for counts.
   */
  value: string | number;
  label: string;
  color?: string;
}

/**
 * `accessible` joins the parts into one stop for a screen reader, which reads the label first, as
 * in "Redemptions: 3". The colour applies to both icon and value.
 */
function Cell({ icon, value, label, color = c.greenDark }: CellProps) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.cell}>
      <Icon name={icon} size={20} color={color} />
      <View style={styles.wide}>
        <FitText size={18} style={[styles.value, { color }]}>
          {value}
        </FitText>
        <FitText size={12} maxLines={2} maxFontSizeMultiplier={1.1} style={styles.label}>
          {label}
        </FitText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    gap: 6,
    marginBottom: space.md,
    paddingHorizontal: 8,
    paddingVertical: 14,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  cell: { flex: 1, alignItems: 'center', gap: 3 },
  wide: { alignSelf: 'stretch', gap: 3 },
  value: { fontWeight: '800', textAlign: 'center' },
  label: { textAlign: 'center', color: c.textSoft },
});
