import { list, text, type Wire } from '../../../utils/json';
import { area } from '../../kernel/area';
import { community } from '../../kernel/envelope';
import { newId } from '../../kernel/ids';
import { choiceParam, idParam, numberParam, pageParams, textParam } from '../../kernel/params';
import { dropPicture, keepPicture } from '../../kernel/pictures';
import { Refusal, type RpcRoutes } from '../../kernel/routes';
import type { Account, World } from '../../kernel/world';
import { accountById } from '../accounts';
import { blocked } from '../chat/conversations';
import { refuseUnfit } from '../usernames';
import { seedPeople } from './seeds';
import { type Profile, SETTINGS, type SettingName, type Settings } from './state';

const PHOTOS = 6;
const GENDERS = ['male', 'female', 'other', 'prefer_not', ''] as const;
const GOALS = ['friends', 'relationship', 'networking', 'travel', ''] as const;

function profileOf(world: World, userId: number): Profile {
  const { profiles } = world.state.people;
  const known = profiles.find((profile) => profile.userId === userId);
  if (known) return known;
  const fresh: Profile = {
    userId,
    gender: text(accountById(world, userId)?.profile.user_gender),
    dob: '',
    work: '',
    education: text(accountById(world, userId)?.profile.university_name),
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
  profiles.push(fresh);
  return fresh;
}

function settingsOf(world: World, userId: number): Settings {
  const usual = Object.entries(SETTINGS).map(([name, values]) => [name, values[0]]);
  return { ...Object.fromEntries(usual), ...profileOf(world, userId).settings };
}

function ageOf(dob: string, now: number): number {
  const [year = 0, month = 0, day = 0] = dob.split('-').map(Number);
  if (!year) return 0;
  const today = new Date(now);
  const had = today.getUTCMonth() + 1 - month || today.getUTCDate() - day;
  return today.getUTCFullYear() - year - (had < 0 ? 1 : 0);
}

const follows = (world: World, by: number, who: number) =>
  world.state.people.follows.some((entry) => entry.by === by && entry.who === who);

/** Everyone who follows the member or is followed by them. */
function connectionsOf(world: World, userId: number): Set<number> {
  const found = new Set<number>();
  for (const { by, who } of world.state.people.follows) {
    if (by === userId) found.add(who);
    if (who === userId) found.add(by);
  }
  return found;
}

/** A member as another one may see them: their settings decide about place, age and presence. */
export function personReply(world: World, viewerId: number, account: Account) {
  const profile = profileOf(world, account.id);
  const settings = settingsOf(world, account.id);
  const city = settings.showLocation === 'city' ? account.city : '';
  const country = settings.showLocation === 'hidden' ? '' : profile.country;
  return {
    id: account.id,
    name: account.name,
    age: profile.showAge ? ageOf(profile.dob, world.now()) : 0,
    city,
    location: [city, country].filter(Boolean).join(', '),
    photo: account.avatar,
    gallery: profile.photos.map((photo) => photo.url),
    online: settings.showOnlineStatus && (profile.online || world.online(account.id)),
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
const isHidden = (world: World, userId: number, viewerId: number): boolean =>
  settingsOf(world, userId).profileVisibility === 'nobody' || blocked(world, userId, viewerId);

/** Whom a member can come across: never themselves, staff, or those who hide. */
function discoverable(world: World, viewerId: number): Account[] {
  return world.state.accounts.accounts.filter((account) => {
    if (account.id === viewerId || account.isSystem || !account.username) return false;
    return settingsOf(world, account.id).showInDiscovery && !isHidden(world, account.id, viewerId);
  });
}

function search(world: World, viewerId: number, params: Wire) {
  const asked = textParam(params, 'q', 200).toLowerCase();
  const gender = textParam(params, 'gender', 20);
  const city = textParam(params, 'city', 100);
  const youngest = numberParam(params, 'age_min') ?? 0;
  const oldest = numberParam(params, 'age_max') ?? Number.MAX_VALUE;
  const interests = list(params.interests);
  const attending = new Set(world.state.events.rsvps.map((rsvp) => rsvp.userId));
  return discoverable(world, viewerId)
    .filter((account) => !params.verified || account.verified)
    .filter((account) => !params.attending_events || attending.has(account.id))
    .filter((account) => !gender || profileOf(world, account.id).gender === gender)
    .map((account) => personReply(world, viewerId, account))
    .filter((person) => !city || person.city === city)
    .filter((person) => !person.age || (person.age >= youngest && person.age <= oldest))
    .filter(
      (person) => !interests.length || person.interests.some((one) => interests.includes(one)),
    )
    .filter((person) => {
      const texts = [person.name, person.username, person.location, ...person.interests];
      return texts.some((one) => one.toLowerCase().includes(asked));
    });
}

function meReply(world: World, account: Account) {
  const profile = profileOf(world, account.id);
  const settings = settingsOf(world, account.id);
  const { interests } = world.state.people;
  const photos = profile.photos.map((photo) => photo.url);
  const { rsvps } = world.state.events;
  return {
    name: account.name,
    username: account.username,
    photo: account.avatar,
    gallery: photos,
    photos,
    photoIds: profile.photos.map((photo) => photo.id),
    verified: account.verified,
    age: ageOf(profile.dob, world.now()),
    dob: profile.dob,
    location: [account.city, profile.country].filter(Boolean).join(', '),
    city: account.city,
    country: profile.country,
    headline: profile.headline,
    bio: profile.bio,
    email: account.email,
    work: profile.work,
    education: profile.education,
    gender: profile.gender,
    goal: profile.goal,
    profileVisibility: settings.profileVisibility,
    showLocation: settings.showLocation,
    showAge: profile.showAge,
    interests: profile.interests,
    interestTags: interests
      .filter(({ label }) => profile.interests.includes(label))
      .map(({ label, emoji, tint }) => ({ label, emoji, tint })),
    badges: account.verified ? [{ id: 1, icon: 'fa-shield', label: 'Verified member' }] : [],
    connections: connectionsOf(world, account.id).size,
    communities: profile.interests.length,
    events: rsvps.filter((rsvp) => rsvp.userId === account.id && rsvp.state === 'going').length,
    profileViews: profile.views,
  };
}

function birthday(world: World, params: Wire): string {
  const dob = textParam(params, 'dob', 10);
  if (!dob) return '';
  const parsed = new Date(`${dob}T00:00:00Z`);
  const real = !Number.isNaN(parsed.getTime()) && parsed.toISOString().startsWith(dob);
  if (!real || dob.length !== 10)
    throw new Refusal('invalid_params', 'Write the date as YYYY-MM-DD.');
  const age = ageOf(dob, world.now());
  if (age < 18) throw new Refusal('too_young', 'You must be 18 or older.');
  if (age > 120) throw new Refusal('invalid_params', 'That date of birth does not look right.');
  return dob;
}

function chosenInterests(world: World, params: Wire): string[] {
  const known = world.state.people.interests.map((interest) => interest.label);
  const chosen = new Set(list(params.interests));
  return known.filter((label) => chosen.has(label));
}

function newUsername(world: World, caller: Account, params: Wire): string {
  const username = textParam(params, 'username', 30).replace(/^@/, '');
  if (username !== caller.username) refuseUnfit(world, username, caller);
  return username;
}

/** Reads every field before the first is changed. */
function updateMe(world: World, caller: Account, params: Wire): void {
  const has = (name: string) => params[name] !== undefined && params[name] !== null;
  const account: Partial<Account> = {};
  const profile: Partial<Profile> = {};
  const settings: Partial<Settings> = {};
  if (has('first_name')) {
    account.name = textParam(params, 'first_name', 80);
    if (!account.name) throw new Refusal('invalid_params', 'Enter your name.');
  }
  if (has('username')) account.username = newUsername(world, caller, params);
  if (has('city')) account.city = textParam(params, 'city', 80);
  for (const name of ['headline', 'work', 'education', 'country'] as const) {
    if (has(name)) profile[name] = textParam(params, name, 120);
  }
  if (has('bio')) profile.bio = textParam(params, 'bio', 1_000);
  if (has('gender')) profile.gender = choiceParam(params, 'gender', GENDERS);
  if (has('goal')) profile.goal = choiceParam(params, 'goal', GOALS);
  if (has('dob')) profile.dob = birthday(world, params);
  if (has('interests')) profile.interests = chosenInterests(world, params);
  if (has('show_age')) profile.showAge = params.show_age === true;
  if (has('profile_visibility')) {
    settings.profileVisibility = choiceParam(
      params,
      'profile_visibility',
      SETTINGS.profileVisibility,
    );
  }
  if (has('show_location')) {
    settings.showLocation = choiceParam(params, 'show_location', SETTINGS.showLocation);
  }
  Object.assign(caller, account);
  const mine = profileOf(world, caller.id);
  Object.assign(mine, profile);
  Object.assign(mine.settings, settings);
}

function changedSettings(params: Wire): Partial<Settings> {
  const changes = Object.entries(params).map(([name, value]) => {
    const values = Object.hasOwn(SETTINGS, name) ? SETTINGS[name as SettingName] : [];
    if (!values.some((known) => known === value)) {
      throw new Refusal('invalid_params', 'There is no such setting.');
    }
    return [name, value];
  });
  return Object.fromEntries(changes);
}

const routes: RpcRoutes = {
  '/api/v1/community/people': community(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    const people = search(world, caller.id, params);
    return { people: people.slice(offset, offset + limit), total: people.length };
  }),

  '/api/v1/community/suggestions': community(({ world, caller }, params) => {
    const { limit } = pageParams(params, 10);
    const without = list(params.exclude_ids);
    const mine = connectionsOf(world, caller.id);
    const people = discoverable(world, caller.id)
      .filter(({ id }) => !without.includes(id) && !follows(world, caller.id, id))
      .map((account) => {
        const shared = [...connectionsOf(world, account.id)].filter((id) => mine.has(id));
        return { ...personReply(world, caller.id, account), mutual: shared.length };
      })
      .sort((a, b) => b.mutual - a.mutual);
    return { people: people.slice(0, limit) };
  }),

  '/api/v1/community/member/:id': community(({ world, caller, path }) => {
    const account = accountById(world, Number(path.id));
    const isOther = account?.id !== caller.id;
    if (!account || (isOther && isHidden(world, account.id, caller.id))) {
      throw new Refusal('member_not_found', 'This member is not available.');
    }
    if (isOther) profileOf(world, account.id).views += 1;
    return personReply(world, caller.id, account);
  }),

  '/api/v1/community/follow': community(({ world, caller }, params) => {
    const who = idParam(params, 'user_id');
    const follow = params.follow === true;
    if (who === caller.id) throw new Refusal('invalid_params', 'You cannot follow yourself.');
    if (!accountById(world, who) || (follow && isHidden(world, who, caller.id))) {
      throw new Refusal('member_not_found', 'This member is not available.');
    }
    const { people } = world.state;
    people.follows = people.follows.filter((entry) => entry.by !== caller.id || entry.who !== who);
    if (follow) people.follows.push({ by: caller.id, who });
    return { isFollowing: follow };
  }),

  '/api/v1/community/me': community(({ world, caller }) => meReply(world, caller)),

  '/api/v1/community/me/update': community(({ world, caller }, params) => {
    updateMe(world, caller, params);
    return meReply(world, caller);
  }),

  '/api/v1/community/me/photo/add': community(({ world, caller }, params) => {
    const profile = profileOf(world, caller.id);
    if (profile.photos.length >= PHOTOS) {
      throw new Refusal('too_many', `You can show ${PHOTOS} photos. Remove one first.`);
    }
    const photo = { id: newId(world), url: keepPicture(world, params.image) };
    profile.photos.push(photo);
    return { id: photo.id, gallery: profile.photos.map(({ url }) => url) };
  }),

  '/api/v1/community/me/photo/:id/delete': community(({ world, caller, path }) => {
    const profile = profileOf(world, caller.id);
    const gone = profile.photos.find((photo) => photo.id === Number(path.id));
    if (!gone) throw new Refusal('not_found', 'That photo is not there any more.');
    profile.photos = profile.photos.filter((photo) => photo !== gone);
    dropPicture(world, gone.url);
    return { gallery: profile.photos.map(({ url }) => url) };
  }),

  '/api/v1/profile/avatar': community(({ world, caller }, params) => {
    const before = caller.avatar;
    caller.avatar = keepPicture(world, params.image);
    dropPicture(world, before);
    return { avatar_url: caller.avatar };
  }),

  '/api/v1/community/settings': community(({ world, caller }) => settingsOf(world, caller.id)),

  '/api/v1/community/settings/update': community(({ world, caller }, params) => {
    Object.assign(profileOf(world, caller.id).settings, changedSettings(params));
    return settingsOf(world, caller.id);
  }),

  '/api/v1/community/interests': community(({ world }) => {
    const { interests, profiles } = world.state.people;
    return {
      interests: interests.map((interest) => ({
        ...interest,
        members: profiles.filter((profile) => profile.interests.includes(interest.label)).length,
      })),
    };
  }),

  '/api/v1/community/cities': community(({ world }) => {
    const counts = new Map<string, number>();
    for (const { city, isSystem } of world.state.accounts.accounts) {
      if (city && !isSystem) counts.set(city, (counts.get(city) ?? 0) + 1);
    }
    const cities = [...counts].map(([city, members]) => ({ city, members }));
    return { cities: cities.sort((a, b) => b.members - a.members || (a.city < b.city ? -1 : 1)) };
  }),
};

export default area({ seed: (now) => ({ people: seedPeople(now) }), routes });
