/*
 * Draws an employer's rating as a row of five stars, with any feedback below it.
 */
import { StyleSheet, Text } from 'react-native';
import { colors } from '@/theme/colors';
import { withoutGaps } from '@/utils/gaps';
import { LabelledCard } from './LabelledCard';

const MAX_STARS = 5;

export function Rating({ stars, feedback }: { stars: number; feedback: string }) {
  // Keeps the count whole and within 0 to 5, since repeat throws on a negative count: 4.7 gives 4
  // full stars and 1 empty one, 7 gives 5 and none.
  const fullCount = Math.min(MAX_STARS, Math.max(0, Math.trunc(stars)));
  return (
    <LabelledCard label="Employer Rating">
      <Text aria-label={`${fullCount} of ${MAX_STARS} stars`} style={styles.stars}>
        {'★'.repeat(fullCount) + '☆'.repeat(MAX_STARS - fullCount)}
      </Text>
      {feedback !== '' && `\n${withoutGaps(feedback)}`}
    </LabelledCard>
  );
}

const styles = StyleSheet.create({
  stars: { fontSize: 22, lineHeight: 30, letterSpacing: 2, color: colors.goldVal },
});
