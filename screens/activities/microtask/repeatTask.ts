import { recordOf, textFrom } from '@/api/fields';
import { payOn } from '@/member-frame/data/tasks/pay';
import { withoutMarkup } from '@/utils/html';
import { text } from '@/utils/json';

/** A task that accepts several proofs. */
export const toRepeatTask = recordOf({
  name: textFrom(['name', 'title'], 'Post a Brivano clip with your referral code'),
  description: (wire) => withoutMarkup(text(wire.description)),
  /** In dollars, for each proof. */
  reward: payOn.microtask,
  platform: ({ platform, category, is_escrow_funded }) =>
    text(platform) || text(category) || (is_escrow_funded ? 'Web' : 'TikTok'),
  isMicrotask: ({ gate_tier, tier_label, is_microtask }) =>
    gate_tier === 'L0' || tier_label === 'Microtask' || Boolean(is_microtask),
  /** Whether the member may submit work now. */
  takesWork: ({ can_submit }) => can_submit !== false,
  /** Proofs are paid at once, without a review by a client. */
  isAutomatic: ({ is_escrow_funded }) => !is_escrow_funded,
});

export type RepeatTask = ReturnType<typeof toRepeatTask>;
