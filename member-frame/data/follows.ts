import { api } from '../../api/backend';
import { Unanswered } from '../../utils/failure';
import { answered, succeeded } from '../../utils/reply';
import { toggleTo } from '../../utils/toggleTo';

export async function readFollowing(userId: number): Promise<boolean> {
  const { is_following } = answered(await api.getFollowStatus(userId));
  if (typeof is_following !== 'boolean') throw new Unanswered();
  return is_following;
}

/**
 * Follows a member or stops it, and tells how it stands then. The server only knows how to change
 * it: what was read a while ago, or asked for without an answer, may have changed it already.
 */
export async function setFollowing(userId: number, wanted: boolean): Promise<boolean> {
  if ((await readFollowing(userId)) === wanted) return wanted;
  const toggle = () => api.toggleFollow(userId).then(succeeded);
  const { is_following = wanted } = await toggleTo(wanted, toggle, (now) => now.is_following);
  return Boolean(is_following);
}
