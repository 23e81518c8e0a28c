import type { TaskActivity } from '../../member-frame/data/tasks/activities';

/** Work that has been paid is told by `isPaid`; everything else counts in no sum. */
export const isPending = ({ state }: TaskActivity): boolean =>
  state === 'submitted' || state === 'pending_review';

export const isRejected = ({ state }: TaskActivity): boolean => state === 'rejected';

/** Dollars. */
export const sumOf = (
  activities: readonly TaskActivity[],
  wanted: (activity: TaskActivity) => boolean,
): number => activities.filter(wanted).reduce((sum, { ownAmount }) => sum + ownAmount, 0);
