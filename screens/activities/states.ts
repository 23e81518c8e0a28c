import { type Look, taskLooks } from '../../member-frame/cards/task/states';

const UNDER_REVIEW: Look = { label: 'Under review', tone: 'warn' };

/** How a piece of work stands, in words. */
export const activityLook = taskLooks('draft', { submitted: { label: 'Submitted', tone: 'warn' } });

/** The same in a list, which says of some states only that somebody still has to look at the work. */
export const lookWhere = (underReview: readonly string[]) =>
  taskLooks('draft', Object.fromEntries(underReview.map((state) => [state, UNDER_REVIEW])));
