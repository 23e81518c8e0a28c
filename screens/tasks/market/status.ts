import type { Tone } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { lookUp } from '@/utils/lookUp';

const TONES: Record<string, Tone> = {
  applied: colors.blueVal,
  active: 'good',
  submitted: colors.purpleSub,
  completed: 'good',
  rejected: 'bad',
  earned: 'good',
  expired: 'off',
};

/** Returns the colours of a stage or status. An unknown one looks like one that is waiting. */
export const statusTone = (status: string): Tone => lookUp(TONES, status.toLowerCase()) ?? 'warn';
