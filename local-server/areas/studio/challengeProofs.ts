import { isPlain } from '../../kernel/plain';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { isSamePost, platformOf } from '../earn/platforms';
import type { Clip, Proof } from './clips';

/** That a member posted a video for one activity of the creator challenge. */
export interface ChallengeProof extends Pick<Clip, 'ownerId' | 'name'> {
  activityId: number;
  /** Shows the post shared in a chat. */
  screenshot: string;
  proof: Proof;
}

/** Takes one for each activity; the same one again, after a lost answer, changes nothing. */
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
  const known = proofs.find((one) => one.activityId === activityId);
  if (!isPlain() && known?.ownerId === caller.id && known.proof.url === url) return;
  if (known) throw new Refusal('already_sent', 'A proof was already sent for this activity.');
  if (proofs.some(({ proof }) => isSamePost(proof.url, url))) {
    throw new Refusal('already_sent', 'This post was sent already.');
  }
  proofs.push({
    activityId,
    ownerId: caller.id,
    name: 'Creator Challenge',
    screenshot: keepScreenshot(),
    proof: { url, state: 'submitted', at: world.now() },
  });
}
