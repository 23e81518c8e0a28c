/*
 * Turns raw values of the server into display text and lays that text out as cards and rows. The
 * formatters take `unknown`, so a field of a reply can be passed on without a check first; they
 * differ in what stands in for a value that can't be shown. `Stats` expects strings that are
 * already formatted, whereas `MetricRow` takes the raw value and formats it itself with
 * `countOrNone`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import { firstFilled, number, text } from '@/utils/json';

/**
 * Also the marker by which `percent` recognizes a missing figure.
 */
export const NONE = '—';

/** As the server sends it. */
export const orNone = (value: unknown): string => text(value, NONE);

/** For figures that are 0 if the server leaves them out. */
export const orZero = (value: unknown): string => text(firstFilled(value), '0');

/**
 * Only real numbers get the format of a count. A numeric string such as "1200" goes through
 * `orNone` instead.
 */
export const countOrNone = (value: unknown): string =>
  typeof value === 'number' ? formatCount(value) : orNone(value);

/**
 * There is no dash here: whatever `number` makes of a missing value is shown as an amount.
 */
export const dollars = (value: unknown): string => `$ ${formatCount(number(value))}`;

/**
 * The value isn't scaled, so it must already be in percent: a figure of "12" becomes "12%".
 */
export const percent = (value: unknown): string => {
  const figure = orNone(value);
  // Compared before the sign is added, so that a missing figure shows "—" and not "—%".
  return figure === NONE ? NONE : `${figure}%`;
};

export const verdictColor = (isGood: boolean): string => (isGood ? colors.greenVal : colors.red);

interface StatsProps {
  title?: string;
  /**
   * The labels are also the React keys, so they must differ within one group.
   */
  stats: readonly [label: string, value: string, color?: string][];
}

/** Figures above their names. */
export function Stats({ title, stats }: StatsProps) {
  return (
    <View style={styles.section}>
      {title && <FiguresHeading title={title} />}
      <Row style={styles.stats}>
        {stats.map(([label, value, color = colors.text1]) => (
          <Card key={label} style={styles.stat}>
            <View accessible aria-label={`${label}: ${value}`}>
              <FitText size={17} style={[styles.value, { color }]}>
                {value}
              </FitText>
              <FitText size={12} maxLines={2} style={styles.label}>
                {label}
              </FitText>
            </View>
          </Card>
        ))}
      </Row>
    </View>
  );
}

export function FiguresHeading({ title, color = colors.text1 }: { title: string; color?: string }) {
  return <Heading style={[styles.title, { color }]}>{title}</Heading>;
}

export function MetricRow({ label, value }: { label: string; value: unknown }) {
  return (
    <View accessible aria-label={`${label}: ${countOrNone(value)}`} style={styles.metric}>
      <Text style={styles.name}>{label}</Text>
      <Text style={styles.amount}>{countOrNone(value)}</Text>
    </View>
  );
}

/**
 * Three cards of 31.3% take 93.9% of the row. The other 6.1% must hold two gaps of 8, which it
 * does from a width of about 263.
 */
const styles = StyleSheet.create({
  section: { marginBottom: 18 },
  title: { marginBottom: 8, fontSize: 16, fontWeight: '800' },
  stats: { flexWrap: 'wrap', alignItems: 'stretch', gap: 8 },
  // Three in a row, so that the figures of all groups are aligned.
  stat: { width: '31.3%', marginBottom: 0, padding: 10 },
  value: { fontWeight: '800' },
  label: { marginTop: 2, lineHeight: 16, color: colors.text2 },
  metric: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 8,
    paddingVertical: 5,
  },
  name: { fontSize: 13, color: colors.text2 },
  amount: { fontSize: 13, fontWeight: '700', color: colors.text1 },
});
