/*
 * Puts the average, as a number and as stars, beside bars that run from 5 stars down to 1. The
 * figures come ready in `summary`; only the bar widths are computed here. The component keeps no
 * state: a press goes out through `onStars`, and the owner passes the chosen filter back as
 * `stars`, which marks that bar.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { RatingSummary } from '@/member-frame/data/social';
import { Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { StarRow } from './StarRow';

interface SummaryProps {
  summary: RatingSummary;
  stars?: number;
  /** Called with the number of stars of the pressed bar. */
  onStars: (stars: number) => void;
}

/**
 * Shows the average rating, and a bar for each number of stars. Pressing a bar filters the reviews.
 */
export function Summary({ summary, stars, onStars }: SummaryProps) {
  const { average, count, distribution } = summary;
  const countText = pluralize(count, 'review');
  // Read out in place of the average, stars and count, which form one accessible element. The
  // count decides, so a shop without reviews is never announced with a rating.
  const label = count > 0 ? `Rated ${average} out of 5 from ${countText}` : 'No reviews yet';
  return (
    <Card style={styles.card}>
      <View accessible aria-label={label} style={styles.score}>
        <Text style={styles.average}>{average?.toFixed(1) ?? '–'}</Text>
        <StarRow value={average ?? 0} size={15} />
        <Text style={type.tiny}>{countText}</Text>
      </View>
      <View style={styles.bars}>
        {[5, 4, 3, 2, 1].map((star) => {
          // A star count that is missing from the distribution counts as 0, so its bar is still
          // drawn and can be pressed.
          const ratingCount = distribution[star] ?? 0;
          const isOn = star === stars;
          // The share of all reviews, not of the longest bar: 3 of 8 is 37.5, which rounds to
          // "38%". Without the test, a count of 0 would divide 0 by 0 and give "NaN%". `as const`
          // keeps the type a percentage template, which a style width accepts, rather than a plain
          // string.
          const width = `${count > 0 ? Math.round((ratingCount / count) * 100) : 0}%` as const;
          return (
            <Pressable
              key={star}
              role="button"
              aria-label={`${star} stars, ${pluralize(ratingCount, 'review')}${isOn ? ', filtered' : ''}`}
              onPress={() => onStars(star)}
              style={styles.line}
            >
              <Text style={[styles.number, isOn && styles.on]}>{star}</Text>
              <Icon name="star" size={11} color={c.orange} />
              <View style={styles.track}>
                <View style={[styles.bar, { width }]} />
              </View>
              <Text style={styles.given}>{ratingCount}</Text>
            </Pressable>
          );
        })}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  score: { alignItems: 'center', gap: 4 },
  average: { fontSize: 34, fontWeight: '800', color: c.text },
  bars: { flex: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 5, minHeight: 28 },
  number: { width: 12, fontSize: 13, textAlign: 'center', color: c.muted },
  on: { fontWeight: '800', color: c.green },
  track: { flex: 1, height: 7, borderRadius: 4, overflow: 'hidden', backgroundColor: c.chip },
  bar: { height: 7, backgroundColor: c.orange },
  given: { width: 26, fontSize: 12, textAlign: 'right', color: c.muted },
});
