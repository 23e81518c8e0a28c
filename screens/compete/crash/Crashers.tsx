/*
 * Lists the first few of the day's cash-outs in the order in which they arrive, or one line of
 * text when there are none. The entries are untyped wire data, so each field is read through the
 * json helpers and most have a substitute for when they are missing. Nothing is sorted or fetched
 * here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { firstFilled, number, text, type Wire } from '@/utils/json';
import { formatMoney } from './look';

const MAX_SHOWN = 4;
/**
 * Gold goes by position in the list and not by the rank that was sent: with four rows shown, the
 * first three are gold and the fourth is muted, unless an entry brings its own rankColor.
 */
const MEDAL_COUNT = 3;
/** The stake from which a payout is worked out if the server doesn't send it. */
const USUAL_STAKE = 0.5;

/** Today's best cash-outs. */
export function Crashers({ crashers }: { crashers: readonly Wire[] }) {
  return (
    <Card>
      <Heading style={styles.heading}>🔥 Top crashers today</Heading>
      {crashers.length === 0 && <Text style={styles.line}>Nobody has cashed out yet today.</Text>}
      {crashers.slice(0, MAX_SHOWN).map((crasher, index) => {
        // An entry without a rank is numbered by its position, so the first row becomes 1.
        const rank = text(firstFilled(crasher.rank, index + 1));
        // May come out empty. The disc then falls back to 'U', and otherwise to the first
        // character of the name, which is taken by spreading the string so that an emoji made of
        // two code units isn't cut in half.
        const name = text(crasher.name);
        // The value may come under either key, and mult wins if both are filled. It also feeds the
        // substitute payout: without a won text, a multiplier of 4 is shown as a win of 4 × 0.5 =
        // 2.
        const multiplier = firstFilled(crasher.mult, crasher.multiplier);
        const medal = index < MEDAL_COUNT ? colors.goldVal : colors.text3;
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: players can share a rank and a name
          <Row key={index} style={styles.row}>
            <Text style={[styles.place, { color: text(crasher.rankColor) || medal }]}>{rank}</Text>
            <View style={[styles.disc, { backgroundColor: text(crasher.bg) || colors.greenVal }]}>
              <Text allowFontScaling={false} style={styles.initial}>
                {text(crasher.initial) || [...name][0] || 'U'}
              </Text>
            </View>
            <View style={styles.grow}>
              <Text numberOfLines={1} style={styles.name}>
                {name}
              </Text>
              {multiplier !== undefined && (
                <Text style={styles.line}>{`cashed out at ${text(multiplier)}x`}</Text>
              )}
            </View>
            <Text style={styles.won}>
              {text(crasher.won) || `+${formatMoney(number(multiplier, 1) * USUAL_STAKE)}`}
            </Text>
          </Row>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  heading: { marginBottom: 6, fontSize: 16, fontWeight: '800', color: colors.text1 },
  row: { gap: 10, minHeight: 52 },
  place: { width: 20, fontSize: 16, fontWeight: '800' },
  disc: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
  initial: { fontSize: 15, fontWeight: '800', color: colors.btnInk },
  grow: { flex: 1, minWidth: 0 },
  name: mintType.label,
  line: { fontSize: 13, color: colors.text2 },
  won: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
});
