import { StyleSheet } from 'react-native';
import { Row } from '../../../member-frame/kit';
import { Figure } from '../../../member-frame/kit/mint/Figure';
import { colors } from '../../../theme/colors';
import { counted } from '../../../utils/currency';
import type { Me } from './me';

export function Stats({ me, streak }: { me: Me; streak: string }) {
  return (
    <Row style={styles.row}>
      <Figure label="Quizzes" value={counted(me.quizzes)} />
      <Figure label="Won" value={counted(me.won)} color={colors.greenVal} />
      <Figure label="Win Rate" value={`${me.winRate}%`} />
      <Figure label={streak} value={counted(me.streak)} color={colors.goldVal} />
      <Figure label="Followers" value={counted(me.followers)} />
      <Figure label="Following" value={counted(me.following)} />
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { flexWrap: 'wrap', gap: 10, marginBottom: 14 },
});
