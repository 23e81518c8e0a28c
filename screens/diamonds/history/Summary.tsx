import { StyleSheet, Text, View } from 'react-native';
import type { RedemptionTotals } from '../../../member-frame/data/diamonds';
import { FitText } from '../../../platform/FitText';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius, space } from '../../../theme/tokens';
import { ksh } from '../../../utils/currency';

export function Summary({ totals }: { totals: RedemptionTotals }) {
  const { confirmedCount, shillingsSaved, diamondsSpent } = totals;
  return (
    <View style={styles.card}>
      <Cell icon="receipt-outline" value={confirmedCount} label="Redemptions" />
      <Cell icon="wallet-outline" value={ksh(shillingsSaved)} label="Total saved" />
      <Cell icon="diamond-outline" value={diamondsSpent} label="Diamonds spent" tone={c.green} />
    </View>
  );
}

interface CellProps {
  icon: IconName;
  value: string | number;
  label: string;
  tone?: string;
}

function Cell({ icon, value, label, tone = c.greenDark }: CellProps) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.cell}>
      <Icon name={icon} size={20} color={tone} />
      <View style={styles.wide}>
        <FitText size={18} style={[styles.value, { color: tone }]}>
          {value}
        </FitText>
      </View>
      <Text numberOfLines={2} maxFontSizeMultiplier={1.2} style={styles.label}>
        {label}
      </Text>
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
  wide: { alignSelf: 'stretch' },
  value: { fontWeight: '800', textAlign: 'center' },
  label: { fontSize: 12, textAlign: 'center', color: c.textSoft },
});
