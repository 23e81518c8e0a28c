import { recordOf, words } from '../../../api/fields';
import { payOn } from '../../../member-frame/data/tasks/pay';
import { withoutMarkup } from '../../../utils/html';
import { text } from '../../../utils/json';

/** A task as the page shows it that takes one proof after the other. */
export const toRepeatTask = recordOf({
  name: words(['name', 'title'], 'Post a Brivano clip with your referral code'),
  description: (wire) => withoutMarkup(text(wire.description)),
  /** Dollars for each proof. */
  reward: payOn.microtask,
  platform: ({ platform, category, is_escrow_funded }) =>
    text(platform) || text(category) || (is_escrow_funded ? 'Web' : 'TikTok'),
  isMicrotask: ({ gate_tier, tier_label, is_microtask }) =>
    gate_tier === 'L0' || tier_label === 'Microtask' || Boolean(is_microtask),
  /** Nothing is over, and the member may hand in. */
  takesWork: ({ can_submit }) => can_submit !== false,
  /** No client looks at the proofs: they are paid at once. */
  isAutomatic: ({ is_escrow_funded }) => !is_escrow_funded,
});

export type RepeatTask = ReturnType<typeof toRepeatTask>;
