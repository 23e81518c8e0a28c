/*
 * Confirms a finished membership purchase, working mainly from the route params. `orderIn` decodes
 * the order, so the receipt can be drawn at once, while the course is fetched separately and only
 * refines the name, the lesson count and the enrolment wording. A purchase without a course
 * follows the same path, with the course parts left out.
 */
import { StyleSheet, Text, View } from 'react-native';
import { courseRepository } from '@/member-frame/data/courses';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { kshCents, useMoney } from '@/utils/currency';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { courseIdIn } from './courseIdIn';
import { CourseLine } from './join/CourseLine';
import { orderIn, rateInWords } from './join/sums';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Shown after the membership is paid, with the receipt and the course. */
export default function V1CourseEnrolled({ params, onNavigate: go, onBack }: Props) {
  const order = orderIn(params);
  // Zero stands for no course: nothing is fetched, the start button is left out and the title
  // speaks of the membership instead.
  const courseId = courseIdIn(params);
  // If the course can't be loaded, the page is shown without its details.
  const { data: course } = useAsync(
    async () => (courseId ? courseRepository.get(courseId) : undefined),
    [courseId],
  );
  // With `||`, an empty name falls back to the one in the order just as a missing course does. If
  // both are empty, the sentence ends after the payment text and no course line is drawn.
  const name = course?.name || order.courseName;
  const paymentText = order.covered
    ? 'Your earnings covered this month in full'
    : 'Your payment was successful';
  // Only an explicit `false` counts as not enrolled. For course 7, `enrolled` is undefined while
  // the course loads or after loading fails, so the title reads "You're enrolled"; it changes to
  // "Your membership is active" only if the loaded course says `enrolled: false`.
  const isEnrolled = courseId > 0 && course?.enrolled !== false;
  const title = isEnrolled ? "You're enrolled" : 'Your membership is active';
  return (
    <Screen title={title} onBack={onBack}>
      <Card tone="good" style={styles.top}>
        <Icon name="checkmark-circle" size={60} color={c.green} />
        <View>
          <StatusPill tone="full" dot={false} label="PAYMENT CONFIRMED" />
        </View>
        <Heading style={styles.title}>{`${title}!`}</Heading>
        <Text style={styles.words}>
          {name ? `${paymentText} and ${name} is ready to start.` : `${paymentText}.`}
        </Text>
      </Card>
      <Receipt order={order} receipt={text(params.receipt)} />
      {name !== '' && (
        <CourseLine
          name={name}
          lessonCount={course?.lessons.length ?? order.lessons}
          tag={isEnrolled ? 'ENROLLED' : 'INCLUDED'}
        />
      )}
      {courseId > 0 && (
        <Button title="Start course" onPress={() => go('community-course', { courseId })} />
      )}
      <Button
        title="View course overview"
        variant="secondary"
        onPress={() => go('community-courses')}
        style={styles.button}
      />
      <TextLink title="See your membership" onPress={() => go('membership')} />
    </Screen>
  );
}

/**
 * An order covered by earnings shows the full tier price, since that is what the earnings paid,
 * and omits the shilling amount and the rate. Otherwise the amount still due is shown in both
 * currencies. An empty receipt drops the reference row.
 */
function Receipt({ order, receipt }: { order: ReturnType<typeof orderIn>; receipt: string }) {
  const { fmtWalletUSD } = useMoney();
  const { covered, tierName, priceUsd, dueUsd, dueKes, rate } = order;
  return (
    <Card tone="good">
      <Text style={type.h3}>Payment summary</Text>
      <ValueRow label="Paid with" value={covered ? 'Task earnings' : 'M-Pesa'} />
      <ValueRow
        label={`${tierName || 'Membership'} membership`}
        value={fmtWalletUSD(covered ? priceUsd : dueUsd)}
      />
      {!covered && (
        <>
          <ValueRow label="Amount paid" value={kshCents(dueKes)} />
          <ValueRow label="Rate used" value={rateInWords(rate)} />
        </>
      )}
      {receipt !== '' && <ValueRow selectable label="M-Pesa reference" value={receipt} />}
      <ValueRow strong label="Payment status" value="Confirmed" />
    </Card>
  );
}

const styles = StyleSheet.create({
  top: { alignItems: 'center', gap: space.sm, paddingVertical: space.lg },
  title: { ...type.h1, textAlign: 'center' },
  words: { ...type.body, textAlign: 'center' },
  button: { marginTop: space.sm },
});
