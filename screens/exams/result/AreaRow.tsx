/*
 * Draws one lesson's name, percentage and count above a progress bar, coloured by whether the
 * lesson reached the pass mark. It does no rounding or clamping, because `figuresOf` has already
 * done both for `pct`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Progress } from '@/member-frame/kit';
import { c, space } from '@/theme/tokens';
import type { Area } from './figures';

/** The result of one lesson's questions. */
export function AreaRow({ area, passMark }: { area: Area; passMark: number }) {
  const { name, pct, correct, total } = area;
  // Reaching the mark exactly is enough: with a mark of 80, 80 is green and 79 is gold.
  // `figuresOf` uses the same comparison for `weakAreas`, so keep the two in step.
  const color = pct < passMark ? c.goldDark : c.greenDark;
  return (
    <View
      accessible
      aria-label={`${name}: ${pct}%, ${correct} of ${total} correct`}
      style={styles.row}
    >
      <View style={styles.line}>
        <Text style={styles.name}>{name}</Text>
        <Text style={[styles.pct, { color }]}>{`${pct}%`}</Text>
        <Text style={styles.of}>{`${correct}/${total}`}</Text>
      </View>
      <Progress pct={pct} color={pct < passMark ? c.orange : c.green} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { marginTop: space.md },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: space.sm, marginBottom: 6 },
  name: { flex: 1, fontSize: 14, color: c.text },
  pct: { fontSize: 14, fontWeight: '700' },
  of: { fontSize: 13, color: c.muted },
});
