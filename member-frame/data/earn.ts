/*
 * Loads the chat bonus and the earn programmes, sends the member's forms, and sums everything up
 * for display. Replies pass through a check first, which throws a plain `Error` for a refusal and
 * `Unconfirmed` if the outcome is unknown, and are then read into typed records. `loadEarnSummary`
 * joins both loads and derives the statuses from them, in which engagement is measured in posts
 * although the server reports shillings.
 */
import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeTextFrom,
  nested,
  numberFrom,
  recordOf,
  textFrom,
  unlessFalse,
} from '@/api/fields';
import { callWithFiles } from '@/api/files';
import type { FileContent } from '@/utils/callBody';
import { CHECK_CONNECTION, Unconfirmed } from '@/utils/failure';
import { isRecord, record, text, type Wire } from '@/utils/json';
import { refusalOf } from '@/utils/reply';
import { NOT_DONE } from './unwrap';

export const PLATFORM_LABEL = {
  tiktok: 'TikTok',
  instagram: 'Instagram',
  facebook: 'Facebook',
  x: 'X',
  youtube: 'YouTube',
} as const;

/**
 * Derived from the labels, so a platform added there is accepted by `setHandle` as well.
 */
export type Platform = keyof typeof PLATFORM_LABEL;

export type ChatBonus = ReturnType<typeof toChatBonus>;
export type EarnState = ReturnType<typeof toEarnState>;
export type EarnVideo = ReturnType<typeof toEarnVideo>;
export type EarnClaim = EarnState['claims'][number];

const toChatBonus = recordOf({
  /** "paid", "ready" (to be claimed), or another word while it is in progress. */
  state: textFrom('state'),
  /** How many friends must qualify. */
  required: numberFrom('required'),
  /** How many messages each friend must send to the member, and the member to each friend. */
  eachWay: numberFrom('each_way'),
  friendsInvited: numberFrom('friends_invited'),
  friendsQualified: numberFrom('friends_qualified'),
  amountUsd: numberFrom('amount_usd'),
  amountLocal: numberFrom('amount_local'),
  paidAt: maybeTextFrom('paid_at'),
  inviteUrl: textFrom('invite_url'),
  upToDate: unlessFalse('up_to_date'),
  friends: listOf(
    'friends',
    recordOf({
      name: textFrom('name'),
      /** The friend counts towards the bonus. */
      qualified: flag('qualified'),
      sent: numberFrom('sent'),
      received: numberFrom('received'),
    }),
  ),
});

const toEarnVideo = recordOf({
  clipId: numberFrom('clip_id'),
  title: textFrom('title'),
  postUrl: textFrom('post_url'),
  platform: textFrom('platform'),
  state: textFrom('state'),
  /** The second review, for a post with enough views. */
  viewsState: textFrom('views_state'),
  reason: textFrom('reason'),
  earnedKes: numberFrom('earned_kes'),
});

/**
 * Amounts are in shillings. `engagementPosts` converts them to posts.
 */
const toEngagement = recordOf({
  perPostKes: numberFrom('per_post_kes'),
  /** The most that a member can earn in a month. */
  capKes: numberFrom('cap_kes'),
  usedKes: numberFrom('used_kes'),
});

const toEarnState = recordOf({
  /** Brivano's own accounts. */
  accounts: listOf(
    'accounts',
    recordOf({ platform: textFrom('platform'), label: textFrom('label'), url: textFrom('url') }),
  ),
  /** The member's name on each platform. */
  handles: ({ handles }): Record<string, string> =>
    Object.fromEntries(
      Object.entries(record(handles)).map(([platform, handle]) => [platform, text(handle)]),
    ),
  phoneVerified: flag('phone_verified'),
  engagement: ({ engagement }) => toEngagement(engagement),
  claims: listOf(
    'claims',
    recordOf({
      id: numberFrom('id'),
      platform: textFrom('platform'),
      postUrl: textFrom('post_url'),
      state: textFrom('state'),
      amount: numberFrom('amount'),
      reason: textFrom('reason'),
      createdAt: textFrom('created_at'),
    }),
  ),
  videos: listOf('videos', toEarnVideo),
});

/**
 * Returns the bonus only if the reply has both `ok: true` and a bonus. Loading and claiming share
 * this check and differ in the request and in `failure`, which is used when the reply has no
 * message of its own.
 */
async function requireChatBonus(response: Promise<unknown>, failure: string): Promise<ChatBonus> {
  const reply = record(await response);
  const bonus = nested('bonus', toChatBonus)(reply);
  if (reply.ok === true && bonus) return bonus;
  const message = text(reply.message) || failure;
  // Only an explicit refusal proves that nothing was done. A reply with neither a refusal nor a
  // bonus leaves a claim open, so it throws `Unconfirmed` instead.
  const isRefused = reply.ok === false || refusalOf(reply) !== undefined;
  throw isRefused ? new Error(message) : new Unconfirmed(message);
}

export const getChatBonus = () =>
  requireChatBonus(api.read('/api/v1/community/chat-bonus'), 'Could not load the Chat Bonus.');

export const claimChatBonus = () =>
  requireChatBonus(
    api.call('/api/v1/community/chat-bonus/claim'),
    'The bonus could not be claimed just now.',
  );

const EARN = '/api/v1/community/earn';

const sendEarnForm = (path: string, params: object) =>
  requireEarnReply(callWithFiles('earn', EARN + path, params));

/**
 * Returns the reply unread, for callers to pick their part from. The record check comes first
 * because a reply that isn't a record can't tell whether the server did anything.
 */
async function requireEarnReply(response: Promise<unknown>): Promise<Wire> {
  const reply = await response;
  if (!isRecord(reply)) throw new Unconfirmed(CHECK_CONNECTION);
  if (refusalOf(reply) !== undefined) throw new Error(text(reply.message) || NOT_DONE);
  return reply;
}

/**
 * Requires the changed video in the reply. A reply that isn't a refusal but has no video doesn't
 * confirm the submission, hence `Unconfirmed`.
 */
async function sendVideoForm(path: string, params: object): Promise<EarnVideo> {
  const video = nested('video', toEarnVideo)(await sendEarnForm(path, params));
  if (!video) throw new Unconfirmed(NOT_DONE);
  return video;
}

export const earnApi = {
  async get(): Promise<EarnState> {
    const earn = record((await requireEarnReply(api.read(EARN))).earn);
    // Throwing here lets `loadEarnSummary` keep the earlier state, rather than replace it with one
    // whose amounts were never sent.
    if (!isRecord(earn.engagement)) throw new Error(NOT_DONE);
    return toEarnState(earn);
  },

  setHandle: (platform: Platform, handle: string) => sendEarnForm('/handle', { platform, handle }),

  /** `screenshot` is an image that the member chose. */
  submitEngagement: (postUrl: string, screenshot: FileContent | undefined) =>
    sendEarnForm('/engagement/submit', { post_url: postUrl, screenshot }),

  /** Call this only after the member has confirmed all four conditions. */
  submitVideo: (clipId: number, postUrl: string) =>
    sendVideoForm('/video/submit', {
      clip_id: clipId,
      post_url: postUrl,
      hashtag: true,
      tagged: true,
      shows_app: true,
      min_length: true,
    }),

  submitViews: (clipId: number, screenshot: FileContent) =>
    sendVideoForm('/video/views', { clip_id: clipId, screenshot }),
};

/** Returns this month's engagement, counted in posts. */
export function engagementPosts({ engagement }: EarnState): { done: number; cap: number } {
  // A price of 0 would divide by zero, so it becomes 1 and each shilling counts as a post. Results
  // are rounded to the nearest post: at 20 each, 30 used gives 2 and a cap of 200 gives 10.
  const price = engagement.perPostKes || 1;
  return {
    done: Math.round(engagement.usedKes / price),
    cap: Math.round(engagement.capKes / price),
  };
}

export interface EarnSummary {
  bonus?: ChatBonus;
  earn?: EarnState;
  /**
   * Each status is undefined while its programme has neither been loaded now nor kept from
   * `previous`.
   */
  chatStatus?: 'done' | 'ready' | 'active';
  engagementStatus?: 'done' | 'review' | 'active';
  videoStatus?: 'done' | 'review' | 'active';
  /** How many programmes were loaded and aren't done. */
  activeCount: number;
  /**
   * 0 unless the bonus is ready to be claimed, even if the server names an amount. The same goes
   * for `readyLocal`.
   */
  readyUsd: number;
  readyLocal: number;
}

/** Loads the summary of both programmes. If one can't be loaded, its earlier state is kept. */
export async function loadEarnSummary(previous?: EarnSummary): Promise<EarnSummary> {
  // Each load catches its own failure, so one that fails doesn't discard the other. Without
  // `previous`, a failed part is undefined.
  const [bonus, earn] = await Promise.all([
    getChatBonus().catch(() => previous?.bonus),
    earnApi.get().catch(() => previous?.earn),
  ]);
  // Engagement and videos share one reply but are counted separately, so `activeCount` can reach
  // 3. Undefined statuses aren't counted.
  const statuses = {
    chatStatus: bonus && chatStatus(bonus),
    engagementStatus: earn && engagementStatus(earn),
    videoStatus: earn && videoStatus(earn),
  };
  const readyBonus = bonus?.state === 'ready' ? bonus : undefined;
  return {
    bonus,
    earn,
    ...statuses,
    activeCount: Object.values(statuses).filter((status) => status && status !== 'done').length,
    readyUsd: readyBonus?.amountUsd ?? 0,
    readyLocal: readyBonus?.amountLocal ?? 0,
  };
}

function chatStatus({ state }: ChatBonus): EarnSummary['chatStatus'] {
  if (state === 'paid') return 'done';
  return state === 'ready' ? 'ready' : 'active';
}

function engagementStatus(earn: EarnState): EarnSummary['engagementStatus'] {
  const { capKes, usedKes } = earn.engagement;
  // Must come before the comparison below: with a cap of 0, `0 >= 0` would report a programme as
  // done in which nothing can be earned. A cap worth less than half a post also rounds to 0.
  if (engagementPosts(earn).cap === 0) return 'active';
  // Compares shillings, not rounded posts. At 20 each, 190 of 200 already shows as 10 of 10 posts,
  // but isn't done yet.
  if (usedKes >= capKes) return 'done';
  return earn.claims.some(({ state }) => state === 'submitted') ? 'review' : 'active';
}

function videoStatus({ videos }: EarnState): EarnSummary['videoStatus'] {
  // Pairs both reviews of each video. One video with both approved is enough for "done", which is
  // checked first so that other videos under review can't hide it. Without videos the result is
  // "active".
  const videoStates = videos.map(({ state, viewsState }) => [state, viewsState]);
  if (videoStates.some((states) => states.every((one) => one === 'approved'))) return 'done';
  return videoStates.some((states) => states.includes('submitted')) ? 'review' : 'active';
}
