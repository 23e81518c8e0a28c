import { ask, read } from '../../api/community';
import type { Id } from '../../api/routes/row';
import { number, records, text } from '../../utils/json';
import { segment } from '../../utils/url';

export interface EventPhoto {
  id: number;
  url?: string;
  caption?: string;
  by?: string;
  likes?: number;
  likedByMe?: boolean;
}

export interface EventPhotoSet {
  photos: EventPhoto[];
  total: number;
  members: number;
  title: string;
  city: string;
  country: string;
  image: string | undefined;
  canAdd: boolean;
}

export async function eventPhotos(eventId: Id): Promise<EventPhotoSet> {
  const data = await read(`event/${segment(eventId)}/photos`, 'photos');
  return {
    photos: records(data.photos) as never,
    total: number(data.total),
    members: number(data.members),
    title: text(data.title),
    city: text(data.city),
    country: text(data.country),
    image: text(data.image) || undefined,
    canAdd: Boolean(data.canAdd),
  };
}

/** The image as base64 text. */
export const addEventPhoto = async (eventId: Id, image: string, caption = '') =>
  ask<Partial<EventPhoto>>(`event/${segment(eventId)}/photo/add`, 'your photo', {
    image,
    caption,
  });

export const likePhoto = async (photoId: Id, like: boolean) =>
  ask<{ likedByMe?: boolean; likes?: number }>(`photo/${segment(photoId)}/like`, 'that like', {
    like,
  });
