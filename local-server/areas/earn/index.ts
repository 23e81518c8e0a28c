/*
 * Answers the calls about ways to earn: the bonus for chatting with invited friends, social media
 * usernames, and claims for posts and videos. The handlers read the params and leave the rules for
 * claims to the claims and videos modules, which work on the same world. What a member sees is
 * worked out from the state on each call, so progress is never stored. The one exception is a paid
 * chat bonus, whose entry in chatBonuses both shows the payment and blocks another.
 */
import { directChatOf } from '@/local-server/areas/chat/state';
import { notify } from '@/local-server/areas/notifications';
import { nameFor } from '@/local-server/areas/people/members';
import { type Invite, inviteLink } from '@/local-server/areas/referrals';
import { SOCIALS } from '@/local-server/areas/shareLists';
import { addCash, SHILLINGS_A_DOLLAR } from '@/local-server/areas/wallet';
import { area } from '@/local-server/kernel/area';
import { choiceParam, idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { toServerTime } from '@/utils/time';
import { type Claim, claimPost, ENGAGEMENT, usedThisMonth } from './claims';
import { PLATFORM_KEYS, PLATFORMS, type Platform } from './platforms';
import { pastDecisions, seedClaims, seedHandles, seedVideos } from './seeds';
import { claimVideo, claimViews, RULES, type Video, videosReply } from './videos';

/**
 * Three friends with at least five messages in each direction earn 500 cents, which is 5 dollars.
 */
export const CHAT_BONUS = { friends: 3, eachWay: 5, cents: 500 };
declare module '@/local-server/kernel/world' {
  interface State {
    earn: {
      /** Which member joined through whose link. */
      invites: Invite[];
      /**
       * One entry for each bonus that was paid, with the time of the payment.
       */
      chatBonuses: { userId: number; at: number }[];
      /**
       * The handle route keeps at most one entry for each member and platform. claimPost refuses a
       * post when the entry for its platform is absent.
       */
      handles: { userId: number; platform: Platform; handle: string }[];
      claims: Claim[];
      videos: Video[];
    };
  }
}

/** Returns how many messages one member has sent to another in their direct chat. */
function countMessages(world: World, from: number, to: number): number {
  const { messages } = world.state.chat;
  const chat = directChatOf(world, from, to);
  // Without a direct chat the id is undefined, so no message matches and the count is 0.
  return messages.filter((one) => one.conversationId === chat?.id && one.senderId === from).length;
}

function chatBonusReply(world: World, caller: Account, origin: string) {
  const { earn } = world.state;
  const friends = earn.invites
    .filter((invite) => invite.by === caller.id)
    .map(({ userId }) => {
      const sent = countMessages(world, caller.id, userId);
      const received = countMessages(world, userId, caller.id);
      // The smaller count decides: 20 messages sent and 4 received don't qualify, while 5 and 5
      // do.
      const qualified = Math.min(sent, received) >= CHAT_BONUS.eachWay;
      return { name: nameFor(world, userId, caller.id, 'Member'), qualified, sent, received };
    });
  const qualifiedCount = friends.filter((friend) => friend.qualified).length;
  const payment = earn.chatBonuses.find((bonus) => bonus.userId === caller.id);
  // Applies only until the payment. After that the state stays "paid", whatever happens to the
  // counts.
  const unpaidState = qualifiedCount >= CHAT_BONUS.friends ? 'ready' : 'active';
  return {
    state: payment ? 'paid' : unpaidState,
    required: CHAT_BONUS.friends,
    each_way: CHAT_BONUS.eachWay,
    friends_invited: friends.length,
    friends_qualified: qualifiedCount,
    amount_usd: CHAT_BONUS.cents / 100,
    amount_local: (CHAT_BONUS.cents / 100) * SHILLINGS_A_DOLLAR,
    paid_at: payment ? toServerTime(payment.at) : '',
    invite_url: inviteLink(origin, caller),
    up_to_date: true,
    friends,
  };
}

function earnReply(world: World, caller: Account) {
  const { claims, handles } = world.state.earn;
  // These become an object keyed by platform below, so platforms without a username are simply
  // absent.
  const ownHandles = handles.filter((entry) => entry.userId === caller.id);
  // Accounts lists all platforms, with an empty link for those that SOCIALS lacks. The phone
  // counts as verified under the same condition that claimPost checks.
  return {
    accounts: PLATFORM_KEYS.map((platform) => ({
      platform,
      label: `Brivano on ${PLATFORMS[platform][0]}`,
      url: SOCIALS.find(({ id }) => id === platform)?.url ?? '',
    })),
    handles: Object.fromEntries(ownHandles.map(({ platform, handle }) => [platform, handle])),
    phone_verified: caller.phone !== '',
    engagement: {
      per_post_kes: ENGAGEMENT.perPost,
      cap_kes: ENGAGEMENT.cap,
      used_kes: usedThisMonth(world, caller.id),
    },
    claims: claims
      .filter((claim) => claim.userId === caller.id)
      .map(({ id, platform, postUrl, state, amount, reason, at }) => {
        // Claims are returned newest first, and without their screenshot. The reversal works on
        // the filtered copy, not on the state.
        return {
          id,
          platform,
          post_url: postUrl,
          state,
          amount,
          reason,
          created_at: toServerTime(at),
        };
      })
      .reverse(),
    videos: videosReply(world, caller.id),
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/agent/referral/register': member(({ world, caller }, params) => {
    // The comparison is exact after this, so a typed code matches in any case as long as stored
    // codes are in upper case.
    const code = requiredText(params, 'agent_code', 64).toUpperCase();
    const agent = world.state.accounts.accounts.find((one) => one.referralCode === code);
    // A member's own code gets the same refusal as an unknown one.
    if (!agent || agent.id === caller.id) throw new Refusal('agent_not_found');
    return { success: true };
  }),

  '/api/v1/community/chat-bonus': member(({ world, caller, origin }) => ({
    ok: true,
    bonus: chatBonusReply(world, caller, origin),
  })),

  '/api/v1/community/chat-bonus/claim': member(({ world, caller, origin }) => {
    // The state is worked out afresh here, so a claim doesn't depend on what the member's screen
    // showed earlier.
    const { state } = chatBonusReply(world, caller, origin);
    if (state === 'paid') throw new Refusal('already_paid', 'You already have this bonus.');
    if (state !== 'ready')
      throw new Refusal('not_ready', 'You have not earned this bonus yet. Keep chatting.');
    // This entry is what turns the state into "paid". It must be added before the reply below is
    // built, and without it the next claim would pay again.
    world.state.earn.chatBonuses.push({ userId: caller.id, at: world.now() });
    addCash(world, caller.id, 'deposit', CHAT_BONUS.cents, 'Chat bonus');
    notify(world, caller.id, 'money', 'Your chat bonus is in your wallet');
    return { ok: true, bonus: chatBonusReply(world, caller, origin) };
  }),

  '/api/v1/community/earn': member(({ world, caller }) => ({
    success: true,
    earn: earnReply(world, caller),
  })),

  '/api/v1/community/earn/handle': member(({ world, caller }, params) => {
    const platform = choiceParam(params, 'platform', PLATFORM_KEYS);
    const handle = textParam(params, 'handle', 60).replace(/^@/, '');
    const { earn } = world.state;
    // The old username is removed first, so a new one replaces it and an empty one just deletes
    // it.
    earn.handles = earn.handles.filter(
      (entry) => entry.userId !== caller.id || entry.platform !== platform,
    );
    if (handle) earn.handles.push({ userId: caller.id, platform, handle });
    return { success: true };
  }),

  '/api/v1/community/earn/engagement/submit': member(({ world, caller }, params) => {
    const postUrl = requiredText(params, 'post_url', 500);
    // The screenshot is passed on as it came, with no check of its type here.
    claimPost(world, caller, postUrl, params.screenshot);
    return { success: true };
  }),

  '/api/v1/community/earn/video/submit': member(({ world, caller }, params) => {
    const clipId = idParam(params, 'clip_id');
    const postUrl = requiredText(params, 'post_url', 500);
    // Only a real true counts as a ticked rule; the text "true" does not. Params that aren't in
    // RULES are ignored.
    const checked = RULES.filter((rule) => params[rule] === true);
    return { success: true, video: claimVideo(world, caller, clipId, postUrl, checked) };
  }),

  '/api/v1/community/earn/video/views': member(({ world, caller }, params) => ({
    success: true,
    video: claimViews(world, caller, idParam(params, 'clip_id'), params.screenshot),
  })),
};

/**
 * The sample claims and videos are built relative to the given time, while invites and chat
 * bonuses start empty.
 */
export default area({
  seed: (now) => ({
    earn: {
      invites: [],
      chatBonuses: [],
      handles: seedHandles(),
      claims: seedClaims(now),
      videos: seedVideos(now),
    },
  }),
  past: pastDecisions,
  rpcRoutes,
});
