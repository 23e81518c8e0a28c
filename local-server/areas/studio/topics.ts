/*
 * Keeps the fixed list of topics, decides which of them are active for a member, and pays Gold for
 * the first clip on each. A topic is active while its source exists and the member has no entry
 * for it in `paidTopics`. `payForTopic` adds that entry, so a paid topic also drops out of the
 * member's daily hand.
 */
import { notify } from '@/local-server/areas/notifications';
import { configById, configFor } from '@/local-server/areas/rounds/configs';
import { isOffered } from '@/local-server/areas/tasks/funds';
import { kenyanDay } from '@/local-server/kernel/days';
import { byId } from '@/local-server/kernel/ids';
import type { World } from '@/local-server/kernel/world';
import { payGold } from './taskers';

/** A subject on which creators are asked to make clips. */
interface Topic {
  /**
   * Stored in `paidTopics` and on clips. Giving a used id to another topic would make members
   * count as already paid for it.
   */
  id: number;
  name: string;
  emoji: string;
  description: string;
  hook: string;
  job: 'acquire' | 'understand' | 'master' | 'aspire';
  source_type: 'task' | 'quiz_play' | 'article' | 'other';
  /**
   * For tasks, quizzes and articles the last part of the path must be the numeric id, because
   * `hasSource` reads it from there. It is empty for 'other'.
   */
  source_ref: string;
  /**
   * In Gold, paid once per member and not per clip.
   */
  reward_amount: number;
  tag: string;
}

/** A practice quiz, because creators can show it for free. */
const quizPath = (code: string): string => `/quiz/${configFor(code, 0)?.id}`;

const TOPICS: readonly Topic[] = [
  {
    id: 1,
    name: 'Earn with 200 receipts',
    emoji: '🧾',
    description: 'Open the task, show what it asks for and what it pays, and do the first receipt.',
    hook: 'This is what a paid task really looks like.',
    job: 'acquire',
    source_type: 'task',
    source_ref: '/task/3046',
    reward_amount: 120,
    tag: 'Top pay',
  },
  {
    id: 2,
    name: 'Ten questions, two minutes',
    emoji: '🧠',
    description: 'Play a practice round and say aloud how you get to each answer.',
    hook: 'I bet you miss number seven.',
    job: 'understand',
    source_type: 'quiz_play',
    source_ref: quizPath('general'),
    reward_amount: 50,
    tag: 'Quiz',
  },
  {
    id: 3,
    name: 'How tasks find you',
    emoji: '📰',
    description: 'Read the article and explain it to a friend in your own words.',
    hook: 'Nobody told me this in my first week.',
    job: 'understand',
    source_type: 'article',
    source_ref: '/blog/3',
    reward_amount: 40,
    tag: 'Gold',
  },
  {
    id: 4,
    name: 'Your first withdrawal',
    emoji: '📲',
    description: 'Show how you check your number before money goes to M-Pesa. Hide your balance.',
    hook: 'Check this before you tap withdraw.',
    job: 'master',
    source_type: 'article',
    source_ref: '/blog/2',
    reward_amount: 80,
    tag: 'Gold',
  },
  {
    id: 5,
    name: 'A day of small tasks',
    emoji: '🌅',
    description: 'From the first task in the morning to what you had in the evening.',
    hook: 'Come to work with me.',
    job: 'aspire',
    source_type: 'other',
    source_ref: '',
    reward_amount: 60,
    tag: 'Story',
  },
];

/**
 * Needs the exact name, and returns undefined for a clip with a name of its own.
 */
export const topicNamed = (name: string) => TOPICS.find((topic) => topic.name === name);

function hasSource(world: World, { source_type, source_ref }: Topic): boolean {
  // '/task/3046' gives 3046. An empty reference gives 0, which does no harm because 'other' topics
  // don't look at the id.
  const id = Number(source_ref.split('/').pop());
  if (source_type === 'task') {
    const task = byId(world.state.tasks.list, id);
    return Boolean(task && isOffered(world, task));
  }
  if (source_type === 'quiz_play') return Boolean(configById(world, id));
  // An article must still be in the news; an 'other' topic has no source that could disappear.
  return source_type !== 'article' || Boolean(byId(world.state.news, id));
}

const isPaid = ({ state }: World, userId: number, topicId: number): boolean =>
  state.studio.paidTopics.some((paid) => paid.userId === userId && paid.id === topicId);

/** Returns all topics. Those for which the member was already paid are inactive. */
export const topicsFor = (world: World, userId: number) =>
  TOPICS.map((topic) => ({
    ...topic,
    is_active: hasSource(world, topic) && !isPaid(world, userId, topic.id),
  }));

const HAND_SIZE = 4;

/** Returns a few topics, which change every day. */
export function todaysHand(world: World, userId: number) {
  // Inactive topics are removed before the rotation, so they don't take up places in the hand.
  const topics = topicsFor(world, userId).filter((topic) => topic.is_active);
  // The start moves on by one each day and wraps around. With five active topics, day 7 starts at
  // index 2 and deals topics 3, 4, 5 and 1. With none, the remainder is NaN, and `|| 0` turns it
  // into a valid start.
  const start = kenyanDay(world.now()) % topics.length || 0;
  return [...topics.slice(start), ...topics.slice(0, start)].slice(0, HAND_SIZE).map((topic) => ({
    ...topic,
    title: topic.name,
    pay_type: 'gold',
    pay_sub: 'for your first clip',
  }));
}

/** Pays for a member's first clip on a topic when it is published. */
export function payForTopic(
  world: World,
  clip: { ownerId: number; topicId: number; gold?: number },
): void {
  const topic = byId(TOPICS, clip.topicId);
  // A clip on no known topic earns nothing here, and neither does a second clip on the same topic.
  if (!topic || isPaid(world, clip.ownerId, topic.id)) return;
  world.state.studio.paidTopics.push({ userId: clip.ownerId, id: topic.id });
  // Adds to the Gold already noted on the clip: 120 for a clip that has 30 makes 150.
  payGold(world, clip, topic.reward_amount, `Clip: ${topic.name}`);
  notify(
    world,
    clip.ownerId,
    'diamond',
    'You were paid for your clip',
    `You earned ${topic.reward_amount} Gold.`,
    {
      switchNames: ['notif_rewards'],
    },
  );
}
