/*
 * Draws one line of a ranking: the rank, the name, which takes the free width and is cut after one
 * line, and the score.
 */
import { StyleSheet, Text } from 'react-native';
import type { Leader } from '@/member-frame/data/pools';
import { Row } from '@/member-frame/kit';
import { colors } from '@/theme/colors';

/** One row in the ranking of a live quiz. */
export function LeaderRow({ rank, name, score }: Record<keyof Leader, string | number>) {
  // The rank comes as a number or as finished text, so both 1 and "#1" turn gold. `styles.first`
  // stands last because the later colour wins.
  return (
    <Row style={styles.row}>
      <Text style={[styles.rank, (rank === 1 || rank === '#1') && styles.first]}>{rank}</Text>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      <Text style={styles.score}>{score}</Text>
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { gap: 10, minHeight: 38, borderBottomWidth: 1, borderBottomColor: colors.borderLight },
  rank: { minWidth: 28, fontSize: 15, fontWeight: '800', color: colors.text3 },
  first: { color: colors.goldVal },
  name: { flex: 1, fontSize: 15, color: colors.text1 },
  score: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
});
