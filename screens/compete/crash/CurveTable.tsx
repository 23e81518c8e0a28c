/*
 * Turns a list of multipliers into a table with one row per question, giving the multiplier, the
 * payout at the given stake and the zone. The header and the body cells take their widths from
 * COLUMNS, which is what keeps them aligned although each row is laid out on its own. It keeps no
 * state, so a new stake simply recomputes every payout.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { formatMoney, zoneOf } from './look';

/** The columns, each with its share of the width. */
const COLUMNS = { Q: 0.65, MULTIPLIER: 1.25, PAYOUT: 1, ZONE: 1.5 };

interface CurveTableProps {
  /**
   * Ordered by question: index 0 is Q1. The row labels and keys rely on this, so a filtered or
   * sorted list would be numbered wrongly.
   */
  curve: readonly number[];
  stake: number;
}

/** What each question pays at the chosen stake. */
export function CurveTable({ curve, stake }: CurveTableProps) {
  return (
    <Card>
      <Heading style={styles.heading}>Multiplier curve</Heading>
      <Text style={styles.on}>{`Payout on ${formatMoney(stake)}`}</Text>
      <Row style={styles.row}>
        {Object.entries(COLUMNS).map(([title, flex]) => (
          <Text key={title} maxFontSizeMultiplier={1.1} style={[styles.head, { flex }]}>
            {title}
          </Text>
        ))}
      </Row>
      {curve.map((multiplier, index) => {
        const { label, color, ink } = zoneOf(multiplier);
        // Below 10 one decimal is kept, from 10 on none: 0.4 gives "0.4x" and 12.4 gives "12x".
        // Only this text is rounded. The payout uses the full multiplier, so 1.25 reads "1.3x" but
        // pays 2.5 on a stake of 2.
        const multiplierText = `${multiplier.toFixed(multiplier < 10 ? 1 : 0)}x`;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: the index identifies the question
          <Row key={index} style={styles.row}>
            <Text style={[styles.cell, styles.place]}>{`Q${index + 1}`}</Text>
            <Text style={[styles.cell, styles.times, { color: ink }]}>{multiplierText}</Text>
            <Text style={[styles.cell, styles.payout]}>{formatMoney(stake * multiplier)}</Text>
            <View style={styles.zone}>
              <View style={[styles.dot, { backgroundColor: color }]} />
              <Text numberOfLines={1} maxFontSizeMultiplier={1.2} style={{ color: ink }}>
                {label}
              </Text>
            </View>
          </Row>
        );
      })}
    </Card>
  );
}

/**
 * The flex values for body cells must stay tied to COLUMNS. The header follows the order of its
 * keys, while the cells are written out by hand, so moving a column means changing both.
 */
const styles = StyleSheet.create({
  heading: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  on: { marginTop: 2, fontSize: 14, color: colors.text2 },
  row: { minHeight: 32, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  head: { fontSize: 10, fontWeight: '700', color: colors.text2 },
  cell: { fontSize: 14, color: colors.text1 },
  place: { flex: COLUMNS.Q },
  times: { flex: COLUMNS.MULTIPLIER, fontWeight: '800' },
  payout: { flex: COLUMNS.PAYOUT },
  zone: { flex: COLUMNS.ZONE, flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
