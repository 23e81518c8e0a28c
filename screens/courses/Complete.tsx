/*
 * Sums up how far a member has come in a course and shows either their certificate or how to get
 * one. The course is loaded before the exam, because the exam is looked up by the course's
 * `certificationId`, and the cards are drawn from that pair. Two separate facts steer the page:
 * finished lessons decide the title and the summary card, while a passed exam decides which
 * certificate card appears. A finished course can therefore still show "No certificate yet".
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { agentRepository, type ExamInfo } from '@/member-frame/data/agents';
import { type Course, courseRepository } from '@/member-frame/data/courses';
import { Async, Button, Card, Heading, Screen } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { courseIdIn } from './courseIdIn';
import { doneCountIn, isFinished, lessonsLength } from './times';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** The summary of a course, shown after its last lesson. A link can open it earlier. */
export default function V1CourseComplete({ params, onNavigate: go, onBack }: Props) {
  const courseId = courseIdIn(params);
  // The id is listed as a dependency, so the page loads again if it is opened for another course.
  const load = useAsync(() => readCourseAndExam(courseId), [courseId]);
  // Undefined until the course has loaded, so the early title appears only once it is known that
  // lessons are left.
  const isEarly = load.data && !isFinished(load.data.course);
  return (
    <Screen title={isEarly ? 'Your course so far' : 'Course complete'} onBack={onBack}>
      <Async load={load}>
        {({ course, exam }) => {
          // An id of 0 means that there is no exam to offer. The "See the exam" button is then
          // left out, but the card around it stays.
          const { certificationId, certificationName } = course;
          return (
            <>
              <CourseSummary course={course} />
              <Facts course={course} exam={exam} />
              {exam?.hasPassed ? (
                <IssuedCertificate
                  course={course}
                  exam={exam}
                  onView={() => go('community-certificate', { courseId, certId: certificationId })}
                />
              ) : (
                <NoCertificate exam={exam}>
                  {certificationId > 0 && (
                    <Button
                      title="See the exam"
                      variant="secondary"
                      onPress={() =>
                        go('community-exam-intro', { certificationId, certificationName, courseId })
                      }
                    />
                  )}
                </NoCertificate>
              )}
              <Button
                title="Explore another course"
                variant="secondary"
                onPress={() => go('community-courses')}
              />
              <Button
                title="Back to this course"
                variant="secondary"
                onPress={() => go('community-course', { courseId })}
                style={styles.button}
              />
            </>
          );
        }}
      </Async>
    </Screen>
  );
}

/**
 * A failure to load the course rejects the whole read, since nothing can be shown without it. A
 * missing exam is an ordinary result that the cards have to handle.
 */
async function readCourseAndExam(id: number): Promise<{ course: Course; exam?: ExamInfo }> {
  const course = await courseRepository.get(id);
  // Without a certification there is nothing to look up, so no exam request is sent.
  if (!course.certificationId) return { course };
  // If the exam can't be loaded, the summary is shown without it.
  const exam = await agentRepository.examInfo(course.certificationId).catch(() => undefined);
  return { course, exam };
}

/**
 * An unfinished course gets a plain card with a count, such as "3 of 8 lessons". The icon, the
 * "good" tone and the 100% appear only when `isFinished` agrees, which is the same test that the
 * title uses.
 */
function CourseSummary({ course }: { course: Course }) {
  const { name, lessons } = course;
  const isDone = isFinished(course);
  return (
    <Card tone={isDone ? 'good' : undefined} style={styles.finished}>
      {isDone && (
        <>
          <Icon name="checkmark-circle" size={52} color={c.green} />
          <Text style={styles.eyebrow}>COURSE COMPLETE</Text>
        </>
      )}
      <Heading style={styles.name}>{name}</Heading>
      <Text style={styles.all}>
        {isDone
          ? `You have finished all ${lessons.length} lessons — 100% of the course.`
          : `You have finished ${doneCountIn(course)} of ${lessons.length} lessons.`}
      </Text>
    </Card>
  );
}

/**
 * The exam rows are dropped if the course has no exam or it couldn't be loaded. After one failed
 * attempt the last score is also the best, so "Best exam score" still holds. From the second
 * failed attempt on, the label has to say "Last".
 */
function Facts({ course, exam }: { course: Course; exam?: ExamInfo }) {
  const { lessons } = course;
  return (
    <Card>
      <Text style={type.h3}>What you did</Text>
      <ValueRow label="Lessons completed" value={`${doneCountIn(course)} of ${lessons.length}`} />
      <ValueRow label="Course length" value={lessonsLength(lessons)} />
      {exam && (
        <>
          <ValueRow label="Exam attempts" value={exam.attemptCount} />
          <ValueRow
            // The server only sends the last score of members who haven't passed.
            label={exam.hasPassed || exam.attemptCount < 2 ? 'Best exam score' : 'Last exam score'}
            value={examScore(exam)}
          />
        </>
      )}
    </Card>
  );
}

/**
 * A passed score wins over the last one, so 79.6 gives "80%" even if a last score is present. The
 * checks are for undefined and not for falsy values, so a score of 0 reads "0% (not passed)" and
 * isn't mistaken for "Not sat".
 */
function examScore({ passedScore, lastScore }: ExamInfo): string {
  if (passedScore !== undefined) return `${Math.round(passedScore)}%`;
  return lastScore === undefined ? 'Not sat' : `${Math.round(lastScore)}% (not passed)`;
}

function NoCertificate({ exam, children }: { exam?: ExamInfo; children: ReactNode }) {
  // The leading space belongs to the text, so the sentence closes properly with or without a fee.
  // A fee of 2 gives "a separate sitting costing $2." and an unknown one gives "a separate
  // sitting."
  const fee = exam?.nextFeeUsd === undefined ? '' : ` costing $${exam.nextFeeUsd}`;
  return (
    <Card tone="warn">
      <Text style={type.h3}>No certificate yet</Text>
      <Text style={styles.text}>
        {`Finishing the lessons does not issue one. The certificate comes from passing the exam, which is a separate sitting${fee}.`}
      </Text>
      {children}
    </Card>
  );
}

interface IssuedCertificateProps {
  course: Course;
  /**
   * Required here, unlike in the other cards, because the page draws this one only after it has
   * found a passed exam.
   */
  exam: ExamInfo;
  onView: () => void;
}

function IssuedCertificate({ course, exam, onView }: IssuedCertificateProps) {
  // Without a name for the certification, the sentence reads "You passed the exam at 80%".
  const name = course.certificationName ?? 'exam';
  const score = Math.round(exam.passedScore ?? 0);
  return (
    <Card tone="good">
      <View style={styles.line}>
        <Icon name="ribbon" size={22} color={c.green} />
        <Text style={type.h3}>Certificate issued</Text>
      </View>
      <Text style={styles.text}>
        {`You passed the ${name} at ${score}%, so your certificate exists and can be checked by anyone you show it to.`}
      </Text>
      <Button title="View certificate" variant="diamond" onPress={onView} />
    </Card>
  );
}

const styles = StyleSheet.create({
  finished: { alignItems: 'center', paddingVertical: space.lg },
  eyebrow: {
    marginTop: 6,
    fontSize: 12,
    fontWeight: '800',
    letterSpacing: 0.6,
    color: c.greenDark,
  },
  name: { ...type.h1, maxWidth: '100%', marginVertical: 6, textAlign: 'center' },
  all: { ...type.body, textAlign: 'center', color: c.textSoft },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  text: { ...type.body, marginVertical: space.sm, lineHeight: 21 },
  button: { marginTop: space.sm },
});
