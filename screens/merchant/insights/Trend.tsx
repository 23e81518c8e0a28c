/*
 * Draws buckets of sales and orders as bars, with a switch between the two measures. Trend keeps
 * the chosen measure and finds the bucket with the highest sales, and Bars scales and draws the
 * columns. The best bucket depends on sales alone, so its highlight and the line below the chart
 * stay the same when the member switches to orders.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import type { StoreInsights } from '@/screens/merchant/calls';
import { shillings } from '@/screens/merchant/texts';
import { c, radius, type } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';

/**
 * Each key is also the name of the number that Bars reads from a bucket, and `as const` lets the
 * Measure type follow from this list. A new entry therefore needs a field of the same name in the
 * buckets.
 */
const MEASURES = [
  { key: 'sales', label: 'Sales' },
  { key: 'orders', label: 'Orders' },
] as const;

type Measure = (typeof MEASURES)[number]['key'];
type Bucket = StoreInsights['buckets'][number];

/**
 * The height of the tallest bar. The row of columns is 160 high, which leaves 50 for the figure,
 * the label and the gaps between them.
 */
const MAX_HEIGHT = 110;

/** A bar chart of the sales by day or by week. */
export function Trend({ buckets, unit }: { buckets: readonly Bucket[]; unit: 'day' | 'week' }) {
  const [measure, setMeasure] = useState<Measure>('sales');
  // The 0 covers an empty list. A maximum of 0 hides the line about the best period.
  const maxSales = Math.max(0, ...buckets.map(({ sales }) => sales));
  // On a tie, the earliest bucket wins. If nothing was sold, this finds the first bucket with 0,
  // so the code that uses it also checks for a value above zero. Bars compares it by identity, so
  // it must be an object from the same array.
  const bestBucket = buckets.find(({ sales }) => sales === maxSales);
  return (
    <Card>
      <Row style={styles.head}>
        <Heading>Sales trend</Heading>
        <View role="tablist" style={styles.switch}>
          {MEASURES.map(({ key, label }) => (
            <Touch
              key={key}
              role="tab"
              aria-selected={key === measure}
              hitSlop={{ top: 6, bottom: 6 }}
              onPress={() => setMeasure(key)}
              style={[styles.part, key === measure && styles.chosen]}
            >
              <Text style={[styles.partText, key === measure && styles.chosenText]}>{label}</Text>
            </Touch>
          ))}
        </View>
      </Row>
      <Bars buckets={buckets} measure={measure} unit={unit} bestBucket={bestBucket} />
      {bestBucket && maxSales > 0 && (
        <Row style={styles.best}>
          <Icon name="trophy-outline" size={18} color={c.green} />
          <Text style={type.body}>
            {`Best ${unit} · `}
            <Text style={styles.bestFigure}>{shillings(maxSales)}</Text>
          </Text>
        </Row>
      )}
    </Card>
  );
}

interface BarsProps {
  buckets: readonly Bucket[];
  measure: Measure;
  unit: string;
  /**
   * Undefined for an empty list.
   */
  bestBucket?: Bucket;
}

/** Three months of weeks are wider than the screen, so the chart starts at the latest ones. */
function Bars({ buckets, measure, unit, bestBucket }: BarsProps) {
  // Scrolling waits for onContentSizeChange, since the end of the chart is not known before its
  // content has been measured. It jumps without animation, and does so again when the width of the
  // content changes.
  const scrollRef = useRef<ScrollView>(null);
  // Recomputed for the chosen measure, so the tallest bar fills the height for orders as well as
  // for sales. The 1 prevents a division by zero when all values are 0.
  const maxValue = Math.max(1, ...buckets.map((bucket) => bucket[measure]));
  // The chart is a single element for a screen reader, so this list is how its figures are heard.
  // It includes the zeros, which have no figure on screen.
  const labels = buckets.map((bucket) => {
    const value = measure === 'sales' ? shillings(bucket.sales) : bucket.orders;
    return `${bucket.label} ${value}`;
  });
  return (
    <View accessible aria-label={`${measure} by ${unit}: ${labels.join(', ')}`}>
      <ScrollView
        ref={scrollRef}
        horizontal
        showsHorizontalScrollIndicator={false}
        onContentSizeChange={() => scrollRef.current?.scrollToEnd({ animated: false })}
        contentContainerStyle={styles.bars}
      >
        {buckets.map((bucket) => {
          // With a maximum of 200, a value of 50 gives a bar of 110 × 50 / 200 = 27.5. Bars are at
          // least 3 high, so a bucket with 0 still shows as a stub, but without a figure or the
          // highlight.
          const value = bucket[measure];
          return (
            <View key={bucket.start} style={[styles.column, unit === 'day' && styles.day]}>
              <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.value}>
                {value > 0 ? formatWhole(value) : ''}
              </Text>
              <View
                style={[
                  styles.bar,
                  { height: Math.max(3, (MAX_HEIGHT * value) / maxValue) },
                  bucket === bestBucket && value > 0 && styles.bestBar,
                ]}
              />
              <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={styles.label}>
                {bucket.label}
              </Text>
            </View>
          );
        })}
      </ScrollView>
    </View>
  );
}

/**
 * `flex-end` stands the columns on a common base line. A week starts from a width of 44, so 13
 * weeks need 13 × 44 + 12 × 4 = 620 and scroll on a narrower screen. `day` sets that width to 0,
 * so the days share the space there is.
 */
const styles = StyleSheet.create({
  head: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8, marginBottom: 12 },
  switch: {
    flexDirection: 'row',
    padding: 3,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  part: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderRadius: radius.pill,
  },
  chosen: { backgroundColor: c.green },
  partText: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  chosenText: { color: c.white },
  bars: { flexGrow: 1, alignItems: 'flex-end', gap: 4, height: 160 },
  column: { flexGrow: 1, flexBasis: 44, alignItems: 'center', gap: 3 },
  day: { flexBasis: 0 },
  value: { fontSize: 10, fontWeight: '600', color: c.text },
  bar: {
    width: '70%',
    borderTopLeftRadius: 5,
    borderTopRightRadius: 5,
    backgroundColor: c.greenCircle,
  },
  bestBar: { backgroundColor: c.green },
  label: { fontSize: 10, color: c.muted },
  best: { gap: 8, marginTop: 12 },
  bestFigure: { fontWeight: '700', color: c.green },
});
