import { lookUp } from '@/utils/lookUp';

interface Decision {
  label: string;
  /** Staff must enter a reason, which the member reads. */
  needsReason?: boolean;
  variant: 'primary' | 'danger';
}

const DECISIONS: Readonly<Record<string, Decision | undefined>> = {
  approve: { label: 'Approve & pay', variant: 'primary' },
  reject: { label: 'Reject', needsReason: true, variant: 'danger' },
  reverse: { label: 'Reverse payment', needsReason: true, variant: 'danger' },
  views_approve: { label: 'Confirm 1,000 views (+KSh 50)', variant: 'primary' },
  views_reject: { label: 'Reject view count', needsReason: true, variant: 'danger' },
};

/**
 * Returns the button for an action. One that this version doesn't know is shown by its own name.
 */
export const decisionOf = (action: string): Decision =>
  lookUp(DECISIONS, action) ?? { label: action, variant: 'primary' };
