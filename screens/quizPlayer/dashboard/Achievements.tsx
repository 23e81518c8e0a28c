/*
 * Shows the member's badge total with a way to the full badge page, then three key figures and a
 * grid of badges. Everything comes from the figures passed in, so the tab loads nothing and keeps
 * no state. Without badges, a hint takes the place of the tiles.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { Badge } from './Badge';
import type { TabProps } from './tab';

export function Achievements({ figures, onNavigate: go }: TabProps) {
  // badgesEarned and badges are separate values: the total isn't counted from the list, and the
  // hint depends on the list alone. A badge with an empty id is keyed by its position instead.
  const { badges, badgesEarned, bestStreak, playedCount } = figures;
  return (
    <>
      <Card style={styles.head}>
        <Text style={styles.total}>{badgesEarned}</Text>
        <Text style={styles.label}>Badges Earned</Text>
        <Button title="View All Badges" onPress={() => go('badges')} style={styles.button} />
      </Card>
      <Figures
        figures={[
          { label: 'Earned', value: badgesEarned },
          { label: 'Best Streak', value: bestStreak },
          { label: 'Total Played', value: playedCount },
        ]}
      />
      {badges.length === 0 && (
        <Card>
          <Text style={styles.label}>
            No badges earned yet. Complete challenges to earn badges!
          </Text>
        </Card>
      )}
      <View style={styles.grid}>
        {badges.map((badge, index) => (
          <Badge key={badge.id || index} badge={badge} maxLines={2} />
        ))}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center' },
  total: { fontSize: 42, fontWeight: '800', color: colors.goldVal },
  label: mintType.body,
  button: { alignSelf: 'stretch', marginTop: space.md },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
});
