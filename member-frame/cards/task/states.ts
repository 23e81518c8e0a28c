import type { Tone } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';

export interface Look {
  label: string;
  tone: Tone;
}

const RUNNING: Look = { label: 'In progress', tone: colors.blueVal };
const HANDED_IN: Look = { label: 'Submitted', tone: colors.purpleSub };
const IN_REVIEW: Look = { label: 'In Review', tone: colors.cyan };

/** The states of a member's task, or of work submitted for it. */
const STATES = {
  applied: { label: 'Applied', tone: colors.goldVal },
  qualifying: { label: 'Qualifying', tone: colors.blueVal },
  queued: { label: 'Queued', tone: colors.blueVal },
  active: RUNNING,
  in_progress: RUNNING,
  draft: { label: 'Draft', tone: 'off' },
  submitted: HANDED_IN,
  under_review: HANDED_IN,
  in_review: IN_REVIEW,
  pending_review: IN_REVIEW,
  verifying: { label: 'Verifying', tone: colors.purple },
  revision: { label: 'Revision Requested', tone: colors.orange },
  approved: { label: 'Approved', tone: 'good' },
  auto_approved: { label: 'Auto-Approved', tone: 'good' },
  completed: { label: 'Approved', tone: 'good' },
  paid: { label: 'Paid', tone: 'good' },
  rejected: { label: 'Rejected', tone: 'bad' },
  voided: { label: 'Voided', tone: 'bad' },
  cancelled: { label: 'Cancelled', tone: 'off' },
} as const satisfies Record<string, Look>;

/**
 * Returns how a page shows each state. `defaultState` is used for unknown states, and `pageLooks`
 * has the page's own texts.
 */
export function taskLooks(
  defaultState: keyof typeof STATES,
  pageLooks: Readonly<Record<string, Look>> = {},
) {
  const looks = new Map<string, Look>(Object.entries({ ...STATES, ...pageLooks }));
  return (state: string): Look => looks.get(state) ?? STATES[defaultState];
}
