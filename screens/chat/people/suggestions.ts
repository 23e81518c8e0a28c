import { account } from '@/api/account';
import { listPeople } from '@/api/chat';
import { getEventAttendees, listEvents } from '@/member-frame/data/events';
import { getMe } from '@/member-frame/data/ownProfile';
import { type CommunityPerson, findPeople } from '@/member-frame/data/people';

/**
 * Loads the people in the community, and the member's own interests if possible. Only the chat
 * service knows who is online.
 */
export async function readPeople() {
  const [{ people }, chatPeople, me] = await Promise.all([
    findPeople({ limit: 40 }),
    listPeople().catch(() => []),
    getMe().catch(() => undefined),
  ]);
  const onlineIds = new Set(
    chatPeople.filter((one) => one.online).map(({ userId }) => String(userId)),
  );
  return {
    people: people.map((person) => ({ ...person, online: onlineIds.has(String(person.id)) })),
    interests: me?.interests,
  };
}

/** Loads the other people who attend the member's next event. */
export async function readCompanions() {
  const nextEvent = (await listEvents('mine')).find(({ isOver }) => !isOver);
  if (!nextEvent) return { event: '', people: [] };
  const { going } = await getEventAttendees(nextEvent.id);
  return {
    event: `${nextEvent.title} – ${nextEvent.when}`,
    people: going.filter(({ id }) => id !== account.uid()),
  };
}

/** Returns the search text without the "@" that members put before a username. */
export const searchTextOf = (query: string): string => query.trim().toLowerCase().replace(/^@/, '');

export function filterPeople(
  people: CommunityPerson[],
  interest: string,
  query: string,
): CommunityPerson[] {
  const search = searchTextOf(query);
  return people
    .filter(({ interests }) => !interest || interests.some((one) => isSame(one, interest)))
    .filter(({ name, username, interests }) =>
      [name, username, ...interests].some((text) => text.toLowerCase().includes(search)),
    );
}

/**
 * Returns the people who share an interest with the member, or everybody if the member's interests
 * are unknown.
 */
export const peopleWithInterests = (
  people: CommunityPerson[],
  ownInterests?: readonly string[],
): CommunityPerson[] =>
  people.filter(
    ({ interests }) =>
      !ownInterests ||
      interests.some((one) => ownInterests.some((ownInterest) => isSame(one, ownInterest))),
  );

const isSame = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();
