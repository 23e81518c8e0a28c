import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Screen } from '../../member-frame/kit';
import { ValueRow } from '../../member-frame/kit/ListRow';
import { c, space, type } from '../../theme/tokens';
import { kes } from '../../utils/currency';
import { longDate } from '../../utils/dates';
import { firstPresent, number, text } from '../../utils/json';
import type { RouteParams, ScreenProps } from '../../utils/routes';
import { courseIn, examIn } from './params';
import { AreaRow } from './result/AreaRow';
import { figuresOf } from './result/figures';
import { Ring } from './result/Ring';
import { Note, TextCard } from './TextCard';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** The result of an attempt. It is shown from the params alone, without a request. */
export default function V1ExamResult({ params, onNavigate: go, onBack }: Props) {
  const figures = figuresOf(params);
  const hasPassed = Boolean(params.passed);
  const certId = examIn(params);
  const courseId = courseIn(params);
  const certificationName = text(params.certificationName) || undefined;
  const certCode = text(params.certCode);
  const toExam = () =>
    go('community-exam-intro', { certificationId: certId, certificationName, courseId });

  const elsewhere = params.elsewhere === true && (
    <TextCard
      tone="warn"
      text="You submitted this exam on another phone, so the answers on this phone don’t count."
    />
  );

  if (!figures.total) {
    return (
      <Screen title="Exam result" onBack={onBack}>
        {elsewhere}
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
  const { areas, mark } = figures;
  const toCourse = courseId !== undefined && (
    <Button
      title="Back to the course"
      variant="secondary"
      onPress={() => go('community-course', { courseId })}
      style={styles.button}
    />
  );
  return (
    <Screen title="Exam result" onBack={onBack}>
      {elsewhere}
      <Verdict passed={hasPassed} figures={figures} />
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
            <AreaRow key={index} area={area} mark={mark} />
          ))}
        </Card>
      )}
      {!hasPassed && toCourse && (
        <TextCard title="Before you try again" text={advice(figures.weak.map(({ name }) => name))}>
          {toCourse}
        </TextCard>
      )}
      {hasPassed && certCode !== '' && (
        <Button
          title="View certificate"
          variant="diamond"
          onPress={() => go('community-certificate', { certId, courseId })}
        />
      )}
      {hasPassed && toCourse}
      <Button title="Exam details" variant="secondary" onPress={toExam} style={styles.button} />
    </Screen>
  );
}

function Verdict({ passed, figures }: { passed: boolean; figures: ReturnType<typeof figuresOf> }) {
  const { pct, correct, total, mark, needed, short } = figures;
  const ink = passed ? c.greenDark : c.goldDark;
  const missed =
    short === 1
      ? 'One more correct answer would have passed.'
      : `${short} more correct answers would have passed.`;
  return (
    <TextCard tone={passed ? 'good' : 'warn'}>
      <View style={styles.verdict}>
        <Ring pct={pct} color={passed ? c.green : c.orange} />
        <Text style={[styles.state, { color: ink }]}>{passed ? 'PASSED' : 'NOT PASSED YET'}</Text>
        <Heading style={styles.headline}>{passed ? 'You passed this exam.' : missed}</Heading>
        <Text style={styles.sentence}>
          {`${correct} of ${total} correct. The pass mark is ${mark}%, which is ${needed} of ${total}.`}
        </Text>
      </View>
    </TextCard>
  );
}

function Retake({ params, onPay }: { params: RouteParams; onPay: () => void }) {
  const days = number(firstPresent(params.cooldownDays, 7));
  const opens = longDate(params.nextAttemptAt, 'weekday') || `in ${days} days`;
  const local = number(params.retakeLocal);
  const fee = `$${text(firstPresent(params.retakeUsd, 50))}${local > 0 ? ` · ${kes(local)}` : ''}`;
  return (
    <TextCard tone="warn" title="Sitting it again">
      {Boolean(params.nextAttemptAt) && <ValueRow label="Next attempt opens" value={opens} />}
      <ValueRow label="Retake fee" value={fee} />
      <ValueRow label="Paid from" value="Cash balance" />
      <Note
        text={`There is a ${days}-day wait between attempts, and no limit on how many times you may sit it.`}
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

function advice(weak: string[]): string {
  if (weak.length === 0) {
    return 'Every lesson stays open, including the ones you have finished. The exam is drawn from the course, so that is the material to go back to.';
  }
  const names = weak.slice(0, 2).join(' and ');
  return `Your lowest areas were ${names}. Those lessons are still open, along with every other one.`;
}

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
