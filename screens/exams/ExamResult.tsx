/*
 * Presents the outcome of a finished attempt: verdict, certificate details or retake terms, and
 * the score per area. `figuresOf` turns the route params into numbers once, and `Verdict`, the
 * area rows and the advice all read from that result. The `passed` param then splits the page: a
 * pass leads to the certificate, a fail to the retake fee and the course. Params without a
 * question total get a plain page that points to the exam details instead.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Ring } from '@/member-frame/kit/Ring';
import { c, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { longDate } from '@/utils/dates';
import { firstPresent, number, text } from '@/utils/json';
import type { RouteParams, ScreenProps } from '@/utils/routes';
import { courseIdIn, examIdIn } from './params';
import { AreaRow } from './result/AreaRow';
import { type Area, type Figures, figuresOf } from './result/figures';
import { Note, TextCard } from './TextCard';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** The result of an attempt. It is shown from the params alone, without a request. */
export default function V1ExamResult({ params, onNavigate: go, onBack }: Props) {
  const figures = figuresOf(params);
  // Pass or fail is taken from the params and not worked out again from the score, so the colours,
  // texts and buttons all follow this one flag.
  const hasPassed = Boolean(params.passed);
  const certId = examIdIn(params);
  const courseId = courseIdIn(params);
  // An empty name becomes undefined, so the exam page gets either a real name or none.
  const certificationName = text(params.certificationName) || undefined;
  const certCode = text(params.certCode);
  const openExam = () =>
    go('community-exam-intro', { certificationId: certId, certificationName, courseId });

  // Only a literal `true` shows the warning; otherwise this is `false`, which React draws as
  // nothing. Both returns below include it, because it matters even when there are no figures to
  // show.
  const elsewhereNotice = params.elsewhere === true && (
    <TextCard
      tone="warn"
      text="You submitted this exam on another phone, so the answers on this phone don’t count."
    />
  );

  // A total of zero means there is nothing to report, and "0 of 0 correct" would look like a real
  // result. Returning here lets the parts below count on a total.
  if (!figures.total) {
    return (
      <Screen title="Exam result" onBack={onBack}>
        {elsewhereNotice}
        <TextCard
          title="No result to show"
          text="Open this from an exam you have just finished. Your past results are on the exam details screen."
        />
        <Button
          title="See your exam status"
          variant="diamond"
          onPress={() => go('community-exam-intro', { certificationId: certId, courseId })}
        />
      </Screen>
    );
  }
  const { areas, passMark } = figures;
  // Is `false` without a course id. After a pass the button stands alone; after a fail it sits
  // inside the advice card, and that whole card is dropped when there is no course to return to.
  const courseButton = courseId !== undefined && (
    <Button
      title="Back to the course"
      variant="secondary"
      onPress={() => go('community-course', { courseId })}
      style={styles.button}
    />
  );
  // The certificate button needs a code as well as a pass, as the certificate page shows nothing
  // to check without one. The code and the expiry line are left out separately, so a pass lacking
  // either still gets its card with the note on what remains to be done.
  return (
    <Screen title="Exam result" onBack={onBack}>
      {elsewhereNotice}
      <Verdict hasPassed={hasPassed} figures={figures} />
      {hasPassed ? (
        <TextCard title="Your certificate">
          {certCode !== '' && (
            <>
              <Text style={type.small}>Certificate code</Text>
              <Text selectable style={styles.code}>
                {certCode}
              </Text>
              <Note text="Anyone can check this code against Brivano to confirm it is yours." />
            </>
          )}
          {Boolean(params.expiresAt) && (
            <Text
              style={styles.until}
            >{`Valid until ${longDate(params.expiresAt, 'weekday')}.`}</Text>
          )}
          <Note text="This pass is provisional until your work is reviewed. Full certification also needs the other exams and your first signed merchant." />
        </TextCard>
      ) : (
        <Retake params={params} onPay={() => go('community-exam-retake', { certId, courseId })} />
      )}
      {areas.length > 0 && (
        <Card>
          <Heading>How you did, area by area</Heading>
          <Text style={styles.sub}>
            {`${hasPassed ? '' : 'Weakest first. '}Each area is the lesson its questions came from.`}
          </Text>
          {areas.map((area, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes, and names may repeat
            <AreaRow key={index} area={area} passMark={passMark} />
          ))}
        </Card>
      )}
      {!hasPassed && courseButton && (
        <TextCard title="Before you try again" text={adviceFor(figures.weakAreas)}>
          {courseButton}
        </TextCard>
      )}
      {hasPassed && certCode !== '' && (
        <Button
          title="View certificate"
          variant="diamond"
          onPress={() => go('community-certificate', { certId, courseId })}
        />
      )}
      {hasPassed && courseButton}
      <Button title="Exam details" variant="secondary" onPress={openExam} style={styles.button} />
    </Screen>
  );
}

/**
 * Puts the figures into words without calculating any. With 12 correct of 20, a pass mark of 70,
 * 14 needed and 2 missing, a fail reads "2 more correct answers would have passed." above "12 of
 * 20 correct. The pass mark is 70%, which is 14 of 20."
 */
function Verdict({ hasPassed, figures }: { hasPassed: boolean; figures: Figures }) {
  const { pct, correct, total, passMark, neededCount, missingCount } = figures;
  const ink = hasPassed ? c.greenDark : c.goldDark;
  // Built on every render but shown only after a fail. The count 1 has its own sentence because
  // verb and noun differ.
  const missedText =
    missingCount === 1
      ? 'One more correct answer would have passed.'
      : `${missingCount} more correct answers would have passed.`;
  return (
    <TextCard tone={hasPassed ? 'good' : 'warn'}>
      <View style={styles.verdict}>
        <Ring pct={pct} color={hasPassed ? c.green : c.orange} />
        <Text style={[styles.state, { color: ink }]}>
          {hasPassed ? 'PASSED' : 'NOT PASSED YET'}
        </Text>
        <Heading style={styles.headline}>
          {hasPassed ? 'You passed this exam.' : missedText}
        </Heading>
        <Text style={styles.sentence}>
          {`${correct} of ${total} correct. The pass mark is ${passMark}%, which is ${neededCount} of ${total}.`}
        </Text>
      </View>
    </TextCard>
  );
}

function Retake({ params, onPay }: { params: RouteParams; onPay: () => void }) {
  // The 7 steps in only when the params carry no waiting time. The number is used in the note and
  // in the fallback text for the opening day.
  const cooldownDays = number(firstPresent(params.cooldownDays, 7));
  // If `longDate` gives an empty text, the row reads "in 7 days" instead. The row itself appears
  // only when the params have a value for the next attempt, so that fallback is for a value that
  // yields no date.
  const opensText = longDate(params.nextAttemptAt, 'weekday') || `in ${cooldownDays} days`;
  const feeLocal = number(params.retakeLocal);
  // The dollar price falls back to 50. The local amount is added only when it is above zero, so
  // params without it give just "$50" and not a second price of nothing.
  const fee = `$${text(firstPresent(params.retakeUsd, 50))}${feeLocal > 0 ? ` · ${kes(feeLocal)}` : ''}`;
  return (
    <TextCard tone="warn" title="Sitting it again">
      {Boolean(params.nextAttemptAt) && <ValueRow label="Next attempt opens" value={opensText} />}
      <ValueRow label="Retake fee" value={fee} />
      <ValueRow label="Paid from" value="Cash balance" />
      <Note
        text={`There is a ${cooldownDays}-day wait between attempts, and no limit on how many times you may sit it.`}
      />
      <Button
        title="Add money for a retake"
        variant="secondary"
        onPress={onPay}
        style={styles.button}
      />
    </TextCard>
  );
}

/**
 * Used only after a fail. Without weak areas the text points to the course as a whole, so the
 * sentence never has a gap where names should be.
 */
function adviceFor(weakAreas: Area[]): string {
  if (weakAreas.length === 0) {
    return 'Every lesson stays open, including the ones you have finished. The exam is drawn from the course, so that is the material to go back to.';
  }
  // Takes the first two, so the wording "lowest areas" relies on `weakAreas` being sorted from the
  // weakest up. Pricing, Setup and Support give "Pricing and Setup"; a single area gives its name
  // without an "and".
  const names = weakAreas.slice(0, 2).map(({ name }) => name);
  return `Your lowest areas were ${names.join(' and ')}. Those lessons are still open, along with every other one.`;
}

/**
 * Where a shared text style is spread in, it comes first, so the entries after it win over its own
 * values.
 */
const styles = StyleSheet.create({
  verdict: { alignItems: 'center', paddingVertical: space.sm },
  state: { marginTop: space.md, fontSize: 12, fontWeight: '800', letterSpacing: 0.6 },
  headline: { ...type.h2, marginTop: space.xs, textAlign: 'center' },
  sentence: {
    marginTop: space.xs,
    fontSize: 14,
    lineHeight: 21,
    textAlign: 'center',
    color: c.textSoft,
  },
  code: { marginTop: 2, fontSize: 20, fontWeight: '800', letterSpacing: 1, color: c.text },
  until: { marginTop: space.sm, fontSize: 14, fontWeight: '600', color: c.text },
  sub: { ...type.small, marginTop: 2 },
  button: { marginTop: space.sm },
});
