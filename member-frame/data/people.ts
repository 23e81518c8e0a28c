import { type CommunityPerson, community, urlOf } from '../../api/community';
import { openThreadWith } from '../../services/openThread';
import type { Navigate } from '../../utils/routes';
import { tellFailure } from '../kit/tellFailure';

/** "Jane, 27"; the name alone where the age is hidden. */
export function nameAndAge({ name = '', age }: Pick<CommunityPerson, 'name' | 'age'>): string {
  return age ? `${name}, ${age}` : name;
}

/** Follows a member or stops it; none when that failed, which the member has been told then. */
export async function follow(userId: number, wanted: boolean, failure = 'Could not save') {
  try {
    return await community.setFollow(userId, wanted);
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
    await openThreadWith({ userId: id, name, avatarUrl: urlOf(photo) }, go);
  } catch (error) {
    tellFailure('Could not open the chat', error);
  }
}
