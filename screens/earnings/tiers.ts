/*
 * Joins the shared tier codes and names with the wording, colours and next step that the ladder
 * shows for each tier. LADDER_TIERS follows the order of TIER_CODES, and screens measure distance
 * between tiers by index, so that order carries meaning.
 */
import { TIER_CODES, TIERS, type Tier } from '@/member-frame/data/tasks/tiers';
import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';

/**
 * The amounts and limits in these fields are display text. Nothing here calculates with them, so
 * they must be kept in step by hand with the rules they describe.
 */
interface TierDetails {
  /** A short label for the tier's price level. */
  label: string;
  color: HexColor;
  /**
   * Longer than label: this wording stands beside the tier name on the current-access card, while
   * label goes in the rung's pill.
   */
  pay: string;
  description: string;
  unlocks: readonly string[];
  needs: readonly string[];
  /** The button that helps members one tier below to reach this tier. */
  next: { label: string; to: 'l0-gate' | 'badges' };
}

/**
 * Typing this as a Record over Tier means a new tier code fails type checking until its details
 * exist. Each next belongs to the tier being reached, so a member on L0 is shown the one under L1.
 * In the L0 text, 10 activities at $0.10 come to at most $1.00 a day.
 */
const TIER_DETAILS: Record<Tier, TierDetails> = {
  L0: {
    label: 'Entry',
    color: colors.greenVal,
    pay: '$0.10 per activity',
    description: 'Simple tasks anyone can do. One-time 20 diamond unlock, then 2 diamonds per day.',
    unlocks: ['Microtask access', 'Up to 10 activities/day', '$0.10 per completed activity'],
    needs: ['20 diamonds (one-time unlock)', '2 diamonds per day ongoing'],
    next: { label: 'Unlock with 20 diamonds', to: 'l0-gate' },
  },
  L1: {
    label: '$5 - $100',
    color: colors.cyan,
    pay: '$5 - $100 per task',
    description: 'Entry-level project work. Requires a basic skill badge.',
    unlocks: ['Project-based tasks', 'Client-posted work', 'Remote & hybrid roles'],
    needs: ['20 diamonds per application', 'Pass qualification quiz (5+5 questions, 60%)'],
    next: { label: 'Earn a badge to unlock', to: 'badges' },
  },
  L2: {
    label: '$100 - $500',
    color: colors.purpleSub,
    pay: '$100 - $500 per task',
    description: 'Verified skill work. Requires passing a badge assessment.',
    unlocks: ['Higher-value tasks', 'Employer invites', 'Priority in matching'],
    needs: [
      '50 diamonds per application',
      'Badge assessment (40 questions, 80%)',
      'Skill verification',
    ],
    next: { label: 'Verify a skill', to: 'badges' },
  },
  L3: {
    label: '$500 - $1,200',
    color: colors.goldVal,
    pay: '$500 - $1,200 per task',
    description: 'Top-tier expert work. Multiple badges and proven track record required.',
    unlocks: ['Premium client projects', 'Long-term engagements', 'Highest pay rates'],
    needs: ['100 diamonds per application', 'Multiple skill badges', 'Proven completion history'],
    next: { label: 'Verify a skill', to: 'badges' },
  },
};

/**
 * The details are spread last when the list is built, so a field called key or name added to
 * TierDetails would replace the value set before it.
 */
export type LadderTier = TierDetails & { key: Tier; name: string };

/** The tiers, from the lowest to the highest. */
export const LADDER_TIERS: readonly LadderTier[] = TIER_CODES.map((key) => ({
  key,
  name: TIERS[key].name,
  ...TIER_DETAILS[key],
}));
