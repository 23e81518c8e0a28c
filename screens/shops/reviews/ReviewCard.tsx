/*
 * Shows one review as a card: author, stars, a mark if it is verified, the text, a reply from the
 * business and the age of the review. Reviews by other members also get a Report button. Pressing
 * it opens a confirmation first, and only the confirming button sends the report through
 * `socialRepository`. The outcome is then told in a second alert, or by `showFailure`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { type Review, socialRepository } from '@/member-frame/data/social';
import { Card } from '@/member-frame/kit';
import { showFailure } from '@/member-frame/kit/showFailure';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { bvAlert } from '@/services/alert';
import { c, radius, type } from '@/theme/tokens';
import { CHECK_CONNECTION } from '@/utils/failure';
import { withoutGaps } from '@/utils/gaps';
import { relativeDate } from './relativeDate';
import { StarRow } from './StarRow';

/**
 * The name and stars form one accessible element, so a screen reader hears "name, 4 out of 5" in
 * place of the icons, which `StarRow` hides. `isMine` both adds "(you)" and takes the Report
 * button away. An empty body draws no text element, which would otherwise add a second gap to the
 * card.
 */
export function ReviewCard({ review }: { review: Review }) {
  const { author, rating, verified, body, date, reply, isMine } = review;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Initials name={author} size={38} />
        <View accessible aria-label={`${author}, ${rating} out of 5`} style={styles.words}>
          <Text numberOfLines={1} style={type.h3}>
            {author}
            {isMine && ' (you)'}
          </Text>
          <StarRow value={rating} size={13} />
        </View>
        {verified && (
          <View style={styles.verified}>
            <Icon name="checkmark-circle" size={14} color={c.green} />
            <Text style={styles.redeemed}>Redeemed here</Text>
          </View>
        )}
      </View>
      {body !== '' && <Text style={styles.body}>{withoutGaps(body)}</Text>}
      {reply && (
        <View style={styles.reply}>
          <Text style={styles.from}>Reply from the business</Text>
          <Text style={styles.body}>{withoutGaps(reply)}</Text>
        </View>
      )}
      <View style={styles.foot}>
        <Text style={type.tiny}>{relativeDate(date)}</Text>
        {!isMine && (
          <Touch
            role="button"
            aria-label={`Report the review by ${author}`}
            hitSlop={12}
            onPress={() => askToReportReview(review)}
          >
            <Text style={styles.report}>Report</Text>
          </Touch>
        )}
      </View>
    </Card>
  );
}

/**
 * Asks before reporting. `sendReport` is only defined at first and runs when the member presses
 * Report, so Cancel sends nothing.
 */
function askToReportReview({ id }: Review): void {
  // The alert gets this as a press handler, so a failure is handled inside it rather than left as
  // a rejected promise.
  const sendReport = async () => {
    try {
      // The thanks must wait for this call: if it rejects, the member sees the failure instead of
      // "Reported".
      await socialRepository.reportReview(id);
      bvAlert('Reported', 'Thank you. A moderator will review it.');
    } catch (error) {
      showFailure('Could not report', error, CHECK_CONNECTION);
    }
  };
  bvAlert(
    'Report this review?',
    'A moderator will look at it. The reviewer is not told who reported it.',
    [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Report', onPress: sendReport },
    ],
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, flexBasis: 240, gap: 8, marginBottom: 0 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  verified: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  redeemed: { fontSize: 11, fontWeight: '600', color: c.greenDark },
  body: { fontSize: 14, lineHeight: 20, color: c.textSoft },
  reply: { gap: 3, padding: 10, borderRadius: radius.sm, backgroundColor: c.surface },
  from: { fontSize: 12, fontWeight: '700', color: c.text },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  report: { fontSize: 12, fontWeight: '600', color: c.muted },
});
