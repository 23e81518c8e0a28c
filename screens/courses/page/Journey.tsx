/*
 * Renders a heading and a card with three rows, of which only the exam row can be tapped. The
 * lesson count and the exam link come from the course; the other texts are fixed. Navigation is
 * left to the caller through `onNavigate`.
 */
import { StyleSheet } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { Card, Heading } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

interface JourneyProps {
  course: Course;
  onNavigate: Navigate;
}

/** Shows the steps of a course: lessons, exam and certificate. */
export function Journey({ course, onNavigate }: JourneyProps) {
  const { id: courseId, certificationId, certificationName } = course;
  // The exam page gets the certification and the course it was opened from. These are only sent
  // for a certificationId above 0; with 0 the exam row gets no onPress, so it can't open an exam
  // without a certification.
  const examParams = { certificationId, certificationName, courseId };
  return (
    <>
      <Heading style={styles.head}>Course journey</Heading>
      <Card style={styles.card}>
        <ListRow
          icon="book-outline"
          title="Lessons"
          text={pluralize(course.lessons.length, 'lesson')}
        />
        <ListRow
          icon="create-outline"
          title="Final exam"
          text="Open any time · charged per attempt"
          onPress={
            certificationId > 0 ? () => onNavigate('community-exam-intro', examParams) : undefined
          }
        />
        <ListRow
          last
          icon="ribbon-outline"
          title="Certificate"
          text="Earn after the exams and one signed merchant"
          right={<StatusPill tone="off" dot={false} label="LOCKED" />}
        />
      </Card>
    </>
  );
}

/**
 * The spread of type.h2 comes first, so that the margins after it win.
 */
const styles = StyleSheet.create({
  head: { ...type.h2, marginTop: space.sm, marginBottom: space.md },
  card: { marginBottom: space.xl, paddingVertical: 0 },
});
