import { api } from '@/api/backend';
import { flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { messageOf } from '@/utils/failure';

export type AppCourse = ReturnType<typeof toAppCourse>;

/** A course that certifies members for one business app. Each of its stages has an exam. */
const toAppCourse = recordOf({
  /** A short code for the app. */
  tag: textFrom('tag'),
  name: textFrom('name'),
  slug: textFrom('slug'),
  description: textFrom('desc'),
  price: textFrom('price'),
  isLive: flag('live'),
  introText: textFrom('hero'),
  modules: listOf(
    'modules',
    recordOf({
      title: textFrom('title'),
      description: textFrom('desc'),
      test: textFrom('test'),
      lessons: listOf(
        'lessons',
        recordOf({ title: textFrom('title'), duration: textFrom('duration') }),
      ),
    }),
  ),
  /** The member's progress in each module, in the same order. */
  stages: listOf(
    'user_stages',
    recordOf({
      status: textFrom('status'),
      certId: numberFrom('certId'),
      courseId: numberFrom('courseId'),
    }),
  ),
});

const coursesOf = listOf('courses', toAppCourse);

export async function readAppCourses(): Promise<AppCourse[]> {
  const reply = await api.getCourses().catch(throwWith('Could not connect'));
  if (reply?.success !== true) throw new Error('Failed to load courses');
  return Promise.all(coursesOf(reply).map(withStages));
}

/** Adds the member's progress, which the server only sends with a single course. */
async function withStages(course: AppCourse): Promise<AppCourse> {
  if (!course.isLive) return course;
  const { stages } = await readAppCourse(course.slug).catch(() => course);
  return { ...course, stages };
}

export async function readAppCourse(slug: string): Promise<AppCourse> {
  const reply = await api.getCourseDetail(slug).catch(throwWith('Connection error'));
  if (reply?.success !== true) throw new Error('Could not load course');
  if (!reply.course) throw new Error('Course not found');
  return toAppCourse(reply.course);
}

const throwWith =
  (fallback: string) =>
  (error: unknown): never => {
    throw new Error(messageOf(error) || fallback);
  };

const DEFAULT_SLUG = 'car-wash';

/** Returns the first valid slug, or the default one. */
export const slugIn = (...values: unknown[]): string =>
  values.find((slug): slug is string => typeof slug === 'string' && slug !== '') ?? DEFAULT_SLUG;
