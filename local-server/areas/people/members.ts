import { accountById } from '@/local-server/areas/accounts';
import { hasBlocked, isBlocked } from '@/local-server/areas/chat/blocks';
import { directChatOf } from '@/local-server/areas/chat/state';
import { allows } from '@/local-server/areas/preferences/switches';
import { DAY, HOUR } from '@/local-server/kernel/days';
import { limitTries } from '@/local-server/kernel/limits';
import type { Account, World } from '@/local-server/kernel/world';
import { kenyanDate } from '@/utils/time';
import { type Profile, SETTINGS, type Settings } from './state';

/**
 * What members show of themselves, and to whom. No area may tell others more than this.
 *
 * - For a list or search of members, use `discoverableMembers`, or `maySee` for each of them,
 *   before you split it into pages. For a leaderboard, use `mayRank` before you number the places,
 *   and `boardName`.
 * - If a member made something for everyone to see (a task, a photo, a review), leave it out if
 *   `isBlocked` is true for the two members. `nameFor` returns the name of its maker.
 * - Before something goes to another member (a message, diamonds, an invitation), use
 *   `reachableMember`, which finds nobody behind a block.
 *
 * Things that two members already share keep their names. A test calls every route as a member who
 * was blocked.
 */

const DEFAULT_SETTINGS = Object.fromEntries(
  Object.entries(SETTINGS).map(([name, values]) => [name, values[0]]),
) as Settings;

export function profileOf(world: World, userId: number): Profile {
  const { profiles } = world.state.people;
  const existing = profiles[userId];
  if (existing) return existing;
  const newProfile: Profile = {
    gender: '',
    dob: '',
    work: '',
    education: '',
    headline: '',
    bio: '',
    interests: [],
    goal: '',
    country: 'Kenya',
    showAge: true,
    photos: [],
    views: 0,
    online: false,
    settings: {},
  };
  profiles[userId] = newProfile;
  return newProfile;
}

export const settingsOf = (world: World, userId: number): Settings => ({
  ...DEFAULT_SETTINGS,
  ...profileOf(world, userId).settings,
});

export function ageOf(dob: string, now: number): number {
  const [today, year] = [kenyanDate(now), Number(dob.slice(0, 4))];
  const isBeforeBirthday = today.slice(5) < dob.slice(5, 10);
  return year && Number(today.slice(0, 4)) - year - Number(isBeforeBirthday);
}

/** Returns city, age and online status, as far as the member's settings let others know them. */
export function publicDetails(world: World, account: Account) {
  const profile = profileOf(world, account.id);
  const settings = settingsOf(world, account.id);
  const showsStatus = settings.showOnlineStatus && allows(world, account.id, 'activity_status');
  const city = settings.showLocation === 'city' ? account.city : '';
  const country = settings.showLocation === 'hidden' ? '' : profile.country;
  return {
    age: profile.showAge ? ageOf(profile.dob, world.now()) : 0,
    city,
    location: [city, country].filter(Boolean).join(', '),
    // Undefined if the member hides it: `false` would say that they are offline.
    online: showsStatus ? profile.online || world.isOnline(account.id) : undefined,
  };
}

/** Everyone who follows the member or is followed by them. */
export function connectionsOf(world: World, userId: number): Set<number> {
  const connections = new Set<number>();
  for (const { by, who } of world.state.people.follows) {
    if (by === userId) connections.add(who);
    if (who === userId) connections.add(by);
  }
  return connections;
}

export const follows = (world: World, followerId: number, followedId: number): boolean =>
  world.state.people.follows.some((entry) => entry.by === followerId && entry.who === followedId);

/** Returns a member as another one may see them. */
export function personReply(world: World, viewerId: number, account: Account) {
  const profile = profileOf(world, account.id);
  return {
    id: account.id,
    name: account.name,
    ...publicDetails(world, account),
    photo: account.avatar,
    gallery: profile.photos.map((photo) => photo.url),
    verified: account.verified,
    username: account.username,
    interests: profile.interests,
    bio: profile.bio,
    role: profile.work,
    education: profile.education,
    connections: connectionsOf(world, account.id).size,
    isFollowing: follows(world, viewerId, account.id),
  };
}

/**
 * Returns whether a member hides their profile from everyone, or there is a block between the two.
 */
export const isHidden = (world: World, userId: number, viewerId: number): boolean =>
  userId !== viewerId &&
  (settingsOf(world, userId).profileVisibility === 'nobody' ||
    !allows(world, userId, 'public_profile') ||
    isBlocked(world, userId, viewerId));

/** Returns whether a member can find another one. Staff and members who hide can't be found. */
export function maySee(world: World, userId: number, viewerId: number): boolean {
  if (userId === viewerId) return true;
  const account = accountById(world, userId);
  if (!account?.username || account.isSystem) return false;
  return settingsOf(world, userId).showInDiscovery && !isHidden(world, userId, viewerId);
}

/** Returns whether a member has a place on the leaderboards that another one sees. */
export const mayRank = (world: World, userId: number, viewerId: number): boolean =>
  userId === viewerId ||
  (allows(world, userId, 'show_leaderboard') && maySee(world, userId, viewerId));

/** Returns the name for leaderboards: the username if there is one. */
export function boardName(world: World, userId: number): string {
  const account = accountById(world, userId);
  return account?.username || account?.name || '';
}

/**
 * Returns the name of a player on a game's leaderboard. Members who don't want to be on
 * leaderboards stay unnamed.
 */
export function playerName(
  world: World,
  { userId, name }: { userId?: number; name: string },
  viewerId: number,
): string {
  if (!userId) return name;
  return mayRank(world, userId, viewerId) ? boardName(world, userId) : 'A member';
}

/** Returns everyone else whom a member can find. */
export const discoverableMembers = (world: World, viewerId: number): Account[] =>
  world.state.accounts.accounts.filter(({ id }) => id !== viewerId && maySee(world, id, viewerId));

/**
 * Limits searches by phone number or email address, so that nobody can try out many. Call it for
 * every such search.
 */
export const limitLookups = (world: World, byId: number): void =>
  limitTries(world, `lookup ${byId}`, 15);

/** Limits how often a member can challenge another one, who is notified each time. */
export const limitChallenges = (world: World, byId: number, userId: number): void =>
  limitTries(
    world,
    `challenge by ${byId} to ${userId}`,
    10,
    DAY,
    'You have challenged this member ten times today. Try again tomorrow.',
  );

/** Limits how many comments and replies a member writes, as each reader downloads all of them. */
export const limitComments = (world: World, byId: number): void =>
  limitTries(
    world,
    `comments by ${byId}`,
    60,
    HOUR,
    'You have written a lot of comments. Try again in an hour.',
  );

/** Returns a member, or undefined if there is a block or the account was deleted. */
export const reachableMember = (
  world: World,
  userId: number,
  viewerId: number,
): Account | undefined =>
  isBlocked(world, userId, viewerId) ? undefined : accountById(world, userId);

/** Returns whether others may start a conversation with the member. */
export const mayBeWrittenTo = (world: World, userId: number): boolean =>
  settingsOf(world, userId).whoCanMessage !== 'nobody';

/**
 * Returns whether a member may know another one's name: they blocked them, or chat with them.
 * Members who were blocked may not.
 */
export function mayKnowName(world: World, userId: number, viewerId: number): boolean {
  if (hasBlocked(world, viewerId, userId)) return true;
  if (hasBlocked(world, userId, viewerId)) return false;
  return directChatOf(world, userId, viewerId) !== undefined;
}

/**
 * Returns the name of a member who made something that everyone can see. Members who hide stay
 * unnamed.
 */
export function nameFor(
  world: World,
  userId: number,
  viewerId: number,
  fallback = 'A member',
): string {
  const isKnown = maySee(world, userId, viewerId) || mayKnowName(world, userId, viewerId);
  return (isKnown && accountById(world, userId)?.name) || fallback;
}
