import { account } from '../../../api/account';
import { listPeople } from '../../../api/chat';
import { getEventAttendees, listEvents } from '../../../member-frame/data/events';
import { getMe } from '../../../member-frame/data/ownProfile';
import { type CommunityPerson, findPeople } from '../../../member-frame/data/people';

/**
 * Loads the people in the community, and the member's own interests if possible. Only the chat
 * service knows who is online.
 */
export async function readPeople() {
  const [{ people }, chatting, me] = await Promise.all([
    findPeople({ limit: 40 }),
    listPeople().catch(() => []),
    getMe().catch(() => undefined),
  ]);
  const online = new Set(chatting.filter((one) => one.online).map(({ userId }) => String(userId)));
  return {
    people: people.map((person) => ({ ...person, online: online.has(String(person.id)) })),
    interests: me?.interests,
  };
}

/** Loads the other people who attend the member's next event. */
export async function readCompanions() {
  const next = (await listEvents('mine')).find(({ isOver }) => !isOver);
  if (!next) return { event: '', people: [] };
  const { going } = await getEventAttendees(next.id);
  return {
    event: `${next.title} – ${next.when}`,
    people: going.filter(({ id }) => id !== account.uid()),
  };
}

/** Returns the search text without the "@" that members put before a username. */
export const wordsOf = (query: string): string => query.trim().toLowerCase().replace(/^@/, '');

export function suggestions(
  people: CommunityPerson[],
  interest: string,
  query: string,
): CommunityPerson[] {
  const words = wordsOf(query);
  return people
    .filter(({ interests }) => !interest || interests.some((one) => same(one, interest)))
    .filter(({ name, username, interests }) =>
      [name, username, ...interests].some((said) => said.toLowerCase().includes(words)),
    );
}

/**
 * Returns the people who share an interest with the member, or everybody if the member's interests
 * are unknown.
 */
export const sharing = (people: CommunityPerson[], own?: readonly string[]): CommunityPerson[] =>
  people.filter(
    ({ interests }) => !own || interests.some((one) => own.some((my) => same(one, my))),
  );

const same = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();
