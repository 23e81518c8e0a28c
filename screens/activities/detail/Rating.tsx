import { StyleSheet, Text } from 'react-native';
import { colors } from '../../../theme/colors';
import { withoutGaps } from '../../../utils/gaps';
import { Labelled } from './Labelled';

const MAX_STARS = 5;

export function Rating({ stars, feedback }: { stars: number; feedback: string }) {
  const full = Math.min(MAX_STARS, Math.max(0, Math.trunc(stars)));
  return (
    <Labelled label="Employer Rating">
      <Text aria-label={`${full} of ${MAX_STARS} stars`} style={styles.stars}>
        {'★'.repeat(full) + '☆'.repeat(MAX_STARS - full)}
      </Text>
      {feedback !== '' && `\n${withoutGaps(feedback)}`}
    </Labelled>
  );
}

const styles = StyleSheet.create({
  stars: { fontSize: 22, lineHeight: 30, letterSpacing: 2, color: colors.goldVal },
});
