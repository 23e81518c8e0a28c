/*
 * Shows what diamonds are worth as three label-and-value lines in a card. The quiz line reads its
 * number from rate, while the two money lines pass 1 and 100 to the formatter from useMoney.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondRate } from '@/member-frame/data/diamonds';
import { Card } from '@/member-frame/kit';
import { c, type } from '@/theme/tokens';
import { useMoney } from '@/utils/currency';

export function Worth({ rate }: { rate: DiamondRate }) {
  const { fmtDiamondWorth } = useMoney();
  return (
    <Card style={styles.card}>
      <RateLine
        label="One correct quiz answer"
        value={`${rate.diamondsPerCorrectAnswer} diamond`}
      />
      <RateLine label="One diamond" value={fmtDiamondWorth(1)} />
      <RateLine last label="100 diamonds" value={fmtDiamondWorth(100)} />
    </Card>
  );
}

/**
 * Grouping both texts as one accessible element lets a screen reader speak them together as
 * "label: value". The divider is drawn unless last is set, so the bottom line has none.
 */
function RateLine({ label, value, last }: { label: string; value: string; last?: boolean }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={[styles.line, !last && styles.ruled]}>
      <Text style={[type.body, styles.label]}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginTop: 12, marginBottom: 28, paddingVertical: 4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
  ruled: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: c.border },
  label: { flex: 1 },
  value: { fontSize: 15, fontWeight: '700', color: c.text },
});
