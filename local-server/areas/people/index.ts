/*
 * Answers the requests of the member directory: search, suggestions, single profiles, follows, and
 * the caller's own profile, photos and settings. Account fields such as the name and city live on
 * the account, while the rest comes from profileOf, and replies join the two. What others see goes
 * through personReply, publicDetails and isHidden, but meReply shows the caller's own data
 * directly. Requests that change something check their input first, then write, and answer with
 * the new state.
 */
import { accountById, cityFrom, isSameCity } from '@/local-server/areas/accounts';
import { profileBadges } from '@/local-server/areas/appCourses';
import { boostedFirst, countBoostEvent } from '@/local-server/areas/boosts';
import { setSwitches, switchesOf } from '@/local-server/areas/preferences/switches';
import { linksOf } from '@/local-server/areas/socialLinks';
import { checkUsername } from '@/local-server/areas/usernames';
import { area } from '@/local-server/kernel/area';
import { community } from '@/local-server/kernel/envelope';
import { newId } from '@/local-server/kernel/ids';
import { isFirstToday } from '@/local-server/kernel/limits';
import {
  choiceParam,
  idParam,
  numberParam,
  pageParams,
  textParam,
  validName,
} from '@/local-server/kernel/params';
import { dropPicture, savePicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { list, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { serverTime } from '@/utils/time';
import { addCrowd } from './crowd';
import { setFollow, suggestFor } from './follows';
import {
  ageOf,
  connectionsOf,
  discoverableMembers,
  follows,
  isHidden,
  mayKnowName,
  personReply,
  profileOf,
  publicDetails,
  settingsOf,
} from './members';
import { seedPeople } from './seeds';
import { GENDERS, type Profile, SETTINGS, type SettingName, type Settings } from './state';

const MAX_PHOTOS = 6;
/**
 * The empty string is a valid choice, so that a member can clear the goal.
 */
const GOALS = ['friends', 'relationship', 'networking', 'travel', ''] as const;

/** The highest age in the app's filter also stands for everyone older. */
const MAX_AGE = 60;

/**
 * Returns the members that pass every filter given, in the order of discoverableMembers. Filters
 * left empty are skipped, and an empty query matches everyone, because every text contains the
 * empty string.
 */
function searchMembers(world: World, viewerId: number, params: Wire): Account[] {
  const query = textParam(params, 'q', 200).replace(/^@/, '').toLowerCase();
  const gender = textParam(params, 'gender', 20);
  const wantedCity = textParam(params, 'city', 100);
  const youngest = numberParam(params, 'age_min') ?? 0;
  const oldest = numberParam(params, 'age_max') ?? MAX_AGE;
  const interests = list(params.interests);
  // Any reply to any event counts here, whatever its state, unlike the event count in meReply,
  // which needs the state going.
  const attendingIds = new Set(world.state.events.rsvps.map((rsvp) => rsvp.userId));
  return discoverableMembers(world, viewerId).filter((account) => {
    if (params.verified && !account.verified) return false;
    if (params.attending_events && !attendingIds.has(account.id)) return false;
    const profile = profileOf(world, account.id);
    if (gender && profile.gender !== gender) return false;
    // One shared interest is enough.
    if (interests.length && !profile.interests.some((one) => interests.includes(one))) return false;
    // The filters use the public details and not the account's own city or the birth date, so that
    // a search can't reveal what a member hides.
    const { city, location, age } = publicDetails(world, account);
    if (wantedCity && !isSameCity(city, wantedCity)) return false;
    // No age filter leaves out members who hide their age: otherwise, others could find it out.
    if (age && (age < youngest || (oldest < MAX_AGE && age > oldest))) return false;
    const texts = [account.name, account.username, location, ...profile.interests];
    return texts.some((one) => one.toLowerCase().includes(query));
  });
}

/**
 * Builds the caller's own profile, including the email and the date of birth, so it must only be
 * sent to the account's owner.
 */
function meReply(world: World, account: Account) {
  const profile = profileOf(world, account.id);
  const settings = settingsOf(world, account.id);
  const { interests } = world.state.people;
  // This list and photoIds below have the same order, so the app can match a picture with the id
  // that it needs to delete it.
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
    badges: [
      ...(account.verified ? [{ id: 0, icon: 'fa-shield', label: 'Verified member' }] : []),
      ...profileBadges(world, account.id).map(({ id, name }) => ({
        id,
        icon: 'fa-award',
        label: name,
      })),
    ],
    connections: connectionsOf(world, account.id).size,
    communities: profile.interests.length,
    events: rsvps.filter((rsvp) => rsvp.userId === account.id && rsvp.state === 'going').length,
    profileViews: profile.views,
  };
}

/**
 * An empty date is allowed and clears the birthday. Ages of exactly 18 and 120 pass.
 */
function birthdayParam(world: World, params: Wire): string {
  const dob = textParam(params, 'dob', 10);
  if (!dob) return '';
  if (Number.isNaN(serverTime(dob))) {
    throw new Refusal('invalid_params', 'Write the date as YYYY-MM-DD.');
  }
  const age = ageOf(dob, world.now());
  if (age < 18) throw new Refusal('too_young', 'You must be 18 or older.');
  if (age > 120) throw new Refusal('invalid_params', 'That date of birth does not look right.');
  return dob;
}

function chosenInterests(world: World, params: Wire): string[] {
  const labels = world.state.people.interests.map((interest) => interest.label);
  const choices = new Set(list(params.interests));
  // Filtering the known labels drops unknown ones and duplicates without a refusal, and gives the
  // order of the full list.
  return labels.filter((label) => choices.has(label));
}

function newUsername(world: World, caller: Account, params: Wire): string {
  const username = textParam(params, 'username', MAX_LENGTHS.username).replace(/^@/, '');
  // The member's current username isn't checked again, so sending the form back unchanged can't
  // fail on it.
  if (username !== caller.username) checkUsername(world, username, caller);
  return username;
}

/** Reads every field before it changes any. */
function updateMe(world: World, caller: Account, params: Wire): void {
  // Missing and null fields stay as they are. An empty string or false counts as sent, so it can
  // clear a field.
  const has = (name: string) => params[name] !== undefined && params[name] !== null;
  // The new values are collected in these three objects and copied only at the end. A refusal in
  // between therefore leaves the account, profile and settings unchanged.
  const account: Partial<Account> = {};
  const profile: Partial<Profile> = {};
  const settings: Partial<Settings> = {};
  if (has('first_name')) {
    account.name = textParam(params, 'first_name', MAX_LENGTHS.name);
    if (!account.name) throw new Refusal('invalid_params', 'Enter your name.');
    // Only a changed name must pass the rules for names, so an old name that breaks them doesn't
    // block other changes.
    if (account.name !== caller.name) validName(account.name);
  }
  if (has('username')) account.username = newUsername(world, caller, params);
  if (has('city'))
    account.city = cityFrom(world, caller, textParam(params, 'city', MAX_LENGTHS.city));
  for (const name of ['headline', 'work', 'education', 'country'] as const) {
    if (has(name)) profile[name] = textParam(params, name, MAX_LENGTHS.fact);
  }
  if (has('bio')) profile.bio = textParam(params, 'bio', 1_000);
  if (has('gender')) profile.gender = choiceParam(params, 'gender', GENDERS);
  if (has('goal')) profile.goal = choiceParam(params, 'goal', GOALS);
  if (has('dob')) profile.dob = birthdayParam(world, params);
  if (has('interests')) profile.interests = chosenInterests(world, params);
  // Anything but true hides the age.
  if (has('show_age')) profile.showAge = params.show_age === true;
  // Caught before choiceParam, so that an empty choice gets its own message.
  if (params.profile_visibility === '') {
    throw new Refusal('invalid_params', 'Choose who can open your profile.');
  }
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
  // The app sends the whole name in one field, so an old last name must not be added to it again.
  if (account.name) Object.assign(caller.profile, { first_name: account.name, last_name: '' });
  const ownProfile = profileOf(world, caller.id);
  Object.assign(ownProfile, profile);
  // Copied separately, because settings is an object inside the profile. Putting it in the profile
  // changes would replace it and lose the settings that weren't sent.
  Object.assign(ownProfile.settings, settings);
}

/** Push and email notifications use the same switches as the account's preferences. */
function settingsReply(world: World, userId: number): Settings {
  const { comm_push_enabled, comm_email_enabled } = switchesOf(world, userId, 'comm');
  // The switches come after the stored settings and so replace them. A switch that isn't set is
  // reported as off.
  return {
    ...settingsOf(world, userId),
    pushNotifications: comm_push_enabled === true,
    emailNotifications: comm_email_enabled === true,
  };
}

/**
 * Checks each name and value against SETTINGS, and one wrong entry refuses the whole request. The
 * values are compared strictly, so the text "true" doesn't pass for true.
 */
function changedSettings(params: Wire): Partial<Settings> {
  const changes = Object.entries(params).map(([name, value]) => {
    // Object.hasOwn keeps out names that every object inherits, such as "constructor". An unknown
    // name gets an empty list, so no value fits it.
    const values = Object.hasOwn(SETTINGS, name) ? SETTINGS[name as SettingName] : [];
    if (!values.some((one) => one === value)) {
      throw new Refusal('invalid_params', 'There is no such setting.');
    }
    return [name, value];
  });
  return Object.fromEntries(changes);
}

const rpcRoutes: RpcRoutes = {
  '/api/v1/community/people': community(({ world, caller }, params) => {
    const { offset, limit } = pageParams(params, 20);
    // Boosted members move to the front before the page is cut, so they come first in the whole
    // result and not just on their page.
    const matches = boostedFirst(world, searchMembers(world, caller.id, params));
    const people = matches.slice(offset, offset + limit);
    // Only the members on this page count as shown, while total counts all matches.
    for (const { id } of people) countBoostEvent(world, id, caller.id, 'shown');
    return {
      people: people.map((account) => personReply(world, caller.id, account)),
      total: matches.length,
    };
  }),

  '/api/v1/community/suggestions': community(({ world, caller }, params) => {
    const { limit } = pageParams(params, 10);
    const suggestions = suggestFor(world, caller.id, limit, list(params.exclude_ids));
    return {
      people: suggestions.map(({ account, mutual }) => ({
        ...personReply(world, caller.id, account),
        mutual,
      })),
    };
  }),

  '/api/v1/community/member/:id': community(({ world, caller, pathParams }) => {
    const account = accountById(world, Number(pathParams.id));
    // There are three answers: the full profile, a short one for a hidden member whose name the
    // caller may know, and a refusal that is the same for hidden and unknown members.
    if (account && !isHidden(world, account.id, caller.id)) {
      if (account !== caller) {
        // A viewer adds at most one view a day to a profile, and looking at one's own adds none.
        // The boost event below is reported at each opening.
        if (isFirstToday(world, `profile ${account.id} opened by ${caller.id}`)) {
          profileOf(world, account.id).views += 1;
        }
        countBoostEvent(world, account.id, caller.id, 'opened');
      }
      return { ...personReply(world, caller.id, account), ...extraFields(linksOf(account)) };
    }
    if (account && mayKnowName(world, account.id, caller.id)) {
      const { id, name, username, avatar } = account;
      return { id, name, username, photo: avatar, isFollowing: follows(world, caller.id, id) };
    }
    throw new Refusal('member_not_found', 'This member is not available.');
  }),

  '/api/v1/community/follow': community(({ world, caller }, params) => {
    const otherId = idParam(params, 'user_id');
    const isFollowing = params.follow === true;
    setFollow(world, caller, otherId, isFollowing);
    // The count is that of the other member, read after the change, so the app can show it at
    // once.
    return { isFollowing, connections: connectionsOf(world, otherId).size };
  }),

  '/api/v1/community/me': community(({ world, caller }) => meReply(world, caller)),

  '/api/v1/community/me/update': community(({ world, caller }, params) => {
    updateMe(world, caller, params);
    return meReply(world, caller);
  }),

  '/api/v1/community/me/photo/add': community(({ world, caller }, params) => {
    const profile = profileOf(world, caller.id);
    // Checked before the picture is saved, so a refused seventh photo leaves no stored file
    // behind.
    if (profile.photos.length >= MAX_PHOTOS) {
      throw new Refusal('too_many', `You can show up to ${MAX_PHOTOS} photos. Remove one first.`);
    }
    const photo = { id: newId(world), url: savePicture(world, params.image) };
    profile.photos.push(photo);
    return { id: photo.id, gallery: profile.photos.map(({ url }) => url) };
  }),

  '/api/v1/community/me/photo/:id/delete': community(({ world, caller, pathParams }) => {
    const profile = profileOf(world, caller.id);
    // Searches only the caller's own photos, so the id of another member's photo is refused like
    // an unknown one.
    const removedPhoto = profile.photos.find((photo) => photo.id === Number(pathParams.id));
    if (!removedPhoto) throw new Refusal('not_found', 'That photo is no longer available.');
    // Taken out of the profile before the picture is dropped, so the gallery no longer points to
    // it.
    profile.photos = profile.photos.filter((photo) => photo !== removedPhoto);
    dropPicture(world, removedPhoto.url);
    return { gallery: profile.photos.map(({ url }) => url) };
  }),

  '/api/v1/profile/avatar': community(({ world, caller }, params) => {
    // Hands over the old avatar as well, because the new picture takes its place.
    caller.avatar = savePicture(world, params.image, caller.avatar);
    return { avatar_url: caller.avatar };
  }),

  '/api/v1/community/settings': community(({ world, caller }) => settingsReply(world, caller.id)),

  '/api/v1/community/settings/update': community(({ world, caller }, params) => {
    // These two are split off because they are kept as switches, and settingsReply reads them from
    // there.
    const { pushNotifications, emailNotifications, ...settings } = changedSettings(params);
    Object.assign(profileOf(world, caller.id).settings, settings);
    setSwitches(world, caller.id, {
      ...(pushNotifications !== undefined && { comm_push_enabled: pushNotifications }),
      ...(emailNotifications !== undefined && { comm_email_enabled: emailNotifications }),
    });
    return settingsReply(world, caller.id);
  }),

  '/api/v1/community/interests': community(({ world }) => {
    // Counts the labels in one pass over the profiles, instead of going through them again for
    // each interest. An interest that nobody chose gets 0.
    const memberCounts = new Map<string, number>();
    for (const { interests } of Object.values(world.state.people.profiles)) {
      for (const label of interests) memberCounts.set(label, (memberCounts.get(label) ?? 0) + 1);
    }
    return {
      interests: world.state.people.interests.map((interest) => ({
        ...interest,
        members: memberCounts.get(interest.label) ?? 0,
      })),
    };
  }),

  '/api/v1/community/cities': community(({ world, caller }) => {
    const counts = new Map<string, number>();
    for (const account of discoverableMembers(world, caller.id)) {
      // Uses the public city, so a member who shows none isn't counted.
      const { city } = publicDetails(world, account);
      if (city) counts.set(city, (counts.get(city) ?? 0) + 1);
    }
    const cities = [...counts].map(([city, members]) => ({ city, members }));
    // The cities with the most members come first, and equal counts are sorted by name.
    return { cities: cities.sort((a, b) => b.members - a.members || (a.city < b.city ? -1 : 1)) };
  }),
};

export default area({
  seed: (now) => ({ people: seedPeople(now) }),
  rpcRoutes,
  // The number comes in unchecked. addCrowd converts and limits it.
  runTestCommands: (world, { members }) => addCrowd(world, members),
});
