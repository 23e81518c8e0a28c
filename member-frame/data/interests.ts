/*
 * Reads the list of interests from the community API and converts each entry with `toInterest`,
 * which also defines the exported type.
 */
import { readCommunity } from '@/api/community';
import { listOf, numberFrom, recordOf, textFrom } from '@/api/fields';

/**
 * Derived from the converter, so a field added to `toInterest` appears here too.
 */
export type CommunityInterest = ReturnType<typeof toInterest>;

export const toInterest = recordOf({
  id: numberFrom('id'),
  label: textFrom('label'),
  emoji: textFrom('emoji'),
  /** The name of a colour. */
  tint: textFrom('tint'),
  members: numberFrom('members'),
});

const interestsOf = listOf('interests', toInterest);

export const listInterests = async () => interestsOf(await readCommunity('interests', 'interests'));
