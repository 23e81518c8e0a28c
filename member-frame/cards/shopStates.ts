import { lookUp } from '../../utils/lookUp';
import type { Tone } from '../kit/StatusPill';

interface State {
  tone: Tone;
  label?: string;
}

const NEUTRAL: State = { tone: 'quiet' };

const MERCHANT: Readonly<Record<string, State>> = {
  approved: { tone: 'good' },
  pending_review: { tone: 'warn' },
  draft: { tone: 'quiet' },
  rejected: { tone: 'bad' },
  suspended: { tone: 'quiet' },
};

const LISTING: Readonly<Record<string, State>> = {
  active: { tone: 'good', label: 'Active' },
  draft: { tone: 'quiet', label: 'Draft' },
  paused: { tone: 'warn', label: 'Paused' },
  archived: { tone: 'off', label: 'Archived' },
};

const stateIn = (table: Readonly<Record<string, State>>) => (state: string) =>
  lookUp(table, state) ?? NEUTRAL;

/** For the `StatusPill` of a merchant. Its text comes from the server. */
export const merchantState = stateIn(MERCHANT);

/** For the `StatusPill` of a listing. */
export const listingState = stateIn(LISTING);
