import type { Tone } from '../../member-frame/kit/StatusPill';
import { colors } from '../../theme/colors';

interface Look {
  label: string;
  tone: Tone;
}

const DRAFT: Look = { label: 'Draft', tone: 'off' };
const UNDER_REVIEW: Look = { label: 'Under review', tone: 'warn' };

const STATES: Readonly<Record<string, Look | undefined>> = {
  draft: DRAFT,
  submitted: { label: 'Submitted', tone: 'warn' },
  in_review: { label: 'In Review', tone: colors.cyan },
  pending_review: { label: 'In Review', tone: colors.cyan },
  verifying: { label: 'Verifying', tone: colors.purple },
  revision: { label: 'Revision Requested', tone: colors.orange },
  approved: { label: 'Approved', tone: 'good' },
  auto_approved: { label: 'Auto-Approved', tone: 'good' },
  paid: { label: 'Paid', tone: 'good' },
  rejected: { label: 'Rejected', tone: 'bad' },
  voided: { label: 'Voided', tone: 'bad' },
  cancelled: { label: 'Cancelled', tone: 'off' },
};

/** How a piece of work stands, in words. */
export const activityLook = (state: string): Look =>
  (Object.hasOwn(STATES, state) && STATES[state]) || DRAFT;

/** The same in a list, which says of some states only that somebody still has to look at the work. */
export const lookWhere = (underReview: readonly string[]) => (state: string) =>
  underReview.includes(state) ? UNDER_REVIEW : activityLook(state);

/** Only these can be decided on. */
export const isReviewable = (state: string): boolean =>
  ['submitted', 'in_review', 'pending_review'].includes(state);
