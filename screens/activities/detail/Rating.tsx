import { StyleSheet, Text } from 'react-native';
import { colors } from '../../../theme/colors';
import { withoutGaps } from '../../../utils/gaps';
import { Labelled } from './Labelled';

const MOST = 5;

export function Rating({ stars, feedback }: { stars: number; feedback: string }) {
  const full = Math.min(MOST, Math.max(0, Math.trunc(stars)));
  return (
    <Labelled label="Employer Rating">
      <Text aria-label={`${full} of ${MOST} stars`} style={styles.stars}>
        {'★'.repeat(full) + '☆'.repeat(MOST - full)}
      </Text>
      {feedback !== '' && `\n${withoutGaps(feedback)}`}
    </Labelled>
  );
}

const styles = StyleSheet.create({
  stars: { fontSize: 22, lineHeight: 30, letterSpacing: 2, color: colors.goldVal },
});
