import type { CommunityPerson } from '@/member-frame/data/people';

export const SORTS = [
  ['relevance', 'Relevance'],
  ['name', 'Name (A–Z)'],
  ['age', 'Age'],
  ['connections', 'Connections'],
] as const;

export type SortKey = (typeof SORTS)[number][0];

type Order = (a: CommunityPerson, b: CommunityPerson) => number;

/** Returns the age for sorting. Members who hide their age come last. */
const ageOf = ({ age }: CommunityPerson) => age || Number.MAX_VALUE;

const ORDERS: Record<Exclude<SortKey, 'relevance'>, Order> = {
  name: (a, b) => a.name.localeCompare(b.name),
  age: (a, b) => ageOf(a) - ageOf(b),
  connections: (a, b) => b.connections - a.connections,
};

/** Sorts people. Equal ones stay in the server's order. */
export function sortPeople(people: readonly CommunityPerson[], sort: SortKey) {
  return sort === 'relevance' ? people : [...people].sort(ORDERS[sort]);
}
