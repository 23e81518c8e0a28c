import { useRef, useState } from 'react';
import { api } from '@/api/backend';
import { flag, listOf, numberFrom, recordOf, textFrom, unlessFalse } from '@/api/fields';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { requireSuccess } from '@/utils/reply';
import { readAppCourse } from './calls';

export type StageLesson = ReturnType<typeof toLesson>;

const toLesson = recordOf({
  id: numberFrom('id'),
  title: textFrom('title'),
  type: textFrom('type'),
  duration: textFrom('duration'),
  content: textFrom('content'),
  isCompleted: flag('completed'),
});

const toStageCourse = recordOf({
  name: textFrom('course_name'),
  /** Only members who have joined the course see its lessons. */
  isJoined: unlessFalse('enrolled'),
  sections: listOf(
    'sections',
    recordOf({ name: textFrom('name'), lessons: listOf('lessons', toLesson) }),
  ),
  lessonCount: numberFrom('total_lessons'),
  completedCount: numberFrom('completed_count'),
});

interface StageParams {
  slug: string;
  /** The number of the stage, starting at "1". */
  stageN: string;
  /** The course with the lessons of the stage. If it is 0, the hook looks it up. */
  courseId: number;
}

/** Loads the lessons of one stage. `course` is `undefined` until then. */
export function useStage({ slug, stageN, courseId }: StageParams) {
  const [currentId, setCurrentId] = useState(courseId);
  const [course, setCourse] = useState<StageCourse>();
  /** After a lost reply, the marks on the page may be out of date. */
  const areMarksOld = useRef(false);
  async function readLessons(): Promise<StageCourse> {
    const id = currentId || (await readCourseId(slug, stageN));
    setCurrentId(id);
    const newCourse = toStageCourse(id ? requireSuccess(await api.getCourseLessons(id)) : {});
    setCourse(newCourse);
    areMarksOld.current = false;
    return newCourse;
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: another stage is another page
  const load = useAsync(readLessons, []);

  const { pendingValueOf, change } = useOptimisticChanges<true>(async (lessonId) => {
    const id = Number(lessonId);
    // The call toggles the mark, so it could undo one whose reply was lost.
    if (areMarksOld.current && hasMark(await readLessons(), id) !== hasMark(course, id)) return;
    const reply = await api.completeCourseLesson(currentId, id).catch(() => undefined);
    if (!reply) {
      areMarksOld.current = true;
      return readLessons();
    }
    if (reply.success !== true) return;
    const isCompleted = Boolean(reply.completed);
    setCourse((previous) => previous && withMark(previous, id, isCompleted));
  });
  return {
    course,
    courseId: currentId,
    load,
    isSaving: (id: number) => pendingValueOf(id) === true,
    toggleComplete: (id: number) => change(id, true),
  };
}

async function readCourseId(slug: string, stageN: string): Promise<number> {
  const { stages } = await readAppCourse(slug);
  return stages[Number(stageN) - 1]?.courseId ?? 0;
}

export type StageCourse = ReturnType<typeof toStageCourse>;

const hasMark = (course: StageCourse | undefined, id: number) =>
  course?.sections.some(({ lessons }) =>
    lessons.some((lesson) => lesson.id === id && lesson.isCompleted),
  );

/** Changes the number of completed lessons only if this lesson's mark has changed. */
function withMark(course: StageCourse, id: number, isCompleted: boolean): StageCourse {
  const lessons = course.sections.flatMap((section) => section.lessons);
  if (!lessons.some((lesson) => lesson.id === id && lesson.isCompleted !== isCompleted))
    return course;
  const sections = course.sections.map((section) => ({
    ...section,
    lessons: section.lessons.map((lesson) =>
      lesson.id === id ? { ...lesson, isCompleted } : lesson,
    ),
  }));
  return { ...course, sections, completedCount: course.completedCount + (isCompleted ? 1 : -1) };
}
