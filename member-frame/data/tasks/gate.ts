/*
 * Turns the server's reply about a member's tier and diamonds into named fields, with fallbacks
 * for some.
 */
import { flag, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';

export const toTaskGateStatus = recordOf({
  currentTier: textFrom('current_tier', 'L0'),
  isUnlocked: flag('unlocked'),
  hasMicrotasks: flag('microtask_unlocked'),
  diamondBalance: numberFrom('diamond_balance'),
  diamonds: numberOr(['diamond_balance', 'diamonds'], 0),
  // Only an explicit false means no badge; a missing field gives true.
  hasBadge: ({ has_badge }) => has_badge !== false,
  reliability: numberOr(['reliability_score', 'reliability'], 94),
});

export type TaskGateStatus = ReturnType<typeof toTaskGateStatus>;
