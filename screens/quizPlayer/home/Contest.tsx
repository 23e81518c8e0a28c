/*
 * Advertises a contest in a highlighted card with two ways in: one button opens the studio and the
 * other the standings. It keeps no state and loads nothing.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

export function Contest({ onNavigate: go }: { onNavigate: Navigate }) {
  // The prize, the number of winners and the "Live contest" badge are fixed text. They don't
  // follow any contest data, so the card stays as it is for as long as the page renders it.
  return (
    <Card tone="warn" style={styles.card}>
      <Text style={styles.badge}>Live contest</Text>
      <Heading style={styles.title}>Creator Week — $500.00 prize pool</Heading>
      <Text style={styles.text}>
        Ten winners. Record a clip in the studio, share it with your code burned in, and every
        tasker you bring counts toward your tier.
      </Text>
      <Button title="Open creator studio" onPress={() => go('studio')} />
      <Button title="See standings" variant="secondary" onPress={() => go('compete')} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10, marginBottom: space.lg },
  badge: { fontSize: 13, fontWeight: '800', color: colors.goldVal },
  title: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 14, lineHeight: 21, color: colors.text2 },
});
