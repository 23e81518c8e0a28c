/*
 * Turns the server's discussion data, where a field can have one of several names, into the
 * records that the list and the page use. The two loaders fetch through the api and pass what they
 * find to the converters. The list and the page share their figures, but try the names of the
 * other fields in their own order. The tabs, categories and tag colours are kept here as well.
 */
import { api } from '@/api/backend';
import { numberFrom, numberOr, recordOf, textFrom, unlessFalse } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { colors } from '@/theme/colors';
import { firstFilled, isRecord, records, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';

export const TABS = [
  { key: 'hot', label: 'Hot' },
  { key: 'new', label: 'New' },
  { key: 'solved', label: 'Solved' },
] as const;

/**
 * Derived from the array, so a tab added there extends this union. Now it is 'hot', 'new' or
 * 'solved'.
 */
export type Tab = (typeof TABS)[number]['key'];

export const CATEGORIES = ['Strategy', 'Tips', 'Payments', 'General'] as const;

/**
 * General has no entry, so `backgroundOf` gives it colors.bg3, as it does for an unknown tag.
 */
const BACKGROUNDS: Readonly<Record<string, string>> = {
  Strategy: colors.greenBg,
  Tips: colors.goldBg,
  Payments: colors.greenBg,
};

/** Returns the background colour of a category. */
export const backgroundOf = (tag: string): string => lookUp(BACKGROUNDS, tag) ?? colors.bg3;

/**
 * Spread into both converters below. A first name holding 0 gives way to the next: reply_count 0
 * with replies 4 gives 4.
 */
const FIGURES = {
  title: textFrom('title'),
  votes: numberOr(['vote_count', 'votes'], 0),
  replyCount: numberOr(['reply_count', 'replies'], 0),
};

/** A discussion in the list. */
export const toDiscussion = recordOf({
  ...FIGURES,
  id: numberFrom('id'),
  tag: textFrom(['category', 'tag'], 'General'),
  tagColor: textFrom('tag_color', colors.text3),
  time: textFrom(['time_ago', 'time']),
  isSolved: ({ state, solved }) => state === 'solved' || Boolean(solved),
});

export type Discussion = ReturnType<typeof toDiscussion>;

/** A discussion on its own page, where the server prefers other names for its fields. */
export const toThread = recordOf({
  ...FIGURES,
  tag: textFrom(['tag', 'category'], 'General'),
  author: textFrom(['author', 'user_name'], 'Author'),
  time: textFrom(['time', 'time_ago']),
  body: textFrom(['body', 'content']),
});

export type Thread = ReturnType<typeof toThread>;

export const toReply = recordOf({
  id: numberFrom('id'),
  author: textFrom(['author', 'user_name'], 'User'),
  text: textFrom('body'),
  votes: numberOr(['vote_count', 'votes'], 0),
  // A reply that only carries the older is_best still counts as best.
  isBest: ({ is_best_answer: best, is_best: older }) => Boolean(firstFilled(best, older)),
  /** True if the server doesn't say. */
  mayBeOwn: unlessFalse('is_me'),
});

export type ThreadReply = ReturnType<typeof toReply>;

export const listDiscussions = async (tab: Tab): Promise<Discussion[]> =>
  rowsIn(await api.getDiscussions(tab), 'threads').map(toDiscussion);

/** Returns undefined if there is no such discussion, or the member can't see it. */
export async function readThread(id: number) {
  // An id of 0 sends no request and ends as null below, just like a reply whose thread isn't an
  // object.
  const reply: Wire | null = id ? await api.getThread(id) : null;
  const { thread, replies } = reply ?? {};
  if (!isRecord(thread)) return null;
  return { thread: toThread(thread), replies: records(replies).map(toReply) };
}
