import { api } from '@/api/backend';
import { Unconfirmed } from '@/utils/failure';
import { requireReply, requireSuccess } from '@/utils/reply';
import { toggleTo } from '@/utils/toggleTo';

export async function readFollowing(userId: number): Promise<boolean> {
  const { is_following } = requireReply(await api.getFollowStatus(userId));
  if (typeof is_following !== 'boolean') throw new Unconfirmed();
  return is_following;
}

/**
 * Follows or unfollows a member, and returns the new state. The server can only toggle it, so the
 * current state is read first: an earlier request whose reply was lost may have changed it.
 */
export async function setFollowing(userId: number, isOn: boolean): Promise<boolean> {
  if ((await readFollowing(userId)) === isOn) return isOn;
  const toggle = () => api.toggleFollow(userId).then(requireSuccess);
  const { is_following = isOn } = await toggleTo(isOn, toggle, (reply) => reply.is_following);
  return Boolean(is_following);
}
