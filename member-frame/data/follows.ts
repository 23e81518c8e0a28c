import { api } from '../../api/backend';
import { Unconfirmed } from '../../utils/failure';
import { requireReply, requireSuccess } from '../../utils/reply';
import { toggleTo } from '../../utils/toggleTo';

export async function readFollowing(userId: number): Promise<boolean> {
  const { is_following } = requireReply(await api.getFollowStatus(userId));
  if (typeof is_following !== 'boolean') throw new Unconfirmed();
  return is_following;
}

/**
 * Follows or unfollows a member, and returns the new state. The server can only toggle it, so the
 * current state is read first: an earlier request whose reply was lost may have changed it.
 */
export async function setFollowing(userId: number, wanted: boolean): Promise<boolean> {
  if ((await readFollowing(userId)) === wanted) return wanted;
  const toggle = () => api.toggleFollow(userId).then(requireSuccess);
  const { is_following = wanted } = await toggleTo(wanted, toggle, (now) => now.is_following);
  return Boolean(is_following);
}
