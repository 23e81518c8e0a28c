import type { TaskActivity } from '@/member-frame/data/tasks/activities';

/**
 * Whether the work is waiting for payment. For paid work, see `isPaid`. Work in any other state is
 * in no sum.
 */
export const isPending = ({ state }: TaskActivity): boolean =>
  state === 'submitted' || state === 'pending_review';

export const isRejected = ({ state }: TaskActivity): boolean => state === 'rejected';

/** Returns dollars. */
export const sumOf = (
  activities: readonly TaskActivity[],
  isIncluded: (activity: TaskActivity) => boolean,
): number => activities.filter(isIncluded).reduce((sum, { ownAmount }) => sum + ownAmount, 0);
