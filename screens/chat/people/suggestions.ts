import { listPeople } from '../../../api/chat';
import { type CommunityPerson, findPeople } from '../../../member-frame/data/people';

/** The community's people; who is online is known to the chat service alone. */
export async function readPeople(): Promise<CommunityPerson[]> {
  const [{ people }, chatting] = await Promise.all([
    findPeople({ limit: 40 }),
    listPeople().catch(() => []),
  ]);
  const online = new Set(chatting.filter((one) => one.online).map(({ userId }) => String(userId)));
  return people.map((person) => ({ ...person, online: online.has(String(person.id)) }));
}

/** What is looked for, without the "@" that members put before a username. */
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

const same = (one: string, other: string) => one.toLowerCase() === other.toLowerCase();
