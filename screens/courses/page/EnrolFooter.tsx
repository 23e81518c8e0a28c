/*
 * Shows what a course costs next to the button that enrols the member. Texts are derived from the
 * course on each render, while the caller owns the enrolment and reports it back through `busy`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { Button } from '@/member-frame/kit';
import { c, space, type } from '@/theme/tokens';

interface EnrolFooterProps {
  course: Course;
  /**
   * While true, the button is disabled and reads "Enrolling…", so a second tap can't enrol again.
   */
  busy: boolean;
  onEnrol: () => void;
}

export function EnrolFooter({ course, busy, onEnrol }: EnrolFooterProps) {
  const { isAgentTrack, priceUsd } = course;
  // The agent track is tested first, so its price never shows: a priceUsd of 49 reads "Included"
  // there and "$49" on a skills course.
  const price = isAgentTrack ? 'Included' : priceUsd === 0 ? 'Free' : `$${priceUsd}`;
  const startTitle = priceUsd === 0 ? 'Start course' : 'Enrol and start';
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text style={type.tiny}>{isAgentTrack ? 'Agent track · learning' : 'Skills course'}</Text>
        <View style={styles.price}>
          <Text style={styles.amount}>{price}</Text>
          <Text style={type.small}>
            {isAgentTrack || priceUsd === 0 ? 'with membership' : 'one-off'}
          </Text>
        </View>
      </View>
      <Button
        title={busy ? 'Enrolling…' : startTitle}
        disabled={busy}
        onPress={onEnrol}
        style={styles.button}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1 },
  price: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 5 },
  amount: { fontSize: 19, fontWeight: '800', color: c.text },
  button: { flexShrink: 1 },
});
