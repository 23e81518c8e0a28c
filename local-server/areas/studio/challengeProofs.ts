import { isSamePost, platformOf } from '@/local-server/areas/earn/platforms';
import { isPlain } from '@/local-server/kernel/plain';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import type { Clip, Proof } from './clips';

/** The proof that a member has posted a video for an activity of the creator challenge. */
export interface ChallengeProof extends Pick<Clip, 'ownerId' | 'name'> {
  activityId: number;
  /** Shows that the post was shared in a chat. */
  screenshot: string;
  proof: Proof;
}

/**
 * Saves one proof for each activity. Sending the same one again after a lost reply changes nothing.
 */
export function proveChallenge(
  world: World,
  caller: Account,
  activityId: number,
  url: string,
  keepScreenshot: () => string,
): void {
  if (activityId < 1) throw new Refusal('invalid_params', 'This activity was not found.');
  if (platformOf(url) !== 'tiktok') {
    throw new Refusal('invalid_params', 'Paste the link of a TikTok video.');
  }
  const { proofs } = world.state.studio;
  const existing = proofs.find((one) => one.activityId === activityId);
  if (!isPlain() && existing?.ownerId === caller.id && existing.proof.url === url) return;
  if (existing) throw new Refusal('already_sent', 'A proof was already sent for this activity.');
  if (proofs.some(({ proof }) => isSamePost(proof.url, url))) {
    throw new Refusal('already_sent', 'This post was already sent.');
  }
  proofs.push({
    activityId,
    ownerId: caller.id,
    name: 'Creator Challenge',
    screenshot: keepScreenshot(),
    proof: { url, state: 'submitted', at: world.now() },
  });
}
