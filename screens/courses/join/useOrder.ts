import { type Course, courseRepository } from '../../../member-frame/data/courses';
import { type Plans, readPlans } from '../../../member-frame/data/memberships';
import { useAsync } from '../../../member-frame/kit/useAsync';
import type { RouteParams } from '../../../utils/routes';
import { courseIn } from '../courseIn';

interface Order {
  /** None when the member came without one. */
  course?: Course;
  plans: Plans;
}

/** The course that a membership is bought for, and what can be bought. */
export function useOrder(params: RouteParams) {
  const id = courseIn(params);
  return useAsync(async (): Promise<Order> => {
    const [course, plans] = await Promise.all([
      id ? courseRepository.get(id) : undefined,
      readPlans(),
    ]);
    return { course, plans };
  }, [id]);
}
