import { kenyanDate } from '../../kernel/days';
import { limit } from '../../kernel/limits';
import type { Account, World } from '../../kernel/world';
import { accountById } from '../accounts';
import { blocked, hasBlocked } from '../chat/blocks';
import { directOf } from '../chat/state';
import { allows } from '../preferences/switches';
import { type Profile, SETTINGS, type Settings } from './state';

/**
 * What a member shows of themselves, and to whom: no area tells others more than this.
 *
 * - A list or search of members: `discoverable`, or `maySee` for each of them, before pages are
 *   cut; a board: `mayRank`, before places are numbered, and `boardName`.
 * - What a member made for all to see (a task, a mission, a photo, a review): left out when
 *   `blocked` stands between the two; its maker is named by `nameFor`.
 * - What goes to another member (a message, diamonds, an invitation): `reachable`, which knows
 *   nobody behind a block.
 *
 * What two members share already keeps its names. A test asks every route as somebody who was
 * blocked.
 */

const USUAL = Object.fromEntries(
  Object.entries(SETTINGS).map(([name, values]) => [name, values[0]]),
) as Settings;

export function profileOf(world: World, userId: number): Profile {
  const { profiles } = world.state.people;
  const known = profiles[userId];
  if (known) return known;
  const fresh: Profile = {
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
  profiles[userId] = fresh;
  return fresh;
}

export const settingsOf = (world: World, userId: number): Settings => ({
  ...USUAL,
  ...profileOf(world, userId).settings,
});

export function ageOf(dob: string, now: number): number {
  const [today, year] = [kenyanDate(now), Number(dob.slice(0, 4))];
  const isBefore = today.slice(5) < dob.slice(5, 10);
  return year && Number(today.slice(0, 4)) - year - Number(isBefore);
}

/** Place, age and presence, as far as the member's settings let others know them. */
export function shownOf(world: World, account: Account) {
  const profile = profileOf(world, account.id);
  const settings = settingsOf(world, account.id);
  const showsStatus = settings.showOnlineStatus && allows(world, account.id, 'activity_status');
  const city = settings.showLocation === 'city' ? account.city : '';
  const country = settings.showLocation === 'hidden' ? '' : profile.country;
  return {
    age: profile.showAge ? ageOf(profile.dob, world.now()) : 0,
    city,
    location: [city, country].filter(Boolean).join(', '),
    // A member who hides it is not said to be away either.
    online: showsStatus ? profile.online || world.online(account.id) : undefined,
  };
}

/** Everyone who follows the member or is followed by them. */
export function connectionsOf(world: World, userId: number): Set<number> {
  const found = new Set<number>();
  for (const { by, who } of world.state.people.follows) {
    if (by === userId) found.add(who);
    if (who === userId) found.add(by);
  }
  return found;
}

export const follows = (world: World, by: number, who: number): boolean =>
  world.state.people.follows.some((entry) => entry.by === by && entry.who === who);

/** A member as another one may see them. */
export function personReply(world: World, viewerId: number, account: Account) {
  const profile = profileOf(world, account.id);
  return {
    id: account.id,
    name: account.name,
    ...shownOf(world, account),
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

/** A member who shows their page to nobody, or a block between the two. */
export const isHidden = (world: World, userId: number, viewerId: number): boolean =>
  userId !== viewerId &&
  (settingsOf(world, userId).profileVisibility === 'nobody' ||
    !allows(world, userId, 'public_profile') ||
    blocked(world, userId, viewerId));

/** Whether a member can come across another one: not staff, nor those who hide. */
export function maySee(world: World, userId: number, viewerId: number): boolean {
  if (userId === viewerId) return true;
  const account = accountById(world, userId);
  if (!account?.username || account.isSystem) return false;
  return settingsOf(world, userId).showInDiscovery && !isHidden(world, userId, viewerId);
}

/** Whether a member has a place on the boards that another one reads. */
export const mayRank = (world: World, userId: number, viewerId: number): boolean =>
  userId === viewerId ||
  (allows(world, userId, 'show_leaderboard') && maySee(world, userId, viewerId));

/** Members choose a username for the boards; not all have. */
export function boardName(world: World, userId: number): string {
  const account = accountById(world, userId);
  return account?.username || account?.name || '';
}

/** A player of a game on its board. Members who stay off boards play without a name. */
export function playerName(
  world: World,
  { userId, name }: { userId?: number; name: string },
  viewerId: number,
): string {
  if (!userId) return name;
  return mayRank(world, userId, viewerId) ? boardName(world, userId) : 'A member';
}

/** Everybody else whom a member can come across. */
export const discoverable = (world: World, viewerId: number): Account[] =>
  world.state.accounts.accounts.filter(({ id }) => id !== viewerId && maySee(world, id, viewerId));

/** Whole numbers and addresses find members: nobody can try them in bulk, whatever it is for. */
export const countLookup = (world: World, byId: number): void => limit(world, `lookup ${byId}`, 15);

/** The member, unless a block stands between the two or the account was deleted. */
export const reachable = (world: World, userId: number, viewerId: number): Account | undefined =>
  blocked(world, userId, viewerId) ? undefined : accountById(world, userId);

/** Whether others may begin to write to the member. */
export const mayBeWrittenTo = (world: World, userId: number): boolean =>
  settingsOf(world, userId).whoCanMessage !== 'nobody';

/** Members know whom they blocked, and with whom they chat. A blocked one learns nothing. */
export function mayKnowName(world: World, userId: number, viewerId: number): boolean {
  if (hasBlocked(world, viewerId, userId)) return true;
  if (hasBlocked(world, userId, viewerId)) return false;
  return directOf(world, userId, viewerId) !== undefined;
}

/** The maker of something that all can see: those who hide do so without a name. */
export function nameFor(
  world: World,
  userId: number,
  viewerId: number,
  unnamed = 'A member',
): string {
  const isKnown = maySee(world, userId, viewerId) || mayKnowName(world, userId, viewerId);
  return (isKnown && accountById(world, userId)?.name) || unnamed;
}
