import { StyleSheet, Text } from 'react-native';
import { isContestRunning, readContests } from '../../../member-frame/data/creatorContests';
import { Button, Card, Heading } from '../../../member-frame/kit';
import { useCached } from '../../../member-frame/kit/useCached';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';
import { pluralize } from '../../../utils/pluralize';
import type { Navigate } from '../../../utils/routes';

/** The current contest, if there is one. */
export function Contest({ onNavigate: go }: { onNavigate: Navigate }) {
  const { data } = useCached('creator contests', readContests, []);
  const contest = data?.find(isContestRunning);
  if (!contest) return null;
  const { name, prize_pool, top_n = 0 } = contest;
  return (
    <Card tone="warn" style={styles.card}>
      <Text style={styles.badge}>Live contest</Text>
      <Heading style={styles.title}>
        {prize_pool ? `${name} — $${prize_pool.toFixed(2)} prize pool` : name}
      </Heading>
      <Text style={styles.text}>
        {top_n > 0 && `${pluralize(top_n, 'winner')}. `}
        Record a clip in the studio, share it with your code, and every tasker you bring counts
        toward your tier.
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
