import type { Tone } from '@/member-frame/kit/StatusPill';
import { lookUp } from '@/utils/lookUp';

interface Look {
  tone: Tone;
  label?: string;
}

const NEUTRAL: Look = { tone: 'quiet' };

const MERCHANT_LOOKS: Readonly<Record<string, Look>> = {
  approved: { tone: 'good' },
  pending_review: { tone: 'warn' },
  draft: { tone: 'quiet' },
  rejected: { tone: 'bad' },
  suspended: { tone: 'quiet' },
};

const LISTING_LOOKS: Readonly<Record<string, Look>> = {
  active: { tone: 'good', label: 'Active' },
  draft: { tone: 'quiet', label: 'Draft' },
  paused: { tone: 'warn', label: 'Paused' },
  archived: { tone: 'off', label: 'Archived' },
};

const lookIn = (table: Readonly<Record<string, Look>>) => (state: string) =>
  lookUp(table, state) ?? NEUTRAL;

/** For the `StatusPill` of a merchant. Its text comes from the server. */
export const merchantLook = lookIn(MERCHANT_LOOKS);

/** For the `StatusPill` of a listing. */
export const listingLook = lookIn(LISTING_LOOKS);
