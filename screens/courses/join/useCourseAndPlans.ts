import { type Course, courseRepository } from '@/member-frame/data/courses';
import { type Plans, readPlans } from '@/member-frame/data/memberships';
import { useAsync } from '@/member-frame/kit/useAsync';
import { courseIdIn } from '@/screens/courses/courseIdIn';
import type { RouteParams } from '@/utils/routes';

interface CourseAndPlans {
  /** Undefined if the member didn't come from a course. */
  course?: Course;
  plans: Plans;
}

/** Loads the available memberships, and the course that the member wants to join. */
export function useCourseAndPlans(params: RouteParams) {
  const id = courseIdIn(params);
  return useAsync(async (): Promise<CourseAndPlans> => {
    const [course, plans] = await Promise.all([
      id ? courseRepository.get(id) : undefined,
      readPlans(),
    ]);
    return { course, plans };
  }, [id]);
}
