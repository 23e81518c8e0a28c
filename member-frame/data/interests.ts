import { read } from '../../api/community';
import { count, listOf, recordOf, words } from '../../api/fields';

export type CommunityInterest = ReturnType<typeof toInterest>;

export const toInterest = recordOf({
  id: count('id'),
  label: words('label'),
  emoji: words('emoji'),
  /** The name of a colour. */
  tint: words('tint'),
  members: count('members'),
});

const interestsOf = listOf('interests', toInterest);

export const listInterests = async () => interestsOf(await read('interests', 'interests'));
