import { type ShareCardMeta, toShareCard } from '@/member-frame/data/shares';
import { NOT_OPENED, openOutside } from '@/member-frame/kit/openOutside';
import { bvAlert } from '@/services/alert';
import { isUnknownScreen } from '@/services/screens';
import { readQuery, splitAt } from '@/utils/link';
import type { Navigate, RouteKey, RouteParams, RouteTarget } from '@/utils/routes';
import { isWebAddress } from '@/utils/url';

/**
 * The pages that a card may open. The sender's phone chooses the page, so none of these pays, sends
 * or changes anything.
 */
const OPENABLE_PAGES: ReadonlySet<string> = new Set<RouteKey>([
  'community-event',
  'community-member',
  'community-thread',
  'community-merchant',
  'community-merchants',
  'community-item',
  'community-offer',
  'community-task-detail',
  'community-explore',
  'community-mission',
  'community-course',
  'community-jobs',
  'friend-quiz-play',
  'badges',
  'membership',
]);

/**
 * The params that a card may pass on: only ids. Some pages also accept names and pictures. With
 * these, a sender could put another member's name above their own chat.
 */
const ID_PARAM = /^(id|token|(conversation|merchant|item|offer|task|course|mission)_?id)$/i;

/** The page that says that a screen is missing quotes its key, so a key must not be a sentence. */
const ROUTE_KEY = /^[a-z_-]{1,40}$/;

/** Alerts never quote the card: "Your account is locked" would look like our own words. */
export async function openShareCard(meta: ShareCardMeta, go: Navigate): Promise<void> {
  const { route = '', shareId, targetId } = toShareCard(meta);
  if (isWebAddress(route)) {
    await openOutside(route, NOT_OPENED);
    return;
  }
  const [key, query] = splitAt(route, '?');
  // A key from a newer version of the app opens a page that says so.
  if (!key || !ROUTE_KEY.test(key) || (!OPENABLE_PAGES.has(key) && !isUnknownScreen(key))) {
    bvAlert('This one cannot be opened from the card yet.');
    return;
  }
  const ids = Object.entries(readQuery(query)).filter(([name]) => ID_PARAM.test(name));
  const open = go as (target: RouteTarget, params: RouteParams) => void;
  open(key as RouteTarget, { ...Object.fromEntries(ids), shareId, targetId });
}
