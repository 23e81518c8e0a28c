import { ask, read } from '../../api/community';
import type { Id } from '../../api/routes/row';
import { segment } from '../../utils/url';

export interface CommunityMe {
  name?: string;
  username?: string;
  photo?: string;
  gallery?: string[];
  photos?: string[];
  photoIds?: number[];
  verified?: boolean;
  age?: number;
  dob?: string;
  location?: string;
  city?: string;
  country?: string;
  headline?: string;
  bio?: string;
  email?: string;
  work?: string;
  education?: string;
  gender?: string;
  goal?: string;
  profileVisibility?: string;
  showLocation?: string;
  showAge?: boolean;
  interests?: string[];
  interestTags?: { label: string; emoji?: string; tint?: string }[];
  badges?: { id: number | string; icon?: string; label?: string }[];
  connections?: number;
  communities?: number;
  events?: number;
  profileViews?: number;
}

export const getMe = () => read<CommunityMe>('me', 'your profile');

/** Takes the wire names of the fields ("first_name", "show_age"). */
export const updateMe = (fields: object) => ask('me/update', 'your profile', fields);

/** The image as base64 text. */
export const addMyPhoto = (image: string, caption = '') =>
  ask<{ id?: number; gallery?: string[] }>('me/photo/add', 'your photo', { image, caption });

export async function removeMyPhoto(photoId: Id): Promise<string[]> {
  const { gallery } = await ask(`me/photo/${segment(photoId)}/delete`, 'that photo');
  return Array.isArray(gallery) ? gallery : [];
}
