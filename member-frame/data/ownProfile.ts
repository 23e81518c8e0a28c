import { ask, found, read } from '../../api/community';
import {
  count,
  flag,
  listOf,
  maybeFlag,
  maybeListOf,
  maybeText,
  recordOf,
  texts,
  words,
} from '../../api/fields';
import type { Id } from '../../api/methods/row';
import { list, number } from '../../utils/json';
import { segment } from '../../utils/url';

/** Empty until it is loaded. */
export type CommunityMe = Partial<ReturnType<typeof toMe>>;

const toTag = recordOf({ label: words('label'), emoji: words('emoji'), tint: words('tint') });

const toBadge = recordOf({ id: words('id'), icon: words('icon'), label: words('label') });

/**
 * Editable fields are missing if the server didn't send them, so that saving doesn't change them.
 */
export const toMe = recordOf({
  name: maybeText('name'),
  username: maybeText('username'),
  photo: words('photo'),
  gallery: texts('gallery'),
  photos: texts('photos'),
  photoIds: ({ photoIds }) => list(photoIds).map((id) => number(id)),
  verified: flag('verified'),
  age: count('age'),
  dob: maybeText('dob'),
  location: words('location'),
  city: maybeText('city'),
  country: maybeText('country'),
  headline: maybeText('headline'),
  bio: maybeText('bio'),
  email: words('email'),
  work: maybeText('work'),
  education: maybeText('education'),
  gender: maybeText('gender'),
  goal: maybeText('goal'),
  profileVisibility: maybeText('profileVisibility'),
  showLocation: maybeText('showLocation'),
  showAge: maybeFlag('showAge'),
  interests: texts('interests'),
  interestTags: maybeListOf('interestTags', toTag),
  badges: listOf('badges', toBadge),
  connections: count('connections'),
  communities: count('communities'),
  events: count('events'),
  profileViews: count('profileViews'),
});

const PROFILE = 'your profile';

const toAdded = recordOf({ id: count('id'), gallery: texts('gallery') });

export const getMe = async (): Promise<CommunityMe> =>
  toMe(await found(read('me', PROFILE), PROFILE));

/** Saves fields, which have the server's names here, such as "first_name" and "show_age". */
export const updateMe = (fields: object) => ask('me/update', PROFILE, fields);

/** Adds a photo, as base64 text. Returns its id and all the member's photos. */
export const addMyPhoto = async (image: string, caption = '') =>
  toAdded(await ask('me/photo/add', 'your photo', { image, caption }));

export async function removeMyPhoto(photoId: Id): Promise<void> {
  await ask(`me/photo/${segment(photoId)}/delete`, 'that photo');
}
