/*
 * Turns an offer's status into a coloured pill through a lookup table. A status without an entry,
 * say "expired", is shown as its raw text with no tone set.
 */
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { lookUp } from '@/utils/lookUp';

const STATES: Readonly<Record<string, { tone: Tone; label: string } | undefined>> = {
  draft: { tone: 'quiet', label: 'Draft' },
  scheduled: { tone: 'warn', label: 'Scheduled' },
  active: { tone: 'good', label: 'Active' },
  paused: { tone: 'warn', label: 'Paused' },
  ended: { tone: 'off', label: 'Ended' },
};

export function OfferPill({ status }: { status: string }) {
  return <StatusPill {...(lookUp(STATES, status) ?? { label: status })} />;
}
