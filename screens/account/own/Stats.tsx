/*
 * Lays out six figures about quizzes and followers in a wrapping row. The own and the public
 * profile share it but name the streak differently, so that label comes from the caller. The win
 * rate is taken from the profile as it is, not worked out from the two counts beside it.
 */
import { StyleSheet } from 'react-native';
import { Row } from '@/member-frame/kit';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { colors } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import type { Me } from './me';

export function Stats({ me, streakLabel }: { me: Me; streakLabel: string }) {
  return (
    <Row style={styles.row}>
      <Figure label="Quizzes" value={formatCount(me.quizCount)} />
      <Figure label="Won" value={formatCount(me.wonCount)} color={colors.greenVal} />
      <Figure label="Win Rate" value={`${me.winRate}%`} />
      <Figure label={streakLabel} value={formatCount(me.streak)} color={colors.goldVal} />
      <Figure label="Followers" value={formatCount(me.followerCount)} />
      <Figure label="Following" value={formatCount(me.followingCount)} />
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { flexWrap: 'wrap', gap: 10, marginBottom: 14 },
});
