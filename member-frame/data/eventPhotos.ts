/*
 * Reads an event's photos, adds one, and changes the member's like. Ids go through `toPathSegment`
 * before they become part of a path, and replies with photo data are read with `toPhoto`, so a
 * photo has the same shape in the list and after a like.
 */
import { callCommunity, readCommunity } from '@/api/community';
import { flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { toPathSegment } from '@/utils/url';

export type EventPhoto = ReturnType<typeof toPhoto>;
export type EventPhotoSet = ReturnType<typeof toPhotoSet>;

export const toPhoto = recordOf({
  id: numberFrom('id'),
  url: textFrom('url'),
  caption: textFrom('caption'),
  by: textFrom('by'),
  likes: numberFrom('likes'),
  likedByMe: flag('likedByMe'),
});

const toPhotoSet = recordOf({
  photos: listOf('photos', toPhoto),
  total: numberFrom('total'),
  members: numberFrom('members'),
  title: textFrom('title'),
  city: textFrom('city'),
  country: textFrom('country'),
  image: textFrom('image'),
  canAdd: flag('canAdd'),
});

export const getEventPhotos = async (eventId: Id) =>
  toPhotoSet(await readCommunity(`event/${toPathSegment(eventId)}/photos`, 'photos'));

/** Adds a photo, as base64 text. The reply doesn't contain the new photo. */
export async function addEventPhoto(eventId: Id, image: string, caption = ''): Promise<void> {
  // The reply is dropped, so a caller that wants to show the new photo has to call
  // `getEventPhotos` again.
  await callCommunity(`event/${toPathSegment(eventId)}/photo/add`, 'your photo', {
    image,
    caption,
  });
}

/** Returns the photo's likes after the change. */
export async function likePhoto(photoId: Id, like: boolean) {
  const { likedByMe, likes } = toPhoto(
    await callCommunity(`photo/${toPathSegment(photoId)}/like`, 'that like', { like }),
  );
  // Only these two are passed on, so that a caller merging them into a photo it holds keeps the
  // other fields.
  return { likedByMe, likes };
}
