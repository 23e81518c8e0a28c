import { StyleSheet, Text, View } from 'react-native';
import { Card, Row } from '../../../member-frame/kit';
import { colors } from '../../../theme/colors';
import { money, zoneOf } from './look';

const HEADS = ['Q', 'MULTIPLIER', 'PAYOUT', 'ZONE'];

interface CurveTableProps {
  curve: readonly number[];
  stake: number;
}

/** What each question pays at the chosen stake. */
export function CurveTable({ curve, stake }: CurveTableProps) {
  return (
    <Card>
      <Text role="heading" style={styles.heading}>
        Multiplier curve
      </Text>
      <Text style={styles.on}>{`Payout on ${money(stake)}`}</Text>
      <Row style={styles.row}>
        {HEADS.map((head) => (
          <Text
            key={head}
            maxFontSizeMultiplier={1.2}
            style={[head === 'ZONE' ? styles.wide : styles.cell, styles.head]}
          >
            {head}
          </Text>
        ))}
      </Row>
      {curve.map((multiplier, at) => {
        const { label, color, ink } = zoneOf(multiplier);
        const times = `${multiplier.toFixed(multiplier < 10 ? 1 : 0)}x`;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: a question is known by its place
          <Row key={at} style={styles.row}>
            <Text style={styles.cell}>{`Q${at + 1}`}</Text>
            <Text style={[styles.cell, styles.strong, { color: ink }]}>{times}</Text>
            <Text style={styles.cell}>{money(stake * multiplier)}</Text>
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

const styles = StyleSheet.create({
  heading: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  on: { marginTop: 2, fontSize: 14, color: colors.text2 },
  row: { minHeight: 32, borderBottomWidth: StyleSheet.hairlineWidth, borderColor: colors.border },
  cell: { flex: 1, fontSize: 14, color: colors.text1 },
  head: { fontSize: 11, fontWeight: '700', color: colors.text2 },
  strong: { fontWeight: '800' },
  wide: { flex: 1.3 },
  zone: { flex: 1.3, flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
