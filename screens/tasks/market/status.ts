import type { Tone } from '../../../member-frame/kit/StatusPill';
import { colors } from '../../../theme/colors';

const TONES: Record<string, Tone> = {
  applied: colors.blueVal,
  active: 'good',
  submitted: colors.purpleSub,
  completed: 'good',
  rejected: 'bad',
  earned: 'good',
  expired: 'off',
};

/** The colours of a stage or a status; what isn't known waits. */
export const statusTone = (status: string): Tone => TONES[status.toLowerCase()] ?? 'warn';
