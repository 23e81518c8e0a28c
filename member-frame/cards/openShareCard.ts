import { bvAlert } from '../../services/alert';
import { isUnknownScreen } from '../../services/screens';
import { halves, readQuery } from '../../utils/link';
import type { Navigate, RouteKey, RouteParams, RouteTarget } from '../../utils/routes';
import { isWebAddress } from '../../utils/url';
import { type ShareCardMeta, toShareCard } from '../data/shares';
import { openOutside } from '../kit/openOutside';

/**
 * The pages that a card may open. The sender's phone chooses the page, so none of these pays, sends
 * or changes anything.
 */
const OPENED: ReadonlySet<string> = new Set<RouteKey>([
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
const SAYS_WHICH = /^(id|token|(conversation|merchant|item|offer|task|course|mission)_?id)$/i;

export async function openShareCard(meta: ShareCardMeta, go: Navigate): Promise<void> {
  const { title = '', route = '', shareId, targetId } = toShareCard(meta);
  if (isWebAddress(route)) {
    await openOutside(route, { title, message: 'That link could not be opened.' });
    return;
  }
  const [key, query] = halves(route, '?');
  // A key from a newer version of the app opens a page that says so.
  if (!key || (!OPENED.has(key) && !isUnknownScreen(key))) {
    bvAlert(title, 'This one cannot be opened from the card yet.');
    return;
  }
  const which = Object.entries(readQuery(query)).filter(([name]) => SAYS_WHICH.test(name));
  const open = go as (target: RouteTarget, params: RouteParams) => void;
  open(key as RouteTarget, { ...Object.fromEntries(which), shareId, targetId });
}
