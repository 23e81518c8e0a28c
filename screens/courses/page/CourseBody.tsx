/*
 * Lays out the page of one course, from the cover and price through the member's progress to the
 * lessons. It keeps no state of its own: the course, the problem and isExpanded come in as props,
 * and taps go out through callbacks. Two fields shape the page. enrolled adds the progress blocks
 * and lets lessons open, while isAgentTrack adds the certification parts and takes the place of
 * the price.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Course } from '@/member-frame/data/courses';
import { Badge, Button, Card, Heading, Section, Stat } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { Notice } from '@/member-frame/kit/Notice';
import { courseLength, remainingText } from '@/screens/courses/times';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { Cover } from './Cover';
import { Journey } from './Journey';
import { LessonRow } from './LessonRow';
import { MyProgress } from './MyProgress';
import { UpNext } from './UpNext';

interface CourseBodyProps {
  course: Course;
  /**
   * Shown in a red notice above the lessons, inside InSight.
   */
  problem?: string;
  /** Whether all lessons are listed. */
  isExpanded: boolean;
  /**
   * The caller must answer by setting isExpanded, which lists the remaining lessons and removes
   * the button.
   */
  onExpand: () => void;
  /**
   * Called from a lesson row or from UpNext, and only for an enrolled member: without enrolment
   * the rows get no onPress.
   */
  onOpen: (lessonId: number) => void;
  onNavigate: Navigate;
}

/**
 * The button appears only above this number. Four lessons are all listed without it, while five
 * show four rows and "View all 5 lessons".
 */
const COLLAPSED_COUNT = 4;

export function CourseBody({ course, problem, isExpanded, ...handlers }: CourseBodyProps) {
  const { onExpand, onOpen, onNavigate: go } = handlers;
  const { name, description, isAgentTrack, priceUsd, lessons, enrolled } = course;
  // The first lesson in list order that is not completed: with 1 and 3 done, it is 2. It is
  // undefined when the member is not enrolled or has finished, which hides UpNext and marks no
  // row. Rows are compared with it by identity, so both must come from the same lessons array.
  const next = enrolled ? lessons.find(({ completed }) => !completed) : undefined;
  // An agent track counts as included whatever its priceUsd, as does a price of 0, and a price of
  // 49 reads "$49 one-off". The list is cut from its start, so a lesson keeps its number when the
  // rest are shown, and slice with an undefined end returns them all.
  return (
    <>
      <Cover course={course} />
      {isAgentTrack && <Text style={styles.eyebrow}>CERTIFIED AGENT PATH</Text>}
      <Heading style={type.h1}>{name}</Heading>
      {description !== '' && <Text style={styles.about}>{description}</Text>}
      <Text
        style={styles.meta}
      >{`${pluralize(lessons.length, 'lesson')} · ${courseLength(course)}`}</Text>
      <Badge
        label={
          isAgentTrack || priceUsd === 0 ? '✓ Included with membership' : `$${priceUsd} one-off`
        }
      />
      <View style={styles.gap} />
      {isAgentTrack && (
        <Card style={styles.figures}>
          <Stat value="Included" label="Learning with membership" />
          <Stat value="$100" label="Certification, on the agent screen" />
          <Stat value="1" label="Merchant needed" />
        </Card>
      )}
      {enrolled && (
        <>
          <MyProgress
            course={course}
            onSummary={() => go('community-course-complete', { courseId: course.id })}
          />
          {next && <UpNext course={course} lesson={next} onOpen={() => onOpen(next.id)} />}
          <Journey course={course} onNavigate={go} />
        </>
      )}
      {problem && (
        <InSight>
          <Notice tone="red" text={problem} />
        </InSight>
      )}
      <Section
        title="Course content"
        action={<Text style={[type.small, styles.left]}>{remainingText(course)}</Text>}
      >
        {lessons.slice(0, isExpanded ? undefined : COLLAPSED_COUNT).map((lesson, index) => (
          <LessonRow
            key={lesson.id}
            lesson={lesson}
            lessonNumber={index + 1}
            isUpNext={lesson === next}
            onPress={enrolled ? () => onOpen(lesson.id) : undefined}
          />
        ))}
        {lessons.length > COLLAPSED_COUNT && !isExpanded && (
          <Button
            variant="secondary"
            title={`View all ${lessons.length} lessons`}
            icon="chevron-forward"
            onPress={onExpand}
            style={styles.more}
          />
        )}
      </Section>
      {isAgentTrack && (
        <Card tone="good">
          <Text style={type.h3}>What this leads to</Text>
          <Text style={styles.leads}>
            Certification lets you sell and set up Bazelo apps and earn half of what each merchant
            pays, monthly, for as long as they stay. The fee buys your attempt — you also need to
            pass the exam and sign your first merchant.
          </Text>
          <Button
            title="Certification status"
            variant="secondary"
            onPress={() => go('community-certification')}
          />
        </Card>
      )}
    </>
  );
}

/**
 * Where a style spreads a text type, the spread comes first, so that the margins and line height
 * after it win over values from the type.
 */
const styles = StyleSheet.create({
  eyebrow: { marginBottom: 4, fontSize: 12, fontWeight: '800', letterSpacing: 0.6, color: c.green },
  about: { marginTop: 6, fontSize: 15, lineHeight: 22, color: c.textSoft },
  meta: { ...type.small, marginVertical: space.sm },
  gap: { height: space.lg },
  figures: { flexDirection: 'row', alignItems: 'flex-start', gap: space.xs },
  left: { flexShrink: 1, textAlign: 'right' },
  more: { marginTop: space.md },
  leads: { ...type.body, marginVertical: space.sm, lineHeight: 21 },
});
