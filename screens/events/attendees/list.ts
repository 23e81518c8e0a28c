import type { EventAttendees } from '../../../member-frame/data/events';
import type { CommunityPerson } from '../../../member-frame/data/people';

export const FILTERS = ['All', 'Going', 'Interested'] as const;

export type Filter = (typeof FILTERS)[number];
export type Order = 'recent' | 'name';

const byName = new Intl.Collator();

/** Who is shown; the server sends the newest answers first. */
export function listOf(
  { going, interested }: Pick<EventAttendees, 'going' | 'interested'>,
  filter: Filter,
  order: Order,
): CommunityPerson[] {
  const list = {
    All: () => [...going, ...interested],
    Going: () => [...going],
    Interested: () => [...interested],
  }[filter]();
  return order === 'name' ? list.sort((a, b) => byName.compare(a.name, b.name)) : list;
}

/** The server's counts, which may be more than it sends people. */
export function countOf(
  { goingTotal, interestedTotal }: Pick<EventAttendees, 'goingTotal' | 'interestedTotal'>,
  filter: Filter,
): number {
  return { All: goingTotal + interestedTotal, Going: goingTotal, Interested: interestedTotal }[
    filter
  ];
}
