import { api } from '../../api/backend';
import { count, flag, maybeCount, recordOf, words } from '../../api/fields';
import { toClip } from './clips';
import { rowsIn } from './unwrap';

/**
 * What creators are asked to make a clip about. It keeps the server's own names, for it also travels
 * whole in the params of a page: `toClipTopic` reads both.
 */
export type ClipTopic = ReturnType<typeof toClipTopic>;

export const toClipTopic = recordOf({
  id: count('id'),
  name: words('name'),
  title: words('title'),
  emoji: words('emoji'),
  description: words('description'),
  /** A way to begin the clip. */
  hook: words('hook'),
  note: words('note'),
  source_type: words('source_type'),
  /** Where in the app it leads, such as "/task/3006"; empty when it leads nowhere. */
  source_ref: words('source_ref'),
  reward_label: words('reward_label'),
  /** Gold. */
  reward_amount: count('reward_amount'),
  is_active: flag('is_active'),
  /** "acquire", "understand", "master" or "aspire". */
  job: words('job'),
  tag: words('tag'),
  meta: words('meta'),
  pay: words('pay'),
  pay_sub: words(['pay_sub', 'paySub']),
  pay_type: words('pay_type'),
  gold: maybeCount('gold'),
  /** Dollars. */
  cash: maybeCount('cash'),
});

async function readTopicsFrom(path: string, list: string): Promise<ClipTopic[]> {
  return rowsIn(await api.read(path), list).map((topic) => toClipTopic(topic));
}

export const readTopics = async (): Promise<ClipTopic[]> =>
  (await readTopicsFrom('/api/studio/topics', 'topics')).filter((topic) => topic.is_active);

export const readTodaysTopics = () => readTopicsFrom('/api/studio/todays-hand', 'items');

const USUAL_GOLD = 50;

/** What a clip about it brings: "120 Gold" */
export const getReward = ({ reward_label, reward_amount }: ClipTopic): string =>
  reward_label || `${reward_amount || USUAL_GOLD} Gold`;

/** What a clip about a topic shows in a grid of them. */
const toTile = recordOf({
  title: words(['caption', 'title'], 'Clip'),
  creator: words(['creator_name', 'creator'], 'Creator'),
  initial: words('initial'),
  /** Ready to show in place of the views. */
  plays: words('plays'),
  /** None where the server doesn't tell. */
  likes: maybeCount('likes'),
  /** 0 where the grid decides. */
  height: count('h'),
});

export type Submission = Awaited<ReturnType<typeof readSubmissions>>[number];

/**
 * The clips that creators have published about a topic: those of others, unless a row says that it is
 * the member's own.
 */
export async function readSubmissions(topicId: number) {
  const sent = { challenge_id: topicId, limit: 20 };
  const reply = await api.read('/api/studio/challenge-submissions', sent);
  return rowsIn(reply, 'submissions').map((row) => {
    const tile = toTile(row);
    const clip = toClip(row);
    return {
      ...tile,
      clip: { ...clip, creator_name: tile.creator, is_mine: clip.is_mine ?? false },
    };
  });
}
