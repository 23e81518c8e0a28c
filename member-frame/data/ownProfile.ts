import { callCommunity, readCommunity, requireData } from '@/api/community';
import {
  flag,
  listOf,
  maybeFlag,
  maybeListOf,
  numberFrom,
  recordOf,
  textAsSent,
  textFrom,
  texts,
} from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { list, number } from '@/utils/json';
import { toPathSegment } from '@/utils/url';

/** Empty until it is loaded. */
export type CommunityMe = Partial<ReturnType<typeof toMe>>;

const toTag = recordOf({
  label: textFrom('label'),
  emoji: textFrom('emoji'),
  tint: textFrom('tint'),
});

const toBadge = recordOf({ id: textFrom('id'), icon: textFrom('icon'), label: textFrom('label') });

/**
 * Editable fields are missing if the server didn't send them, so that saving doesn't change them.
 */
export const toMe = recordOf({
  name: textAsSent('name'),
  username: textAsSent('username'),
  photo: textFrom('photo'),
  gallery: texts('gallery'),
  photos: texts('photos'),
  photoIds: ({ photoIds }) => list(photoIds).map((id) => number(id)),
  verified: flag('verified'),
  age: numberFrom('age'),
  dob: textAsSent('dob'),
  location: textFrom('location'),
  city: textAsSent('city'),
  country: textAsSent('country'),
  headline: textAsSent('headline'),
  bio: textAsSent('bio'),
  email: textFrom('email'),
  work: textAsSent('work'),
  education: textAsSent('education'),
  gender: textAsSent('gender'),
  goal: textAsSent('goal'),
  profileVisibility: textAsSent('profileVisibility'),
  showLocation: textAsSent('showLocation'),
  showAge: maybeFlag('showAge'),
  interests: texts('interests'),
  interestTags: maybeListOf('interestTags', toTag),
  badges: listOf('badges', toBadge),
  connections: numberFrom('connections'),
  communities: numberFrom('communities'),
  events: numberFrom('events'),
  profileViews: numberFrom('profileViews'),
});

const PROFILE = 'your profile';

const toAddedPhoto = recordOf({ id: numberFrom('id'), gallery: texts('gallery') });

export const getMe = async (): Promise<CommunityMe> =>
  toMe(await requireData(readCommunity('me', PROFILE), PROFILE));

/** Saves fields, which have the server's names here, such as "first_name" and "show_age". */
export const updateMe = (fields: object) => callCommunity('me/update', PROFILE, fields);

/** Adds a photo, as base64 text. Returns its id and all the member's photos. */
export const addMyPhoto = async (image: string, caption = '') =>
  toAddedPhoto(await callCommunity('me/photo/add', 'your photo', { image, caption }));

export async function removeMyPhoto(photoId: Id): Promise<void> {
  await callCommunity(`me/photo/${toPathSegment(photoId)}/delete`, 'that photo');
}
