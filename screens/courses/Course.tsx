/*
 * Loads a course and shows its page or, while a lesson is open, the reader. Enrolling and
 * completing a lesson both return an updated course, which replaces the local copy, so the two
 * views change without loading again. If enrolling needs a membership, the member is sent to the
 * join page and the copy stays as it is.
 */
import { useState } from 'react';
import { type Course, courseRepository, type Lesson } from '@/member-frame/data/courses';
import { Async, Screen } from '@/member-frame/kit';
import { errorText } from '@/member-frame/kit/errorText';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { messageOf } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { courseIdIn } from './courseIdIn';
import { CourseBody } from './page/CourseBody';
import { EnrolFooter } from './page/EnrolFooter';
import { useLessonPrefs } from './reader/lessonPrefs';
import { Reader } from './reader/Reader';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Matches the refusal code as well as a message that mentions membership, in upper or lower case.
 */
const NEEDS_MEMBERSHIP = /enrollment_refused|membership/i;

/** Shows a course, or the lesson that the member has opened. */
export default function V1Course({ params, onNavigate: go, onBack }: Props) {
  const id = courseIdIn(params);
  const load = useAsync(() => readCourse(id), [id]);
  const [course, changeCourse] = useLocalCopy(load.data);
  const lessonPrefs = useLessonPrefs();
  const [lessonId, openLesson] = useState<number>();
  // Kept here, because the body is removed while a lesson is open.
  const [isExpanded, setExpanded] = useState(false);
  const enrolling = useAction(enrol, {
    onDone: (outcome) =>
      outcome === 'needs membership'
        ? go('community-course-join', { courseId: id })
        : changeCourse(() => outcome),
  });

  const completing = useAction(
    ({ id: doneId }: Pick<Lesson, 'id' | 'name'>) => courseRepository.completeLesson(id, doneId),
    {
      once: {
        name: `lessons of course ${id}`,
        describe: ({ name }) => [`“${name}”`, 'marked as complete'],
        // Settles whether a lesson was marked when that isn't certain. It reads the course again
        // and returns it if the lesson is completed, so `onDone` gets the same kind of value as
        // after a normal reply.
        async check({ id: doneId }) {
          const latest = await courseRepository.get(id);
          const isDone = latest.lessons.some((one) => one.id === doneId && one.completed);
          return isDone ? latest : NOTHING_DONE;
        },
        isHarmless: true,
        isQuiet: true,
      },
      onDone: (latest) => changeCourse(() => latest),
    },
  );
  // Members who are enrolled can only have trouble completing lessons, and others only enrolling,
  // so an old enrolment problem disappears once they are in.
  const problem = course?.enrolled ? completing.problem : enrolling.problem;

  // Found by id in the current copy, so the reader gets the updated lesson after it is completed.
  // An id that isn't in the course falls through to the course page.
  const lesson = course?.lessons.find((one) => one.id === lessonId);
  if (course && lesson) {
    return (
      <Reader
        course={course}
        lesson={lesson}
        lessonPrefs={lessonPrefs}
        busy={completing.busy}
        problem={problem}
        onComplete={() => completing.run({ id: lesson.id, name: lesson.name })}
        onOpen={openLesson}
        onClose={() => openLesson(undefined)}
        onNavigate={go}
      />
    );
  }
  return (
    <Screen
      title="Courses"
      onBack={onBack}
      footer={
        course &&
        !course.enrolled && (
          <EnrolFooter
            course={course}
            busy={enrolling.busy}
            onEnrol={() => enrolling.run(course.id)}
          />
        )
      }
    >
      <Async load={{ ...load, data: course }}>
        {(current) => (
          <CourseBody
            course={current}
            problem={problem}
            isExpanded={isExpanded}
            onExpand={() => setExpanded(true)}
            onOpen={openLesson}
            onNavigate={go}
          />
        )}
      </Async>
    </Screen>
  );
}

async function readCourse(id: number): Promise<Course> {
  // Stops an id of 0 here, before a request is sent for it.
  if (!id) throw new Error('course_not_found');
  return courseRepository.get(id);
}

type EnrolOutcome = Course | 'needs membership';

/**
 * A needed membership is returned as an outcome and not thrown, so that `onDone` can open the join
 * page. Other failures are thrown again with the text that `errorText` makes for the member.
 */
async function enrol(id: number): Promise<EnrolOutcome> {
  try {
    return await courseRepository.enroll(id);
  } catch (error) {
    const reason = messageOf(error);
    if (NEEDS_MEMBERSHIP.test(reason)) return 'needs membership';
    throw new Error(errorText(reason));
  }
}
