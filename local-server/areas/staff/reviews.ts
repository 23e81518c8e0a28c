/*
 * Lets staff list, open and decide two kinds of earn claims: engagement claims and videos. Both
 * are wrapped as a Review, whose kind tells the shared code which claim it holds and which
 * functions list its actions and decide it. The list route filters, sorts and cuts the claims
 * before it turns them into rows, while the other two routes look up one claim by kind and id. A
 * decision is noted as staff activity, and the reply is a row built from the same claim.
 */
import { accountById, nameOf } from '@/local-server/areas/accounts';
import { type Claim, claimActions, decideClaim } from '@/local-server/areas/earn/claims';
import { PLATFORMS } from '@/local-server/areas/earn/platforms';
import { decideVideo, RULES, type Video, videoActions } from '@/local-server/areas/earn/videos';
import { byId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import type { Wire } from '@/utils/json';
import { toServerTime } from '@/utils/time';
import { noteActivity } from './activity';
import { MAX_ROWS } from './lists';

const KINDS = ['engagement', 'video'] as const;

type Kind = (typeof KINDS)[number];
type Review = { kind: 'engagement'; claim: Claim } | { kind: 'video'; claim: Video };

/** These need a reason, because the member is told why there is no payment. */
const NEEDS_REASON = ['reject', 'reverse', 'views_reject'];

/** What the console's home page says about each decision. */
const ACTIVITIES = {
  approve: 'Earn claim paid',
  reject: 'Earn claim rejected',
  reverse: 'Earn payment reversed',
  views_approve: 'View count paid',
  views_reject: 'View count rejected',
} as const;

type Action = keyof typeof ACTIVITIES;

/**
 * Builds a new array of wrappers around the stored claims. Sorting it leaves the stored order
 * alone, but a change to a wrapped claim changes the world.
 */
const reviewsOf = (world: World, kind: Kind): Review[] =>
  kind === 'engagement'
    ? world.state.earn.claims.map((claim) => ({ kind, claim }))
    : world.state.earn.videos.map((claim) => ({ kind, claim }));

/**
 * A video can wait twice: for its own state and later for its view count. It still counts as
 * waiting while viewsState is 'submitted', whatever its state is.
 */
const isWaiting = ({ kind, claim }: Review): boolean =>
  claim.state === 'submitted' || (kind === 'video' && claim.viewsState === 'submitted');

function findReview(world: World, params: Wire): Review {
  const kind = choiceParam(params, 'kind', KINDS);
  const id = idParam(params, 'id');
  const { claims, videos } = world.state.earn;
  // The id is looked up in the list of the given kind alone, so a right id with the wrong kind is
  // refused as not found.
  const claim = byId<Claim | Video>(kind === 'engagement' ? claims : videos, id);
  if (!claim) throw new Refusal('not_found', 'This claim is no longer available.');
  // The cast is needed because TypeScript can't see that kind and the chosen list belong together.
  return { kind, claim } as Review;
}

/**
 * Engagement claims get 'none' as views_state and no checklist, because spreading false adds no
 * fields.
 */
function reviewRow(world: World, review: Review) {
  const { kind, claim } = review;
  const { id, userId, platform, postUrl, screenshot, state, at } = claim;
  const { handles } = world.state.earn;
  const isVideo = kind === 'video';
  return {
    kind,
    id,
    member: nameOf(world, userId),
    handle:
      handles.find((entry) => entry.userId === userId && entry.platform === platform)?.handle ?? '',
    platform: PLATFORMS[platform][0],
    url: postUrl,
    image: screenshot,
    state,
    views_state: isVideo ? claim.viewsState : 'none',
    created_at: toServerTime(at),
    ...(isVideo && {
      checklist: Object.fromEntries(RULES.map((rule) => [rule, claim.checked.includes(rule)])),
    }),
    actions: isVideo ? videoActions(claim) : claimActions(claim),
  };
}

export const reviewRoutes: RpcRoutes = {
  '/api/v1/admin/community/reviews': staff(({ world }, params) => {
    const kind = choiceParam(params, 'kind', KINDS);
    const isAll = textParam(params, 'status', 20) === 'all';
    // For claims made at 10 and 20, the difference is -10, so the claim from 10 comes first. With
    // all claims the sign flips and the one from 20 leads.
    const rows = reviewsOf(world, kind)
      .filter((review) => isAll || isWaiting(review))
      // Waiting claims start with the oldest, the list of all claims with the newest.
      .sort((a, b) => (a.claim.at - b.claim.at) * (isAll ? -1 : 1));
    // The waiting counts cover both kinds and ignore MAX_ROWS, so they can be higher than the
    // number of rows sent.
    return {
      success: true,
      rows: rows.slice(0, MAX_ROWS).map((review) => reviewRow(world, review)),
      waiting: Object.fromEntries(
        KINDS.map((one) => [one, reviewsOf(world, one).filter(isWaiting).length]),
      ),
    };
  }),

  '/api/v1/admin/community/review': staff(({ world }, params) => ({
    success: true,
    row: reviewRow(world, findReview(world, params)),
  })),

  '/api/v1/admin/community/review/action': staff(({ world, caller }, params) => {
    const review = findReview(world, params);
    const action = choiceParam(params, 'action', Object.keys(ACTIVITIES) as Action[]);
    // This comes before the decision, so a refused attempt leaves the claim as it was.
    if (review.claim.userId === caller.id) {
      throw new Refusal('own_claim', 'This is your own claim. A colleague has to decide it.');
    }
    const reason = (NEEDS_REASON.includes(action) ? requiredText : textParam)(params, 'reason');
    if (review.kind === 'video') decideVideo(world, review.claim, action, reason);
    else decideClaim(world, review.claim, action, reason);
    // The decision stands even if the member's account isn't found. Then just the activity note is
    // left out.
    const member = accountById(world, review.claim.userId);
    if (member) noteActivity(world, caller, ACTIVITIES[action], ['member', member]);
    return { success: true, row: reviewRow(world, review) };
  }),
};
