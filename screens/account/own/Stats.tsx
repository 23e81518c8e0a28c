import { StyleSheet } from 'react-native';
import { Row } from '../../../member-frame/kit';
import { Figure } from '../../../member-frame/kit/mint/Figure';
import { colors } from '../../../theme/colors';
import { formatCount } from '../../../utils/currency';
import type { Me } from './me';

export function Stats({ me, streak }: { me: Me; streak: string }) {
  return (
    <Row style={styles.row}>
      <Figure label="Quizzes" value={formatCount(me.quizzes)} />
      <Figure label="Won" value={formatCount(me.won)} color={colors.greenVal} />
      <Figure label="Win Rate" value={`${me.winRate}%`} />
      <Figure label={streak} value={formatCount(me.streak)} color={colors.goldVal} />
      <Figure label="Followers" value={formatCount(me.followers)} />
      <Figure label="Following" value={formatCount(me.following)} />
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { flexWrap: 'wrap', gap: 10, marginBottom: 14 },
});
