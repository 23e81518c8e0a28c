/*
 * Takes a member's claim for a social media post from submission to decision. claimPost checks the
 * claim and stores it as submitted; decideClaim later changes that same object and moves the
 * money. The monthly limit has no counter of its own but is worked out from the stored claims, so
 * rejecting or reversing a claim frees its share again.
 */
import { notify } from '@/local-server/areas/notifications';
import { kenyanMonth } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { dropPicture, savePicture } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { payShillings, reclaimPay, tooLate } from './payment';
import { isSamePost, PLATFORMS, type Platform, platformOf } from './platforms';

/**
 * Both are in shillings, so a member can have 200 / 20 = 10 posts a month.
 */
export const ENGAGEMENT = { perPost: 20, cap: 200 };

/** A post that a member liked, shared and commented on. */
export interface Claim {
  id: number;
  userId: number;
  platform: Platform;
  postUrl: string;
  screenshot: string;
  state: 'submitted' | 'approved' | 'rejected' | 'reversed';
  /** What was paid, in shillings. */
  amount: number;
  reason: string;
  at: number;
}

/** Returns the shillings for posts of this month that were paid or are waiting for review. */
export function usedThisMonth(world: World, userId: number): number {
  // The month in which the claim was sent counts, not the month of the decision.
  const month = kenyanMonth(world.now());
  // Adds the fixed rate instead of the amount, which is still 0 while a claim waits.
  return world.state.earn.claims
    .filter((claim) => claim.userId === userId && kenyanMonth(claim.at) === month)
    .filter((claim) => claim.state === 'submitted' || claim.state === 'approved')
    .reduce((total) => total + ENGAGEMENT.perPost, 0);
}

export function claimPost(
  world: World,
  caller: Account,
  postUrl: string,
  screenshot: unknown,
): void {
  // Throws for links outside the known platforms, so this refusal comes before the one about the
  // phone.
  const platform = platformOf(postUrl);
  const { claims, handles } = world.state.earn;
  const ownClaims = claims.filter((claim) => claim.userId === caller.id);
  if (!caller.phone) throw new Refusal('phone_needed', 'Verify your phone number first.');
  if (!handles.some((entry) => entry.userId === caller.id && entry.platform === platform)) {
    const label = PLATFORMS[platform][0];
    throw new Refusal('handle_needed', `Save your ${label} username first.`);
  }
  // A rejected post may be sent again, but a reversed one may not. Only the caller's own claims
  // are compared.
  if (ownClaims.some((claim) => isSamePost(claim.postUrl, postUrl) && claim.state !== 'rejected')) {
    throw new Refusal('already_sent', 'You already sent this post.');
  }
  // With nine posts, 180 + 20 is exactly 200 and passes; a tenth already counted makes 220, which
  // is refused.
  if (usedThisMonth(world, caller.id) + ENGAGEMENT.perPost > ENGAGEMENT.cap) {
    throw new Refusal('cap_reached', 'You have reached this month’s limit.');
  }
  // The picture is saved while the claim is being built, so if that throws, no claim is added.
  claims.push({
    id: newId(world),
    userId: caller.id,
    platform,
    postUrl,
    screenshot: savePicture(world, screenshot),
    state: 'submitted',
    amount: 0,
    reason: '',
    at: world.now(),
  });
}

/**
 * Deletes the screenshots of a member who deletes the account. The claims stay, so that nobody is
 * paid again for the same post.
 */
export function dropScreenshots(world: World, userId: number): void {
  const { earn, studio } = world.state;
  const claims = [...earn.claims, ...earn.videos].filter((claim) => claim.userId === userId);
  const proofs = studio.proofs.filter(({ ownerId }) => ownerId === userId);
  for (const claim of [...claims, ...proofs]) {
    dropPicture(world, claim.screenshot);
    // Cleared so that the claim doesn't point to a dropped picture.
    claim.screenshot = '';
  }
}

const NEXT_ACTIONS = {
  submitted: ['approve', 'reject'],
  approved: ['reverse'],
  rejected: [],
  reversed: [],
} as const;

export const claimActions = ({ state }: Claim): readonly string[] => NEXT_ACTIONS[state];

/** Approves, rejects or reverses a claim. It is only paid once. */
export function decideClaim(world: World, claim: Claim, action: string, reason: string): void {
  // This check prevents a second payment: an approved claim allows nothing but a reversal.
  if (!claimActions(claim).includes(action)) throw tooLate();
  const { userId } = claim;
  if (action === 'approve') {
    // Payment comes first because it throws for a deleted account, and the claim then stays
    // submitted.
    payShillings(world, userId, 'deposit', ENGAGEMENT.perPost, 'Engagement Bonus');
    Object.assign(claim, { state: 'approved', amount: ENGAGEMENT.perPost, reason });
    const body = `KSh ${ENGAGEMENT.perPost} is in your wallet.`;
    notify(world, userId, 'money', 'Your post was approved', body);
  } else if (action === 'reject') {
    Object.assign(claim, { state: 'rejected', reason });
    notify(world, userId, 'system', 'Your post was not approved', reason);
  } else {
    // Uses the amount before it is reset to 0. If the money is already spent, this throws and the
    // claim stays approved.
    reclaimPay(world, userId, 'deposit', [claim.amount], 'Engagement Bonus taken back');
    Object.assign(claim, { state: 'reversed', amount: 0, reason });
    notify(world, userId, 'money', 'An Engagement Bonus was taken back', reason);
  }
}
