import { api } from '../../api/backend';
import { count, flag, maybeCount, recordOf, words } from '../../api/fields';
import { toClip } from './clips';
import { rowsIn } from './unwrap';

/**
 * A topic that creators are asked to make a clip about. The fields keep the server's names, because
 * pages also pass topics on in their params: `toClipTopic` reads both.
 */
export type ClipTopic = ReturnType<typeof toClipTopic>;

export const toClipTopic = recordOf({
  id: count('id'),
  name: words('name'),
  title: words('title'),
  emoji: words('emoji'),
  description: words('description'),
  /** A suggestion for how to start the clip. */
  hook: words('hook'),
  note: words('note'),
  source_type: words('source_type'),
  /** The page that the topic links to, such as "/task/3006", or "". */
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

/** Returns what a clip about the topic earns, such as "120 Gold". */
export const getReward = ({ reward_label, reward_amount }: ClipTopic): string =>
  reward_label || `${reward_amount || USUAL_GOLD} Gold`;

/** What the grid of a topic's clips shows for each clip. */
const toTile = recordOf({
  title: words(['caption', 'title'], 'Clip'),
  creator: words(['creator_name', 'creator'], 'Creator'),
  initial: words('initial'),
  /** Shown as it is, instead of the number of views. */
  plays: words('plays'),
  /** Undefined if the server doesn't send it. */
  likes: maybeCount('likes'),
  /** 0 if the grid chooses the height. */
  height: count('h'),
});

export type Submission = Awaited<ReturnType<typeof readSubmissions>>[number];

/**
 * Returns the clips that creators have published about a topic. A clip counts as another creator's
 * unless the server says that it is the member's own.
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
