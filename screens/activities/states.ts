import { type Look, taskLooks } from '@/member-frame/cards/task/states';

const UNDER_REVIEW: Look = { label: 'Under review', tone: 'warn' };

/** Returns the label and colour for the status of a submission. */
export const activityLook = taskLooks('draft', { submitted: { label: 'Submitted', tone: 'warn' } });

/** The same for lists, which show the given states as "Under review". */
export const listLookFor = (underReview: readonly string[]) =>
  taskLooks('draft', Object.fromEntries(underReview.map((state) => [state, UNDER_REVIEW])));
