import { ask, read } from '../../api/community';
import { mediaUrl } from '../../api/media';
import type { Id } from '../../api/routes/row';
import { openThreadWith } from '../../services/openThread';
import { number, records } from '../../utils/json';
import type { Navigate } from '../../utils/routes';
import { segment } from '../../utils/url';
import { tellFailure } from '../kit/tellFailure';
import type { RsvpState } from './events';

export interface CommunityPerson {
  /** The member's user id. */
  id: number;
  name?: string;
  age?: number;
  city?: string;
  location?: string;
  photo?: string;
  gallery?: string[];
  online?: boolean;
  verified?: boolean;
  username?: string;
  interests?: string[];
  bio?: string;
  role?: string;
  education?: string;
  connections?: number;
  isFollowing?: boolean;
  /** In lists of attendees only. */
  state?: RsvpState;
  mutual?: number;
}

export interface PeoplePage {
  people: CommunityPerson[];
  total: number;
}

export interface PeopleFilters {
  q?: string;
  verified?: true;
  limit?: number;
  interests?: string[];
  gender?: string;
  attending_events?: boolean;
  city?: string;
  age_min?: number;
  age_max?: number;
  exclude_ids?: number[];
}

export async function findPeople(filters: PeopleFilters = {}): Promise<PeoplePage> {
  const data = await read('people', 'people', filters);
  return { people: records(data.people) as never, total: number(data.total) };
}

export async function suggestedPeople(filters: PeopleFilters = {}): Promise<CommunityPerson[]> {
  return records((await read('suggestions', 'suggestions', filters)).people) as never;
}

export const getMember = async (userId: Id) =>
  read<CommunityPerson>(`member/${segment(userId)}`, 'that member');

/** "Jane, 27"; the name alone where the age is hidden. */
export function nameAndAge({ name = '', age }: Pick<CommunityPerson, 'name' | 'age'>): string {
  return age ? `${name}, ${age}` : name;
}

/** Follows a member or stops it; none when that failed, which the member has been told then. */
export async function follow(userId: number, wanted: boolean, failure = 'Could not save') {
  try {
    return await ask<{ isFollowing?: boolean }>('follow', 'that change', {
      user_id: userId,
      follow: wanted,
    });
  } catch (error) {
    tellFailure(failure, error);
    return undefined;
  }
}

/** Opens the chat with a member, or tells why that can't be. */
export async function writeTo(
  { id, name, photo }: Pick<CommunityPerson, 'id' | 'name' | 'photo'>,
  go: Navigate,
): Promise<void> {
  try {
    await openThreadWith({ userId: id, name, avatarUrl: mediaUrl(photo) }, go);
  } catch (error) {
    tellFailure('Could not open the chat', error);
  }
}
