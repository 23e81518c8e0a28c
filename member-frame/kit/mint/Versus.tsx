/*
 * Shows two players with "VS" between them. `Versus` gives each side its colour and `Player` draws
 * both in the same way, so the sides differ in colour and data alone. A side without a symbol gets
 * a dashed, unfilled circle with a question mark.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Row } from '@/member-frame/kit/layout';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface PlayerProps {
  name: string;
  /** Undefined while nobody has joined on that side. */
  symbol?: string;
  /**
   * Compared with undefined, not tested for content, so a score of "0" is shown. Leave it out
   * before there is a score.
   */
  score?: string;
  scoreColor?: string;
  /** A line under the name. */
  sub?: string;
}

/** The two sides of a battle, the member's own on the left. */
export function Versus({ own, other }: { own: PlayerProps; other: PlayerProps }) {
  // `color` comes after the spread, so the side decides it, whatever the player object holds.
  return (
    <Row style={styles.versus}>
      <Player {...own} color={colors.greenVal} />
      <Text allowFontScaling={false} style={styles.badge}>
        VS
      </Text>
      <Player {...other} color={colors.purpleSub} />
    </Row>
  );
}

/**
 * `color` fills the circle and its border. It does not affect the score, which has `scoreColor`.
 */
function Player({ name, symbol, score, scoreColor, sub, color }: PlayerProps & { color: string }) {
  return (
    <View style={styles.player}>
      <View
        aria-hidden
        style={[
          styles.circle,
          symbol ? { backgroundColor: color, borderColor: color } : styles.empty,
        ]}
      >
        <Text allowFontScaling={false} style={[styles.sign, !symbol && styles.nobody]}>
          {symbol ?? '?'}
        </Text>
      </View>
      <Text numberOfLines={2} style={styles.name}>
        {name}
      </Text>
      {score !== undefined && (
        <Text style={[styles.score, { color: scoreColor ?? colors.text2 }]}>{score}</Text>
      )}
      {sub && <Text style={styles.line}>{sub}</Text>}
    </View>
  );
}

/**
 * The columns are aligned at the top, as their heights differ with names and scores. The badge's
 * top margin therefore brings it level with the middle of the 64 high circles.
 */
const styles = StyleSheet.create({
  versus: {
    alignItems: 'flex-start',
    justifyContent: 'center',
    gap: space.sm,
    marginBottom: space.md,
  },
  player: { flex: 1, minWidth: 0, alignItems: 'center' },
  circle: {
    width: 64,
    height: 64,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 32,
  },
  empty: { borderStyle: 'dashed', borderColor: colors.text3 },
  sign: { fontSize: 26, fontWeight: '800', color: colors.bg1 },
  nobody: { color: colors.text3 },
  name: { ...mintType.label, marginTop: 8, textAlign: 'center' },
  score: { marginTop: 2, fontSize: 26, fontWeight: '800' },
  line: { ...mintType.small, textAlign: 'center' },
  badge: {
    marginTop: 18,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 14,
    fontWeight: '800',
    color: colors.goldVal,
    backgroundColor: colors.goldBg,
  },
});
