/*
 * Builds a feed of what members did from the rounds and withdrawal posts kept elsewhere in the
 * world, and stores only the likes and comments itself. Each request computes the whole list again
 * and drops what the viewer may not see, so a changed privacy switch or block takes effect at the
 * next request. Likes and comments are tied to an activity by its id, and a request that names one
 * has to find it among the visible activities first. For the seeded past, bots who follow a member
 * add likes and comments.
 */
import { area } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  pageOf,
  pageParams,
  requiredText,
} from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { roundedAgo } from '@/utils/dates';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { accountById } from './accounts';
import { isBot } from './accounts/seeds';
import { isBlocked } from './chat/blocks';
import { follows, limitComments, maySee, nameFor } from './people/members';
import { allows } from './preferences/switches';
import { messageAbout } from './proofWall';
import { configById } from './rounds/configs';
import { isSecret } from './rounds/shared';
import { dollars, usd } from './wallet';
import { amountOf, sentWithdrawals } from './withdrawals';

const PAGE_SIZE = 50;

/** Something that a member did: a finished round, or a withdrawal that they posted about. */
interface Activity {
  /**
   * Taken from the attempt or the proof. Likes and comments store this id alone, so the two kinds
   * must never share one.
   */
  id: number;
  userId: number;
  at: number;
  message: string;
  /** The ticker's text after the member's name. */
  news: string;
  kind: 'quiz' | 'withdrawal';
  /** What it was about. */
  subject: string;
  /** In US dollars. */
  amount: number;
  data?: { score: number; payout: number };
}

interface Comment {
  id: number;
  activityId: number;
  userId: number;
  body: string;
  at: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    feed: {
      likes: { userId: number; activityId: number }[];
      comments: Comment[];
    };
  }
}

/** Returns all activities, latest first. */
function allActivities(world: World): Activity[] {
  const { rounds, proofs } = world.state;
  const roundActivities = rounds.attempts.flatMap((attempt): Activity[] => {
    const { id, userId, configId, result, sharedId } = attempt;
    // Skips rounds without a result and those that `isSecret` holds back, so neither can be seen,
    // liked or commented on.
    if (!result || isSecret(world, sharedId)) return [];
    const subject = configById(world, configId)?.category.name ?? 'Mixed';
    const data = { score: result.score, payout: result.diamonds };
    return [
      {
        id,
        userId,
        subject,
        data,
        kind: 'quiz',
        at: result.at,
        amount: result.jackpot / 100,
        message: `Finished a quiz: ${subject}`,
        news: `finished a quiz: ${subject}`,
      },
    ];
  });
  // Looks up all amounts once, in cents. A post whose withdrawal isn't among the sent ones gets 0.
  const amounts = new Map(sentWithdrawals(world).map((one) => [one.id, amountOf(one)]));
  const withdrawalActivities = proofs.map(({ id, userId, withdrawalId, at }): Activity => {
    const cents = amounts.get(withdrawalId) ?? 0;
    const amount = dollars(cents);
    const message = messageAbout(cents);
    const news = `withdrew ${usd(cents)}`;
    return { id, userId, at, message, news, amount, kind: 'withdrawal', subject: 'Withdrawal' };
  });
  // Puts the higher id first when two activities have the same time, so that the order, and with
  // it the pages, stays the same between requests.
  return [...roundActivities, ...withdrawalActivities].sort((a, b) => b.at - a.at || b.id - a.id);
}

/**
 * Both kinds must pass `maySee`. Quizzes of other members also need their `quiz_history` switch,
 * which doesn't hide a member's rounds from themselves or affect withdrawals.
 */
const visibleActivities = (world: World, viewerId: number): Activity[] =>
  allActivities(world).filter(
    ({ userId, kind }) =>
      maySee(world, userId, viewerId) &&
      (kind !== 'quiz' || userId === viewerId || allows(world, userId, 'quiz_history')),
  );

/**
 * Gives the same refusal for an id that doesn't exist and for one that the viewer may not see, so
 * the reply doesn't reveal which it was.
 */
function activityFor(world: World, viewerId: number, id: number): Activity {
  const activity = visibleActivities(world, viewerId).find((one) => one.id === id);
  if (!activity) throw new Refusal('not_found', 'This activity is no longer available.');
  return activity;
}

const commentsFor = (world: World, viewerId: number, activityId: number): Comment[] =>
  world.state.feed.comments.filter(
    (one) => one.activityId === activityId && !isBlocked(world, one.userId, viewerId),
  );

/**
 * Counts the likes of all members, whereas `commentsFor` leaves out some comments because of
 * blocks. Two viewers can thus see different comment counts but the same like count.
 */
const likesOf = ({ state }: World, viewerId: number, activityId: number) => {
  const likes = state.feed.likes.filter((like) => like.activityId === activityId);
  return { is_liked: likes.some(({ userId }) => userId === viewerId), like_count: likes.length };
};

const nameOf = (world: World, userId: number, viewerId: number) =>
  userId === viewerId ? accountById(world, userId)?.name : nameFor(world, userId, viewerId);

const commentReply = (world: World, viewerId: number, { id, userId, body, at }: Comment) => ({
  id,
  body,
  // Without an id, the app has no profile to open.
  user: {
    id: maySee(world, userId, viewerId) ? userId : undefined,
    name: nameOf(world, userId, viewerId),
  },
  ...extraFields({ is_mine: userId === viewerId }),
  time_ago: roundedAgo(at, world.now()),
});

const rpcRoutes: RpcRoutes = {
  '/feed/load': member(({ world, caller }, params) => {
    const filter = choiceParam(params, 'filter', ['all', 'following', 'mine']);
    // Filters before `pageOf` cuts the page; the other way round, a page could lose most of its
    // rows.
    const matches = visibleActivities(world, caller.id).filter(({ userId }) => {
      if (filter === 'mine') return userId === caller.id;
      return filter === 'all' || follows(world, caller.id, userId);
    });
    const { rows } = pageOf(params, matches, PAGE_SIZE);
    return {
      success: true,
      activities: rows.map(({ id, userId, message, at, data }) => ({
        id,
        user: { id: userId, name: accountById(world, userId)?.name },
        message,
        time_ago: roundedAgo(at, world.now()),
        data,
        ...likesOf(world, caller.id, id),
        comment_count: commentsFor(world, caller.id, id).length,
      })),
    };
  }),

  '/ticker/events': member(({ world, caller }, params) => ({
    success: true,
    events: visibleActivities(world, caller.id)
      .slice(0, pageParams(params, 10).limit)
      .map(({ userId, at, news, kind, subject, amount }) => {
        const name = accountById(world, userId)?.name;
        return {
          message: `${name} ${news}`,
          event_type: kind,
          display_name: name,
          challenge_name: subject,
          amount,
          time_ago: roundedAgo(at, world.now()),
        };
      }),
  })),

  '/like/toggle': member(({ world, caller }, params) => {
    // Called only to check the value; its result isn't needed.
    choiceParam(params, 'target_model', ['challenge.activity']);
    const { id } = activityFor(world, caller.id, idParam(params, 'target_id'));
    const { feed } = world.state;
    const likes = feed.likes.filter(
      ({ userId, activityId }) => userId !== caller.id || activityId !== id,
    );
    // If nothing was removed, the member hadn't liked it yet. With 5 likes, for example, 5 are
    // left and a sixth is added; if 4 are left, the like has just been taken back.
    if (likes.length === feed.likes.length) likes.push({ userId: caller.id, activityId: id });
    feed.likes = likes;
    return { success: true, ...likesOf(world, caller.id, id) };
  }),

  '/comment/list': member(({ world, caller }, params) => {
    const { id } = activityFor(world, caller.id, idParam(params, 'activity_id'));
    return {
      success: true,
      comments: commentsFor(world, caller.id, id).map((one) => commentReply(world, caller.id, one)),
    };
  }),

  '/comment/add': member(({ world, caller }, params) => {
    const activityId = activityFor(world, caller.id, idParam(params, 'activity_id')).id;
    const body = requiredText(params, 'body', MAX_LENGTHS.comment);
    // Comes after the checks of the activity and the text, so a comment that they refuse never
    // reaches the limit.
    limitComments(world, caller.id);
    const comment = { id: newId(world), activityId, userId: caller.id, body, at: world.now() };
    world.state.feed.comments.push(comment);
    return { success: true, comment: commentReply(world, caller.id, comment) };
  }),
};

const PRAISE = [
  'Hongera! 👏',
  'How do you do that?',
  'Safi sana!',
  'Next time, play against me 😄',
];
const COMMENT_MS = 20 * 60_000;

/** Lets friends like each activity, and the first of them comment on it. */
function addReactions(world: World): void {
  const { feed, people } = world.state;
  for (const [index, activity] of allActivities(world).entries()) {
    const { id: activityId, userId } = activity;
    // Only follows by bots count, so the seeding never makes other members like or say something.
    const friends = people.follows.filter(({ by, who }) => who === userId && isBot(by));
    for (const { by } of friends) feed.likes.push({ userId: by, activityId });
    const [firstFriend] = friends;
    const at = activity.at + COMMENT_MS;
    // The comment is dated 20 minutes after the activity. For one that is only 5 minutes old, that
    // would be in the future, so it gets its likes but no comment.
    if (!firstFriend || at > world.now()) continue;
    // Goes through the phrases in turn: the activity at index 5 gets number 5 % 4 = 1, the second
    // one.
    const body = PRAISE[index % PRAISE.length] ?? '';
    feed.comments.push({ id: newId(world), activityId, userId: firstFriend.by, body, at });
  }
}

export default area({
  seed: () => ({ feed: { likes: [], comments: [] } }),
  past: [[0, addReactions]],
  rpcRoutes,
});
