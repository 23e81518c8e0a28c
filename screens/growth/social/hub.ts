/*
 * Converts loosely shaped replies into records with fixed fields that the tabs can show without
 * further checks. Each reader fetches a reply, takes the rows or the record out of it and passes
 * them through a `to…` converter, which tries several field names and fills in defaults. The
 * exported types are derived from these converters, so a changed field shows up in the tabs as a
 * type error. `resultsOf` is separate: it calculates a poll's percentages from a converted poll.
 */
import { api } from '@/api/backend';
import {
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  numberFrom,
  numberOr,
  recordOf,
  textFrom,
} from '@/api/fields';
import { rowsIn, rowsOf } from '@/member-frame/data/unwrap';
import { firstPresent, isRecord, records, text, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { requireReply } from '@/utils/reply';

/** Loads polls, challenges and dares for the Social page, which shows only parts of them. */

interface Option {
  /**
   * Identifies the option in votes and in `choice`, so it must match what the server uses.
   */
  key: string;
  label: string;
  voteCount: number;
}

/**
 * 97 is the character code of "a", so index 0 gives 'a' and index 2 gives 'c'.
 */
const letterAt = (index: number) => String.fromCharCode(97 + index);

/**
 * Prefers the list of options. Without one, or with an empty one, it builds exactly two options
 * from the poll's flat fields.
 */
function optionsOf(wire: Wire): Option[] {
  const options = records(wire.options);
  if (options.length > 0) {
    return options.map((option, index) => ({
      key: text(option.key) || letterAt(index),
      label: text(option.label),
      voteCount: numberFrom('votes')(option),
    }));
  }
  return [
    {
      key: 'a',
      label: textFrom(['option_a', 'a'])(wire),
      voteCount: numberFrom(['votes_a', 'va'])(wire),
    },
    {
      key: 'b',
      label: textFrom(['option_b', 'b'])(wire),
      voteCount: numberFrom(['votes_b', 'vb'])(wire),
    },
  ];
}

const toPoll = recordOf({
  id: numberFrom(['id', 'poll_id']),
  question: textFrom(['question', 'q']),
  options: optionsOf,
  /** The member's own vote. The counts already include it. */
  choice: (wire) => text(wire.user_vote) || (wire.voted ? text(wire.user_choice) : ''),
  isClosed: (wire) => wire.state === 'closed' || text(wire.tag).toLowerCase() === 'closed',
  tag: textFrom(['tag', 'category']),
  meta: textFrom('meta'),
  foot: textFrom('foot'),
});

export type HubPoll = ReturnType<typeof toPoll>;

export const readHubPolls = async (): Promise<HubPoll[]> =>
  rowsIn(await api.getPolls(), 'polls').map(toPoll);

/** Returns the results. Adds `newVote`, a vote that the counts don't include yet. */
export function resultsOf({ options, choice }: HubPoll, newVote: string | undefined) {
  // A vote cast here takes precedence over the one in the loaded poll.
  const chosenKey = newVote ?? choice;
  // Zero once the poll has a `choice`, because its counts then include the member's vote and
  // adding it would count it twice.
  const addedCount = newVote && !choice ? 1 : 0;
  // The sum starts from the added vote: 41 + 33 + 26 with a new vote gives 101.
  const total = options.reduce((sum, { voteCount }) => sum + voteCount, addedCount);
  return {
    chosenKey,
    total,
    shares: options.map(({ key, voteCount }) => {
      const count = voteCount + (key === chosenKey ? addedCount : 0);
      // Each share is rounded by itself, so they needn't add up to 100. Without votes, the check
      // avoids dividing by zero.
      return total > 0 ? Math.round((count / total) * 100) : 0;
    }),
  };
}

type Kind = 'act' | 'wait' | 'done';

/**
 * Maps both kinds and states, since either may be looked up here. Words that aren't listed, such
 * as 'published', become 'wait'.
 */
const KINDS: Readonly<Record<string, Kind | undefined>> = {
  act: 'act',
  done: 'done',
  declined: 'done',
  closed: 'done',
  live: 'act',
  'Your turn': 'act',
  open: 'act',
};

const toChallenge = recordOf({
  id: textFrom('id'),
  token: textFrom(['token', 'share_token', 'id']),
  title: textFrom(['title', 'name']),
  // Falls back to the first two letters of the title or name, so "amina" gives "AM".
  initials: (wire) =>
    (
      text(wire.initials) ||
      text(firstPresent(wire.title, wire.name)).slice(0, 2) ||
      '??'
    ).toUpperCase(),
  state: textFrom('state', 'open'),
  // Reads the raw state, not the field above with its default. A challenge with neither kind nor
  // state therefore shows as open but gets 'wait'.
  kind: (wire): Kind => lookUp(KINDS, text(wire.kind) || text(wire.state)) ?? 'wait',
  line: maybeTextFrom('line'),
  plays: numberFrom(['plays', 'play_count']),
  prize: textFrom('prize'),
  expiry: textFrom('expiry'),
  cta: textFrom('cta'),
});

export type Challenge = ReturnType<typeof toChallenge>;

export const readChallenges = async (): Promise<Challenge[]> =>
  rowsIn(await api.getFriendQuizzes(), 'quizzes').map(toChallenge);

const WAITING = ['open', 'Awaiting you', 'pending'];

const toDare = recordOf({
  token: textFrom(['token', 'id']),
  sender: textFrom(['who', 'sender', 'sender_name']),
  state: textFrom(['state', 'status', 'kind']),
  /** Whether the member hasn't answered the dare yet. */
  isUnanswered: ({ state, status, kind }) =>
    [state, status, kind].some((word) => WAITING.includes(text(word))),
  // The whole word must match, in upper or lower case: "Won" counts, "wonderful" doesn't.
  isWon: (wire) => [wire.state, wire.kind].some((word) => /^won$/i.test(text(word))),
  stake: numberOr(['stake', 'diamonds'], 0),
  task: textFrom(['task', 'text', 'dare_text', 'title']),
  detail: textFrom(['detail', 'description']),
});

export type HubDare = ReturnType<typeof toDare>;

/** Loads the dares that others have sent to the member. */
export const readDares = async (): Promise<HubDare[]> =>
  rowsOf(await api.getMyDares(), 'dares', 'received').map(toDare);

const toReferral = recordOf({
  link: textFrom('referral_url'),
  invitedCount: numberOr(['signup_count', 'stats.total_commissions'], 0),
  testedCount: maybeNumberFrom('tested_count'),
  earnings: numberOr('stats.total_earned', 0),
  people: listOf(
    'invited',
    recordOf({
      name: textFrom('who', 'Member'),
      when: textFrom('when'),
      state: textFrom('state'),
      reward: textFrom('reward'),
      isPaid: (wire) => wire.kind === 'ok' || wire.state === 'Paid',
    }),
  ),
});

/**
 * If the server sends no tested count, it is estimated from the earnings at 50 per friend, rounded
 * down: 120 gives 2.
 */
export async function readReferral() {
  const { testedCount, ...referral } = toReferral(requireReply(await api.getAffiliateStats()));
  return { ...referral, testedCount: testedCount ?? Math.floor(referral.earnings / 50) };
}

const toFriend = recordOf({
  id: numberFrom(['user.id', 'id']),
  name: textFrom(['user.name', 'name']),
  /** Undefined if the friend hides it. */
  isOnline: ({ user, online }): boolean | undefined => {
    // If there is a nested `user`, only its own value counts, even if it is absent there and
    // present outside.
    const value = isRecord(user) ? user.online : online;
    // Anything but a real boolean counts as unknown, so a missing value is never shown as offline.
    return typeof value === 'boolean' ? value : undefined;
  },
});

export type Friend = ReturnType<typeof toFriend>;

/** Loads the people whom the member follows. */
export const readFriends = async (userId: number): Promise<Friend[]> =>
  rowsIn(await api.getFollowing(userId), 'following').map(toFriend);
