import { count, countOr, flag, recordOf, words } from '../../../api/fields';

export const toTaskGateStatus = recordOf({
  currentTier: words('current_tier', 'L0'),
  isUnlocked: flag('unlocked'),
  hasMicrotasks: flag('microtask_unlocked'),
  diamondBalance: count('diamond_balance'),
  diamonds: countOr(['diamond_balance', 'diamonds'], 0),
  hasBadge: ({ has_badge }) => has_badge !== false,
  reliability: countOr(['reliability_score', 'reliability'], 94),
  shownReliability: countOr('reliability_score', 94),
});

export type TaskGateStatus = ReturnType<typeof toTaskGateStatus>;
