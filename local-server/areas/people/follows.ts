/*
 * Changes who follows whom, and picks members worth following. Both functions read the same list
 * of follows, so a member leaves the suggestions as soon as the user follows them.
 */
import { accountById } from '@/local-server/areas/accounts';
import { countBoostEvent, isBoosted } from '@/local-server/areas/boosts';
import { notify } from '@/local-server/areas/notifications';
import { isFirstToday } from '@/local-server/kernel/limits';
import { Refusal } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { connectionsOf, discoverableMembers, follows, isHidden, nameFor } from './members';

/**
 * Follows or unfollows a member, who is told only once about each follower, or once a day if the
 * follower changes their name.
 */
export function setFollow(world: World, caller: Account, followedId: number, isOn: boolean): void {
  if (followedId === caller.id) throw new Refusal('invalid_params', 'You cannot follow yourself.');
  // Unfollowing still works when the other member is hidden, but a new follow doesn't.
  if (!accountById(world, followedId) || (isOn && isHidden(world, followedId, caller.id))) {
    throw new Refusal('member_not_found', 'This member is not available.');
  }
  const { people, notifications } = world.state;
  // Asking for what is already so changes nothing and sends nothing.
  if (isOn === follows(world, caller.id, followedId)) return;
  people.follows = people.follows.filter(
    (entry) => entry.by !== caller.id || entry.who !== followedId,
  );
  if (!isOn) return;
  people.follows.push({ by: caller.id, who: followedId });
  const title = `${nameFor(world, caller.id, followedId)} follows you`;
  // The title contains the follower's name, so following again under the same name finds the old
  // notification and sends no other. A new name gives a new title, which the daily limit then
  // holds back.
  const isTold = notifications.list.some((one) => one.userId === followedId && one.title === title);
  const isFirst = isFirstToday(world, `follow of ${followedId} by ${caller.id}`);
  if (!isTold && isFirst) notify(world, followedId, 'follow', title);
}

/**
 * Returns people whom a member may want to follow: boosted members first, then those with the most
 * connections in common.
 */
export function suggestFor(world: World, userId: number, limit: number, exceptIds: unknown[] = []) {
  const ownConnections = connectionsOf(world, userId);
  const suggestions = discoverableMembers(world, userId)
    .filter(({ id }) => !exceptIds.includes(id) && !follows(world, userId, id))
    .map((account) => {
      // Counts the members connected to both.
      const mutual = [...connectionsOf(world, account.id)].filter((id) =>
        ownConnections.has(id),
      ).length;
      return { account, mutual, boosted: Number(isBoosted(world, account.id)) };
    })
    .sort((a, b) => b.boosted - a.boosted || b.mutual - a.mutual)
    .slice(0, limit);
  // Counted after the cut, so members beyond the limit don't count as shown.
  for (const { account } of suggestions) countBoostEvent(world, account.id, userId, 'shown');
  return suggestions;
}
