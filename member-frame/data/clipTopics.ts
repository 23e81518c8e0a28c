import { api } from '@/api/backend';
import { flag, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { toClip } from './clips';
import { rowsIn } from './unwrap';

/**
 * A topic that creators are asked to make a clip about. The fields keep the server's names, because
 * pages also pass topics on in their params: `toClipTopic` reads both.
 */
export type ClipTopic = ReturnType<typeof toClipTopic>;

export const toClipTopic = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  title: textFrom('title'),
  emoji: textFrom('emoji'),
  description: textFrom('description'),
  /** A suggestion for how to start the clip. */
  hook: textFrom('hook'),
  note: textFrom('note'),
  source_type: textFrom('source_type'),
  /** The page that the topic links to, such as "/task/3006", or "". */
  source_ref: textFrom('source_ref'),
  reward_label: textFrom('reward_label'),
  /** Gold. */
  reward_amount: numberFrom('reward_amount'),
  is_active: flag('is_active'),
  /** "acquire", "understand", "master" or "aspire". */
  job: textFrom('job'),
  tag: textFrom('tag'),
  meta: textFrom('meta'),
  pay: textFrom('pay'),
  pay_sub: textFrom(['pay_sub', 'paySub']),
  pay_type: textFrom('pay_type'),
  gold: maybeNumberFrom('gold'),
  /** Dollars. */
  cash: maybeNumberFrom('cash'),
});

async function readTopicsFrom(path: string, list: string): Promise<ClipTopic[]> {
  return rowsIn(await api.read(path), list).map(toClipTopic);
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
  title: textFrom(['caption', 'title'], 'Clip'),
  creator: textFrom(['creator_name', 'creator'], 'Creator'),
  initial: textFrom('initial'),
  /** Shown as it is, instead of the number of views. */
  plays: textFrom('plays'),
  /** Undefined if the server doesn't send it. */
  likes: maybeNumberFrom('likes'),
  /** 0 if the grid chooses the height. */
  height: numberFrom('h'),
});

export type Submission = Awaited<ReturnType<typeof readSubmissions>>[number];

/**
 * Returns the clips that creators have published about a topic. A clip counts as another creator's
 * unless the server says that it is the member's own.
 */
export async function readSubmissions(topicId: number) {
  const params = { challenge_id: topicId, limit: 20 };
  const reply = await api.read('/api/studio/challenge-submissions', params);
  return rowsIn(reply, 'submissions').map((row) => {
    const tile = toTile(row);
    const clip = toClip(row);
    return {
      ...tile,
      clip: { ...clip, creator_name: tile.creator, is_mine: clip.is_mine ?? false },
    };
  });
}
