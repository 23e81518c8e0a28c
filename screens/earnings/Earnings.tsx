/*
 * Draws an earnings page from fixed figures: a totals card, a weekly bar chart, period tabs and a
 * list of transactions. The constants at the top feed the chart, tabs and list, while the totals
 * are literal text in the markup and do not change when TRANSACTIONS is edited. The selected tab
 * is the only state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { Tabs } from '@/member-frame/kit/Tabs';
import { colors } from '@/theme/colors';
import { tintOf } from '@/theme/palettes';
import { formatWhole } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { SamplePage, SampleTitle } from './sample/SamplePage';

/**
 * The second value is used directly as the bar's height in layout units, with no scaling, so
 * larger numbers make the card taller. Friday's highlight is chosen by name, not by comparing
 * heights, and has to move by hand if another day becomes the tallest.
 */
const BARS = [
  ['Mon', 30],
  ['Tue', 50],
  ['Wed', 70],
  ['Thu', 45],
  ['Fri', 90],
  ['Sat', 60],
  ['Sun', 80],
] as const;

/**
 * Declared as const so the keys keep their literal types.
 */
const PERIODS = [
  { key: 'week', label: 'Week' },
  { key: 'month', label: 'Month' },
  { key: 'all', label: 'All Time' },
] as const;

/**
 * The sign carries the direction: positive is money in, negative is money out. Titles double as
 * React keys, so each must be unique.
 */
const TRANSACTIONS = [
  ['Brand Identity Package', '24 Jun', 3200],
  ['Data Annotation Batch #7', '24 Jun', 1100],
  ['SEO Blog Article', '22 Jun', 800],
  ['Platform Fee', '22 Jun', -80],
  ['Voiceover Script', '19 Jun', 1400],
  ['Mobile Money Withdrawal', '18 Jun', -4000],
] as const;

export default function EarningsScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // The type is derived from PERIODS, giving 'week' | 'month' | 'all', so a new period needs
  // adding only there.
  const [period, setPeriod] = useState<(typeof PERIODS)[number]['key']>('week');
  return (
    <SamplePage title="Earnings" backLabel="‹ Back" onBack={onBack}>
      <Card>
        <Text style={styles.small}>Total Earned</Text>
        <Text style={styles.total}>$ 38,400</Text>
        <Row style={styles.parts}>
          <Part label="This Week" value="$ 5,800" color={colors.greenVal} />
          <View style={styles.rule} />
          <Part label="This Month" value="$ 14,200" color={colors.goldVal} />
        </Row>
      </Card>
      <Card style={styles.chart}>
        {BARS.map(([day, height]) => (
          <View key={day} accessible aria-label={day} style={styles.day}>
            <View style={[styles.bar, { height }, day === 'Fri' && styles.best]} />
            <Text style={styles.small}>{day.charAt(0)}</Text>
          </View>
        ))}
      </Card>
      <Tabs value={period} options={PERIODS} onChange={setPeriod} />
      <SampleTitle title="Transactions" />
      {TRANSACTIONS.map(([title, date, amount]) => {
        // One sign test decides the colour, and the same test is repeated for the arrow and
        // prefix. For -80 the row is red with an up arrow, and Math.abs removes the minus before
        // formatting so that only the typed prefix shows: "-$ 80". An amount of 0 would take the
        // same branch as money out.
        const color = amount > 0 ? colors.greenVal : colors.red;
        return (
          <Card key={title} style={styles.transaction}>
            <Text
              aria-hidden
              allowFontScaling={false}
              style={[styles.arrow, { color, backgroundColor: tintOf(color) }]}
            >
              {amount > 0 ? '↓' : '↑'}
            </Text>
            <View style={styles.words}>
              <Text style={styles.title}>{title}</Text>
              <Text style={styles.small}>{date}</Text>
            </View>
            <Text style={[styles.amount, { color }]}>
              {`${amount > 0 ? '+' : '-'}$ ${formatWhole(Math.abs(amount))}`}
            </Text>
          </Card>
        );
      })}
    </SamplePage>
  );
}

/**
 * The two parts share the width equally through flex: 1, whatever the length of their amounts.
 */
function Part({ label, value, color }: { label: string; value: string; color: string }) {
  return (
    <View style={styles.part}>
      <Text style={[styles.value, { color }]}>{value}</Text>
      <Text style={styles.small}>{label}</Text>
    </View>
  );
}

/**
 * The thin rule between the totals has no height of its own and relies on parts stretching its
 * children. In chart, flex-end stands bars of different heights on a common base.
 */
const styles = StyleSheet.create({
  small: { fontSize: 13, color: colors.text2 },
  total: { marginTop: 2, fontSize: 30, fontWeight: '800', color: colors.text1 },
  parts: { alignItems: 'stretch', marginTop: 12 },
  part: { flex: 1 },
  value: { fontSize: 18, fontWeight: '800' },
  rule: { width: 1, marginHorizontal: 14, backgroundColor: colors.border },
  chart: { flexDirection: 'row', alignItems: 'flex-end', justifyContent: 'space-between' },
  day: { alignItems: 'center', gap: 6 },
  bar: { width: 24, borderRadius: 6, backgroundColor: colors.border },
  best: { backgroundColor: colors.green },
  transaction: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  arrow: {
    width: 36,
    height: 36,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 18,
    lineHeight: 36,
    fontWeight: '800',
    textAlign: 'center',
  },
  words: { flex: 1, minWidth: 0 },
  title: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: colors.text1 },
  amount: { fontSize: 15, fontWeight: '800' },
});
