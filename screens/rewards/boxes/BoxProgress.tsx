/*
 * Draws one card with a title, a count and a hint, and a bar filled by the share of games already
 * played towards a box.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Progress, Row } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';

interface BoxProgressProps {
  title: string;
  gameCount: number;
  gamesPerBox: number;
  countText: string;
  hint: string;
}

/** How full the next gift box is, as a bar. */
export function BoxProgress({ title, gameCount, gamesPerBox, countText, hint }: BoxProgressProps) {
  // For example, 3 games out of 10 give 30. The result isn't capped here, so 12 out of 10 would
  // hand 120 to the bar. `gamesPerBox` must be above zero, as it is the divisor.
  const percent = (gameCount / gamesPerBox) * 100;
  return (
    <Card>
      <Row style={styles.head}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.count}>{countText}</Text>
      </Row>
      <Progress pct={percent} color={colors.gold} accessibilityLabel={title} />
      <Text style={styles.hint}>{hint}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', gap: 10, marginBottom: 10 },
  title: { flexShrink: 1, fontSize: 14, fontWeight: '700', color: colors.text2 },
  count: { fontSize: 18, fontWeight: '800', color: colors.goldVal },
  hint: { ...mintType.body, marginTop: 10 },
});
