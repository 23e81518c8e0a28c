import { isFirstToday } from '../../kernel/limits';
import { Refusal } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { accountById } from '../accounts';
import { countBoosted, isBoosted } from '../boosts';
import { notify } from '../notifications';
import { connectionsOf, discoverableMembers, follows, isHidden, nameFor } from './members';

/**
 * Follows or unfollows a member, who is told only once about each follower, or once a day if the
 * follower changes their name.
 */
export function setFollow(world: World, caller: Account, who: number, follow: boolean): void {
  if (who === caller.id) throw new Refusal('invalid_params', 'You cannot follow yourself.');
  if (!accountById(world, who) || (follow && isHidden(world, who, caller.id))) {
    throw new Refusal('member_not_found', 'This member is not available.');
  }
  const { people, notifications } = world.state;
  if (follow === follows(world, caller.id, who)) return;
  people.follows = people.follows.filter((entry) => entry.by !== caller.id || entry.who !== who);
  if (!follow) return;
  people.follows.push({ by: caller.id, who });
  const title = `${nameFor(world, caller.id, who)} follows you`;
  const isTold = notifications.list.some((one) => one.userId === who && one.title === title);
  const isFirst = isFirstToday(world, `follow of ${who} by ${caller.id}`);
  if (!isTold && isFirst) notify(world, who, 'follow', title);
}

/**
 * Returns people whom a member may want to follow: boosted members first, then those with the most
 * connections in common.
 */
export function suggestedTo(world: World, userId: number, limit: number, without: unknown[] = []) {
  const mine = connectionsOf(world, userId);
  const suggestions = discoverableMembers(world, userId)
    .filter(({ id }) => !without.includes(id) && !follows(world, userId, id))
    .map((account) => {
      const mutual = [...connectionsOf(world, account.id)].filter((id) => mine.has(id)).length;
      return { account, mutual, boosted: Number(isBoosted(world, account.id)) };
    })
    .sort((a, b) => b.boosted - a.boosted || b.mutual - a.mutual)
    .slice(0, limit);
  for (const { account } of suggestions) countBoosted(world, account.id, userId, 'shown');
  return suggestions;
}
