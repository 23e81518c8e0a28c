/*
 * Keeps the members' discussions in the world's state and answers the calls that list, open,
 * create, answer and upvote them. Each lookup for a viewer passes through isShown, so entries
 * whose author is blocked in relation to that viewer are left out of lists, counts and votes
 * alike. New discussions are appended, and the list depends on that order to show the newest
 * first. The state starts empty, and the entries in past then fill it with sample discussions
 * through the same array that the routes use.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  pageOf,
  pathId,
  requiredText,
  textParam,
} from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { roundedAgo } from '@/utils/dates';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { isBlocked } from './chat/blocks';
import { notifyOnce } from './notifications';
import { limitComments, nameFor } from './people/members';

/**
 * The common part of a discussion and a reply, which lets isShown and addVote work on both.
 */
interface Entry {
  id: number;
  userId: number;
  body: string;
  at: number;
  /** The members who found it useful. */
  votes: number[];
}

interface Discussion extends Entry {
  title: string;
  tag: string;
  replies: Entry[];
  /** The reply that solved it. */
  bestId?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    discussions: Discussion[];
  }
}

const PAGE_SIZE = 50;
/**
 * Minimum numbers of characters, checked when a discussion is created. Replies have no minimum
 * beyond being required.
 */
const MIN_LENGTH = { title: 5, body: 10 };

const GENERAL = 'General';
/**
 * The keys are also the list of accepted tags, so a new tag needs no more than a line here.
 */
const COLORS: Readonly<Record<string, string>> = {
  Strategy: '#12703F',
  Tips: '#A16207',
  Payments: '#0E4F2D',
  [GENERAL]: '#4B6B5C',
};

type ViewerCall = Pick<MemberCall, 'world' | 'caller'>;

/**
 * The author comes first and the viewer second. Swapping them would ask about a block in the other
 * direction.
 */
const isShown = ({ world, caller }: ViewerCall, { userId }: Entry): boolean =>
  !isBlocked(world, userId, caller.id);

const repliesFor = (call: ViewerCall, { replies }: Discussion): Entry[] =>
  replies.filter((reply) => isShown(call, reply));

/**
 * A hidden discussion gets the same refusal as one that doesn't exist, so the answer doesn't
 * reveal a block. Routes that take the id of a discussion should look it up here rather than in
 * the state.
 */
function discussionFor(call: ViewerCall, id: number): Discussion {
  const match = call.world.state.discussions.find((one) => one.id === id);
  if (!match || !isShown(call, match)) throw new Refusal('We could not find that discussion.');
  return match;
}

function discussionReply(call: ViewerCall, discussion: Discussion) {
  const { world, caller } = call;
  const { id, userId, title, body, tag, votes, at, bestId } = discussion;
  // The reply count covers what this viewer can see and so matches the list of replies, while the
  // vote count includes all voters. Two viewers can therefore get different reply counts for one
  // discussion.
  return {
    id,
    title,
    body,
    author: nameFor(world, userId, caller.id),
    category: tag,
    tag_color: COLORS[tag],
    reply_count: repliesFor(call, discussion).length,
    vote_count: votes.length,
    time_ago: roundedAgo(at, world.now()),
    state: bestId === undefined ? 'open' : 'solved',
  };
}

/**
 * Returns a higher number for discussions with more votes and replies, and with a more recent
 * reply.
 */
function heatOf(world: World, { votes, replies, at }: Discussion): number {
  // Replies are appended, so the last one is the latest. Without replies, the age of the
  // discussion itself counts.
  const lastAt = replies.at(-1)?.at ?? at;
  // With 3 votes, 2 replies and the last reply a day ago, the heat is (1 + 3 + 4) / (1 + 1) = 4;
  // after three days it is 8 / 4 = 2. The 1 on top lets discussions without votes still rank by
  // age, and the 1 below prevents a division by zero for a reply made right now.
  return (1 + votes.length + 2 * replies.length) / (1 + (world.now() - lastAt) / DAY);
}

/**
 * Keeps each member's id in the list at most once, so the length of the list is the number of
 * voters. A repeated vote changes nothing and doesn't take the first one back.
 */
function addVote({ votes }: Entry, userId: number): void {
  if (!votes.includes(userId)) votes.push(userId);
}

const rpcRoutes: RpcRoutes = {
  '/api/discussions': member((call, params) => {
    const { world } = call;
    const tab = choiceParam(params, 'tab', ['all', 'hot', 'new', 'solved']);
    const search = textParam(params, 'search', MAX_LENGTHS.line).toLowerCase();
    // The filters return a new array, so reversing and sorting it leaves the stored order alone.
    // An empty search matches every title; bodies are not searched.
    const matches = world.state.discussions
      .filter((one) => isShown(call, one) && one.title.toLowerCase().includes(search))
      .filter(({ bestId }) => tab !== 'solved' || bestId !== undefined)
      .reverse();
    // The sort is stable, so equally hot discussions stay newest first. The tabs "all" and "new"
    // both keep the plain newest-first order.
    if (tab === 'hot') matches.sort((a, b) => heatOf(world, b) - heatOf(world, a));
    return {
      success: true,
      threads: pageOf(params, matches, PAGE_SIZE).rows.map((one) => discussionReply(call, one)),
    };
  }),

  '/api/discussions/:id': member((call) => {
    const { world, caller, pathParams } = call;
    const discussion = discussionFor(call, pathId(pathParams));
    // Replies stay in the order in which they were written. While bestId is undefined, no reply is
    // marked as the best answer.
    return {
      success: true,
      thread: discussionReply(call, discussion),
      replies: repliesFor(call, discussion).map(({ id, userId, body, votes }) => ({
        id,
        author: nameFor(world, userId, caller.id),
        body,
        vote_count: votes.length,
        is_best_answer: id === discussion.bestId,
        ...extraFields({ is_me: userId === caller.id }),
      })),
    };
  }),

  '/discussion/create': member(({ world, caller }, params) => {
    const title = requiredText(params, 'title', MAX_LENGTHS.line);
    const body = requiredText(params, 'body');
    if (title.length < MIN_LENGTH.title) {
      throw new Refusal(`Title must be at least ${MIN_LENGTH.title} characters`);
    }
    if (body.length < MIN_LENGTH.body) {
      throw new Refusal(`Details must be at least ${MIN_LENGTH.body} characters`);
    }
    // A tag that isn't a key of COLORS becomes "General" below. The check uses own keys only, so a
    // word such as "toString" is not taken for a tag.
    const tag = textParam(params, 'tags', 40);
    const id = newId(world);
    world.state.discussions.push({
      id,
      userId: caller.id,
      title,
      body,
      tag: Object.hasOwn(COLORS, tag) ? tag : GENERAL,
      at: world.now(),
      votes: [],
      replies: [],
    });
    return { success: true, thread_id: id };
  }),

  '/discussion/reply': member((call, params) => {
    const { world, caller } = call;
    // This lookup comes first, so nobody can reply to a discussion that is hidden from them.
    const discussion = discussionFor(call, idParam(params, 'thread_id'));
    const body = requiredText(params, 'body', MAX_LENGTHS.comment);
    // Runs before anything is stored, so a refusal here leaves the discussion as it was.
    limitComments(world, caller.id);
    const id = newId(world);
    discussion.replies.push({ id, userId: caller.id, body, at: world.now(), votes: [] });
    // Authors who reply to their own discussion get no notification.
    if (discussion.userId !== caller.id) {
      // The arguments are the other way round than in the replies above, because the author of the
      // discussion is the one who reads this name.
      const title = `${nameFor(world, caller.id, discussion.userId)} replied to you`;
      const url = `/discussion-thread?threadId=${discussion.id}`;
      notifyOnce(world, discussion.userId, 'answer', title, discussion.title, { url });
    }
    return { success: true, reply_id: id };
  }),

  '/discussion/vote': member((call, params) => {
    const { world, caller } = call;
    choiceParam(params, 'vote_type', ['up']);
    // A reply id takes precedence: when it is present, thread_id is not read at all.
    const replyId = idParam(params, 'reply_id');
    if (!replyId) {
      const discussion = discussionFor(call, idParam(params, 'thread_id'));
      addVote(discussion, caller.id);
      return { success: true, vote_count: discussion.votes.length };
    }
    // The request doesn't say which discussion the reply belongs to, so all visible ones are
    // searched. A reply is out of reach if either its own author or the author of its discussion
    // is hidden.
    const reply = world.state.discussions
      .filter((discussion) => isShown(call, discussion))
      .flatMap((discussion) => repliesFor(call, discussion))
      .find(({ id }) => id === replyId);
    if (!reply) throw new Refusal('We could not find that reply.');
    addVote(reply, caller.id);
    return { success: true, vote_count: reply.votes.length };
  }),
};

/**
 * A sample discussion in short form. Here the best reply is given by its index, which is turned
 * into an id when the discussion is added.
 */
interface Seed {
  daysAgo: number;
  by: number;
  tag: string;
  title: string;
  body: string;
  votes: number[];
  replies: [by: number, body: string, votes: number[]][];
  /** The index of the reply that solved it. */
  best?: number;
}

/**
 * Ordered from the oldest to the newest, so older discussions get lower ids.
 */
const SEEDS: Seed[] = [
  {
    daysAgo: 9,
    by: 102,
    tag: 'Payments',
    title: 'How long does a withdrawal to M-Pesa take?',
    body: 'I withdrew $12.50 and the message from M-Pesa has not come yet. How long did yours take?',
    votes: [12, 103, 104, 106],
    replies: [
      [104, 'About ten minutes. Have a tea and look again.', [102]],
      [
        107,
        'Check the number in your profile first. When it is right, the money comes the same day; the history of your wallet shows how far it is.',
        [102, 103, 104, 12],
      ],
    ],
    best: 1,
  },
  {
    daysAgo: 6,
    by: 103,
    tag: 'Strategy',
    title: 'Answer fast or answer safe?',
    body: 'In a pool, the time counts too. Do you read all four answers, or take the first that looks right?',
    votes: [12, 101, 102, 107, 109],
    replies: [
      [101, 'All four. One wrong answer costs more than five slow ones.', [103, 109, 12]],
      [109, 'With sports I am fast. With history I read twice.', [103]],
      [12, 'It depends on how many are ahead of you 😄', []],
    ],
  },
  {
    daysAgo: 4,
    by: 106,
    tag: 'Tips',
    title: 'Playing with a small data bundle',
    body: 'A round of quick quizzes uses very little. Let photos load on Wi-Fi alone and 50 MB last me the whole week.',
    votes: [12, 103, 110],
    replies: [[110, 'Asante, I did not know that one can do that.', [106]]],
  },
  {
    daysAgo: 2,
    by: 12,
    tag: 'General',
    title: 'Who is going to the five-a-side in Jericho?',
    body: 'Kevin still needs one player. You don’t need boots, and nobody there is good.',
    votes: [107],
    replies: [],
  },
];

const FIRST_ID = 9_851;

/** The ids of discussions are ten apart, so each has room for nine replies. */
const past: Past[] = SEEDS.map((seed, index) => [
  seed.daysAgo,
  (world) => {
    // The first seed gets 9851 and its replies 9852 and 9853. Its best index of 1 becomes 9851 + 1
    // + 1 = 9853, the id of the second reply.
    const id = FIRST_ID + index * 10;
    const at = world.now();
    // The votes are copied because addVote changes the arrays in place. Without the copies, a vote
    // in one world would end up in SEEDS and in worlds built later.
    world.state.discussions.push({
      id,
      userId: seed.by,
      title: seed.title,
      body: seed.body,
      tag: seed.tag,
      at,
      votes: [...seed.votes],
      replies: seed.replies.map(([userId, body, votes], replyIndex) => {
        return {
          id: id + 1 + replyIndex,
          userId,
          body,
          at: at + (replyIndex + 1) * 600_000,
          votes: [...votes],
        };
      }),
      bestId: seed.best === undefined ? undefined : id + 1 + seed.best,
    });
  },
]);

export default area({ seed: () => ({ discussions: [] }), past, rpcRoutes });
