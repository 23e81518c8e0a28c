/*
 * Loads the activity feed, the ticker and the comments of an activity, and turns the server's
 * nested rows into flat records. Liking is the only write here. Its api call is a toggle, so
 * `setLike` takes the state that is wanted and leaves it to `toggleTo` to get there.
 */
import { api } from '@/api/backend';
import { flag, maybeNumberFrom, numberFrom, recordOf, textFrom, unlessFalse } from '@/api/fields';
import { rowsIn } from '@/member-frame/data/unwrap';
import { number, records, text, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { toggleTo } from '@/utils/toggleTo';

export const FEEDS = [
  { key: 'all', label: 'Everyone' },
  { key: 'following', label: 'Following' },
  { key: 'mine', label: 'My Activity' },
] as const;

export type FeedKey = (typeof FEEDS)[number]['key'];
/**
 * Follows the converter below, so a field added there is part of the type at once.
 */
export type Activity = ReturnType<typeof toActivity>;

const toActivity = recordOf({
  id: numberFrom('id'),
  userId: numberFrom('user.id'),
  name: textFrom('user.name'),
  message: textFrom('message'),
  ago: textFrom('time_ago'),
  /** Out of 10. */
  score: maybeNumberFrom('data.score'),
  /** In coins. */
  payout: numberFrom('data.payout'),
  isLiked: flag('is_liked'),
  likes: numberFrom('like_count'),
  commentCount: numberFrom('comment_count'),
});

export const readFeed = async (feed: FeedKey): Promise<Activity[]> =>
  rowsIn(await api.getFeed(feed), 'activities').map(toActivity);

/** Returns the latest event as a text, or an empty text if there is none. */
export async function readTicker(): Promise<string> {
  const { events }: Wire = requireReply(await api.getTickerEvents());
  // Takes the first event, so the server's order decides which one is the latest. With an empty
  // list, `?.` hands undefined to `text`.
  return text(records(events)[0]?.message);
}

/** Likes or unlikes an activity, and returns its new state. */
export async function setLike(
  id: number,
  isOn: boolean,
): Promise<Pick<Activity, 'isLiked' | 'likes'>> {
  const toggle = () => api.toggleLike('challenge.activity', id).then(requireSuccess);
  // If the activity was already liked elsewhere, the first toggle removes the like and another
  // puts it back: wanted true, replies false, then true. A reply without is_liked is taken to have
  // reached the wanted state.
  const { is_liked = isOn, like_count } = await toggleTo(isOn, toggle, (reply) => reply.is_liked);
  return { isLiked: Boolean(is_liked), likes: number(like_count) };
}

export type Comment = ReturnType<typeof toComment>;

/**
 * Reads is_mine in two ways. If the server leaves it out, isMine is false but mayBeOwn is true.
 */
const toComment = recordOf({
  id: numberFrom('id'),
  userId: numberFrom('user.id'),
  name: textFrom('user.name'),
  text: textFrom('body'),
  ago: textFrom('time_ago'),
  isMine: flag('is_mine'),
  mayBeOwn: unlessFalse('is_mine'),
});

export const readComments = async (activityId: number): Promise<Comment[]> =>
  rowsIn(await api.getComments(activityId), 'comments').map(toComment);
