/*
 * Loads what the screens show about members: follow lists, suggestions, profiles and endorsements.
 * Each loader calls the api, unwraps the reply, and passes what it holds to a converter. Follow
 * lists and suggestions are nested differently on the server, but both end up as a Person, so the
 * same row can draw them.
 */
import { api } from '@/api/backend';
import { listOf, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { cosmeticsIn } from '@/member-frame/data/cosmetics';
import { rowsIn } from '@/member-frame/data/unwrap';
import { Unconfirmed } from '@/utils/failure';
import { number, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';

export type FollowTab = 'followers' | 'following';
export type Person = ReturnType<typeof toPerson>;

interface FollowedPerson extends Person {
  isFollowing: boolean;
}

/**
 * The id and name are looked up under user first, then on the row itself. The follower count is
 * read from user only.
 */
const toPerson = recordOf({
  id: numberFrom(['user.id', 'id']),
  name: textFrom(['user.name', 'name']),
  followerCount: numberFrom('user.follower_count'),
});

const toSuggestion = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  followerCount: numberFrom('follower_count'),
});

/**
 * The tab picks the api method here, and `readFollowList` also uses it as the name of the list in
 * the reply.
 */
const METHODS = { followers: 'getFollowers', following: 'getFollowing' } as const;

/** Loads a member's followers, or the members they follow. */
export async function readFollowList(userId: number, tab: FollowTab) {
  const reply = await api[METHODS[tab]](userId);
  const people = rowsIn(reply, tab).map((row): FollowedPerson => {
    // In the "following" list, members are followed unless the server says otherwise.
    const { is_following = tab === 'following' } = row;
    // A missing is_following ends as true for "following" and false for "followers". The default
    // doesn't replace null, which gives false in both.
    return { ...toPerson(row), isFollowing: Boolean(is_following) };
  });
  // The server's total can exceed the rows loaded: 120 with 20 rows stays 120. Without one, the
  // number of rows is used.
  return { tab, people, total: number((reply as Wire).total, people.length) };
}

export async function readSuggestions(): Promise<Person[]> {
  return rowsIn(await api.getFollowSuggestions(), 'suggestions')
    .slice(0, 3)
    .map(toSuggestion);
}

type Profile = ReturnType<typeof toProfile>;

/**
 * quizCount can be undefined, so a screen can tell an unknown count from 0. A skill without a
 * level gets level 1.
 */
const toProfile = recordOf({
  name: textFrom('name', 'Member'),
  handle: textFrom(['handle', 'email']),
  quizCount: maybeNumberFrom('quiz_count'),
  followerCount: numberFrom('follower_count'),
  rank: textFrom('rank', '-'),
  cosmetics: cosmeticsIn,
  skills: listOf('top_skills', recordOf({ name: textFrom('name'), level: numberFrom('level', 1) })),
});

export async function readProfile(userId: number): Promise<Profile> {
  // Stops an id of 0 before a request is made.
  if (!userId) throw new Error('This member is not available.');
  const reply = requireReply(await api.getUserProfile(userId));
  // A reply without a name isn't a profile.
  if (!reply.name) throw new Unconfirmed();
  return toProfile(reply);
}

const toEndorsement = recordOf({
  skill: textFrom('category.name', 'Skill'),
  count: numberFrom('count'),
  endorsers: listOf('endorsers', recordOf({ name: textFrom('name') })),
});

export async function readEndorsements(userId: number) {
  return rowsIn(await api.getEndorsements(userId), 'endorsements').map(toEndorsement);
}
