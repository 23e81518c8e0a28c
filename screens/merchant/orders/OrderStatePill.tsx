/*
 * Gives each order state one look, so that its pill and its card's edge agree.
 */
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import type { ShopOrderState } from '@/screens/merchant/calls';
import { c } from '@/theme/tokens';

interface Look {
  tone: Tone;
  /** The colour of the card's edge. */
  ink: string;
}

const NEW: Look = { tone: 'good', ink: c.greenDark };
const IN_WORK: Look = { tone: 'warn', ink: c.goldDark };

/**
 * A state may be left out: inkOf then falls back to the border colour, and the pill gets an
 * undefined tone.
 */
const LOOKS: Partial<Record<ShopOrderState, Look>> = {
  paid: NEW,
  accepted: NEW,
  preparing: IN_WORK,
  review: IN_WORK,
  ready: { tone: c.blue, ink: c.blue },
  collected: { tone: 'quiet', ink: c.textSoft },
  cancelled: { tone: 'bad', ink: c.red },
};

export const inkOf = (state: ShopOrderState): string => LOOKS[state]?.ink ?? c.border;

export const OrderStatePill = ({ state, label }: { state: ShopOrderState; label: string }) => (
  <StatusPill tone={LOOKS[state]?.tone} label={label} />
);
