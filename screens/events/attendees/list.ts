import type { EventAttendees } from '@/member-frame/data/events';
import type { CommunityPerson } from '@/member-frame/data/people';

export const FILTERS = ['All', 'Going', 'Interested'] as const;

export type Filter = (typeof FILTERS)[number];
export type Order = 'recent' | 'name';

const byName = new Intl.Collator();

/** Returns the people to show. The server sends the latest responses first. */
export function attendeesFor(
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

/** Returns the server's count, which may be higher than the number of people it sends. */
export function countOf(
  { goingTotal, interestedTotal }: Pick<EventAttendees, 'goingTotal' | 'interestedTotal'>,
  filter: Filter,
): number {
  return { All: goingTotal + interestedTotal, Going: goingTotal, Interested: interestedTotal }[
    filter
  ];
}
