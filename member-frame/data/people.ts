/*
 * Reads other members from the community API and performs the two actions on them: following and
 * opening a chat. Lists and single profiles go through the same `toPerson` mapping, so a person
 * has the same fields wherever it was loaded. The reading functions let errors reach their caller,
 * while the two actions catch them and show an alert.
 */
import { callCommunity, readCommunity, requireData } from '@/api/community';
import { flag, listOf, maybeFlag, numberFrom, recordOf, textFrom, texts } from '@/api/fields';
import { mediaUrl } from '@/api/media';
import type { Id } from '@/api/methods/route';
import { showFailure } from '@/member-frame/kit/showFailure';
import { openThreadWith } from '@/services/chat/openThread';
import { number } from '@/utils/json';
import type { Navigate } from '@/utils/routes';
import { socialsOf } from '@/utils/socials';
import { toPathSegment } from '@/utils/url';

export type CommunityPerson = ReturnType<typeof toPerson>;

export const toPerson = recordOf({
  /** The member's user id. */
  id: numberFrom('id'),
  name: textFrom('name'),
  username: textFrom('username'),
  /** 0 if it is hidden. */
  age: numberFrom('age'),
  city: textFrom('city'),
  location: textFrom('location'),
  photo: textFrom('photo'),
  gallery: texts('gallery'),
  online: maybeFlag('online'),
  verified: flag('verified'),
  interests: texts('interests'),
  bio: textFrom('bio'),
  role: textFrom('role'),
  education: textFrom('education'),
  connections: numberFrom('connections'),
  isFollowing: flag('isFollowing'),
  /** Only in lists of attendees. */
  state: textFrom('state'),
  mutual: numberFrom('mutual'),
  socials: socialsOf,
});

const MEMBER = 'that member';

const peopleOf = listOf('people', toPerson);

/**
 * Passed to the community call as it is, so the keys must keep the server's spelling.
 */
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

export async function findPeople(filters: PeopleFilters = {}) {
  const data = await readCommunity('people', 'people', filters);
  // `total` is the server's own count, not the length of the returned list.
  return { people: peopleOf(data), total: number(data.total) };
}

export const getSuggestedPeople = async (filters: PeopleFilters = {}) =>
  peopleOf(await readCommunity('suggestions', 'suggestions', filters));

export const getMember = async (userId: Id) =>
  toPerson(await requireData(readCommunity(`member/${toPathSegment(userId)}`, MEMBER), MEMBER));

/** Returns "Jane, 27", or only the name if the age is hidden. */
export function nameAndAge({ name, age }: Pick<CommunityPerson, 'name' | 'age'>): string {
  // An age of 0 is falsy, so a hidden age gives "Jane" and not "Jane, 0".
  return age ? `${name}, ${age}` : name;
}

/**
 * Follows or unfollows a member, and returns the new state. If that fails, shows an alert and
 * returns `undefined`.
 */
export async function followOrUnfollow(userId: number, isOn: boolean, failure = 'Could not save') {
  try {
    const { isFollowing } = await callCommunity('follow', 'that change', {
      user_id: userId,
      follow: isOn,
    });
    // The server's answer wins over the requested state. If the reply has no boolean, the call
    // still went through, so the requested state is returned.
    return typeof isFollowing === 'boolean' ? isFollowing : isOn;
  } catch (error) {
    showFailure(failure, error);
    // Callers must tell this from `false`, which means that the member is now not followed.
    return undefined;
  }
}

/** Opens the chat with a member, or says why that isn't possible. */
export async function openChatWith(
  { id, name, photo }: Pick<CommunityPerson, 'id' | 'name' | 'photo'>,
  go: Navigate,
): Promise<void> {
  try {
    // Awaited inside the `try`, as a rejection would otherwise get past the `catch` and no alert
    // would appear.
    await openThreadWith({ userId: id, name, avatarUrl: mediaUrl(photo) }, go);
  } catch (error) {
    showFailure('Could not open the chat', error);
  }
}
