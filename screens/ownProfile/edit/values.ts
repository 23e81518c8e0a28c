/*
 * Translates between the loaded profile and the values of the edit form, and checks names and
 * birthdays. valuesOf turns a profile into form values, and fieldsOf turns form values back into
 * the server's fields by comparing them with a profile. PARAMS ties the two directions together,
 * so a new value needs an entry there as well as in valuesOf. The tables at the end describe the
 * facts that are edited in a sheet.
 */
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import type { SheetField } from '@/member-frame/kit/FieldSheet';
import type { IconName } from '@/platform/Icon';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { nameProblem } from '@/utils/nameProblem';
import { serverNow, serverTime, toServerTime } from '@/utils/time';

/** The values of the form, in the order in which they are sent. */
export interface ProfileValues {
  name: string;
  bio: string;
  headline: string;
  interests: readonly string[];
  username: string;
  gender: string;
  goal: string;
  visibility: string;
  /**
   * Only on or off. The profile itself holds a level, such as 'city' or 'hidden', which fieldsOf
   * restores on saving.
   */
  showLocation: boolean;
  showAge: boolean;
  city: string;
  country: string;
  work: string;
  education: string;
  /**
   * Empty, or in the form YYYY-MM-DD. birthdayProblem relies on that form when it compares dates
   * as text.
   */
  dob: string;
}

export const EMPTY_VALUES: ProfileValues = {
  name: '',
  bio: '',
  headline: '',
  interests: [],
  username: '',
  gender: '',
  goal: '',
  visibility: 'members',
  showLocation: true,
  showAge: true,
  city: '',
  country: '',
  work: '',
  education: '',
  dob: '',
};

/**
 * For each value, the server's name for it and the field of the loaded profile that it came from.
 */
const PARAMS: { [Name in keyof ProfileValues]: [param: string, from: keyof CommunityMe] } = {
  name: ['first_name', 'name'],
  bio: ['bio', 'bio'],
  headline: ['headline', 'headline'],
  interests: ['interests', 'interestTags'],
  username: ['username', 'username'],
  gender: ['gender', 'gender'],
  goal: ['goal', 'goal'],
  visibility: ['profile_visibility', 'profileVisibility'],
  showLocation: ['show_location', 'showLocation'],
  showAge: ['show_age', 'showAge'],
  city: ['city', 'city'],
  country: ['country', 'country'],
  work: ['work', 'work'],
  education: ['education', 'education'],
  dob: ['dob', 'dob'],
};

export function valuesOf(me: CommunityMe): ProfileValues {
  const text = (value: string | undefined) => value || '';
  return {
    name: text(me.name),
    bio: text(me.bio),
    headline: text(me.headline),
    interests: (me.interestTags ?? []).map(({ label }) => label),
    username: text(me.username).replace(/^@/, ''),
    gender: text(me.gender),
    goal: text(me.goal),
    visibility: text(me.profileVisibility),
    showLocation: me.showLocation !== 'hidden',
    showAge: Boolean(me.showAge),
    city: text(me.city),
    country: text(me.country),
    work: text(me.work),
    education: text(me.education),
    dob: text(me.dob),
  };
}

/**
 * Returns what a save sends. It leaves out values that the server didn't send and the member didn't
 * change, or an incomplete reply would clear them.
 */
export function fieldsOf(values: ProfileValues, me: CommunityMe): Record<string, unknown> {
  // Values are compared with this as text, because interests are an array and two arrays with the
  // same labels are never `===`. The labels 'Music' and 'Art' compare as 'Music,Art'. An empty
  // date of birth is left out even if it was changed.
  const current = valuesOf(me);
  const names = Object.keys(PARAMS) as (keyof ProfileValues)[];
  const entries = names
    .filter(
      (name) => me[PARAMS[name][1]] !== undefined || String(values[name]) !== String(current[name]),
    )
    .filter((name) => name !== 'dob' || values.dob !== '')
    .map((name) => {
      const value = values[name];
      return [PARAMS[name][0], typeof value === 'string' ? value.trim() : value] as const;
    });
  const fields: Record<string, unknown> = Object.fromEntries(entries);
  // The entry still holds the form's boolean, but the server takes a level. The check keeps a
  // field that was filtered out from coming back.
  if ('show_location' in fields) fields.show_location = locationLevelOf(values.showLocation, me);
  return fields;
}

/** A member who shows their location again gets back the level they had before. */
function locationLevelOf(isVisible: boolean, { showLocation }: CommunityMe): string {
  if (!isVisible) return 'hidden';
  // Shown with 'country' stays 'country'. Shown after 'hidden', or with no known level, becomes
  // 'city'.
  return !showLocation || showLocation === 'hidden' ? 'city' : showLocation;
}

/** Returns why the member can't choose these names. Names that they already have are fine. */
export const nameProblems = ({ name, username }: ProfileValues, original: ProfileValues) => ({
  name: name !== original.name && nameProblem(name),
  username: username !== original.username && nameProblem(username),
});

/** Returns why a date of birth can't be saved. */
export function birthdayProblem(dob: string, now = serverNow()): string | undefined {
  if (dob === '') return undefined;
  // The length check refuses short forms such as 1998-3-5, which would be compared wrongly as text
  // below.
  if (dob.length !== 10 || Number.isNaN(serverTime(dob))) {
    return 'Write your date of birth as YYYY-MM-DD, for example 1998-03-25.';
  }
  // On 2024-05-20 the latest birthday is 2006-05-20. That date passes, because the member turns 18
  // today, and 2006-05-21 is refused. Comparing text works since year, month and day have fixed
  // widths and come in that order.
  const [year, ...monthAndDay] = toServerTime(now).slice(0, 10).split('-');
  const latestBirthday = [Number(year) - 18, ...monthAndDay].join('-');
  return dob > latestBirthday ? 'You must be 18 or older.' : undefined;
}

export const GENDERS = [
  { value: 'male', label: 'Male' },
  { value: 'female', label: 'Female' },
  { value: 'other', label: 'Other' },
  { value: 'prefer_not', label: 'Prefer not to say' },
];

/**
 * The keys are limited to values that are plain text, so that `values[key]` can go straight into a
 * sheet.
 */
export type Fact = Omit<SheetField, 'key' | 'value'> & {
  key: 'dob' | 'gender' | 'city' | 'work' | 'education' | 'country';
  icon?: IconName;
};

/**
 * The order here is the order of the boxes on the page.
 */
export const FACTS: Fact[] = [
  {
    key: 'dob',
    label: 'Date of Birth',
    placeholder: 'YYYY-MM-DD',
    maxLength: 10,
    hint: 'Your age is shown, never the date. You must be 18 or older.',
  },
  { key: 'gender', label: 'Gender', options: GENDERS },
  {
    key: 'city',
    label: 'Location',
    icon: 'location-outline',
    placeholder: 'e.g. Nairobi',
    maxLength: MAX_LENGTHS.city,
  },
  {
    key: 'work',
    label: 'Occupation',
    icon: 'briefcase-outline',
    placeholder: 'e.g. Software Engineer',
    maxLength: MAX_LENGTHS.fact,
  },
  {
    key: 'education',
    label: 'Education',
    icon: 'school-outline',
    placeholder: 'e.g. University of Nairobi',
    maxLength: MAX_LENGTHS.fact,
  },
  {
    key: 'country',
    label: 'Country',
    icon: 'flag-outline',
    placeholder: 'e.g. Kenya',
    maxLength: MAX_LENGTHS.fact,
  },
];
