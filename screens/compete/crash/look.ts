import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';
import { type CrashZone, rungFor } from '@/utils/crashLadder';

export interface Tone {
  label: string;
  /** The colour of shapes. */
  color: HexColor;
  /** The colour of text, which must be readable on white. */
  ink: HexColor;
}

const RED = { color: colors.red, ink: colors.red };
const GOLD = { color: colors.gold, ink: colors.goldVal };
const GREEN = { color: colors.green, ink: colors.greenVal };
const PURPLE = { color: colors.purpleSub, ink: colors.purpleSub };
const ORANGE = { color: colors.orange, ink: colors.orange };

const ZONES: Record<CrashZone, Tone> = {
  loss: { label: 'LOSS ZONE', ...RED },
  even: { label: 'BREAK EVEN', ...GOLD },
  profit: { label: 'PROFIT ZONE', ...GREEN },
  greed: { label: 'GREED ZONE', ...PURPLE },
};

/** Returns the zone of a question on the ladder. */
export const zoneAt = (questionNumber: number): Tone => ZONES[rungFor(questionNumber).zone];

/**
 * Returns the zone of a multiplier in the lobby. Its curve comes from the server, and can differ
 * from the ladder.
 */
export function zoneOf(multiplier: number): Tone {
  if (multiplier < 1) return { label: 'Loss', ...RED };
  if (multiplier < 1.5) return { label: 'Break-even', ...GOLD };
  if (multiplier <= 14) return { label: 'Profit', color: colors.greenVal, ink: colors.greenVal };
  return { label: 'Greed', ...PURPLE };
}

export function getDifficulty(questionNumber: number): Tone {
  if (questionNumber <= 4) return { label: '🟢 Easy', ...GREEN };
  if (questionNumber <= 8) return { label: '🟡 Medium', ...GOLD };
  if (questionNumber <= 14) return { label: '🟠 Hard', ...ORANGE };
  return { label: '🔴 Killer', ...RED };
}

export function getTimerColor(seconds: number): Tone {
  if (seconds > 10) return { label: '', ...GREEN };
  return { label: '', ...(seconds > 5 ? GOLD : RED) };
}

/** Returns two decimals. Half a cent is rounded up, as in the server's payouts. */
export const formatDecimals = (dollars: number): string =>
  (Math.round(Number((dollars * 100).toFixed(6))) / 100).toFixed(2);

export const formatMoney = (dollars: number): string => `$${formatDecimals(dollars)}`;

export const worthAt = (questionNumber: number, stake: number): number =>
  stake * rungFor(questionNumber).multiplier;
