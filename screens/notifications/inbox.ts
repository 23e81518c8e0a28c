import { numberFrom, recordOf, textFrom } from '@/api/fields';
import { type MemberNotification, readOlderNotices } from '@/member-frame/data/members';
import { pageOpener } from '@/member-frame/kit/pageOpener';
import type { IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';
import { dayHeading, timeAgo } from '@/utils/dates';
import type { Navigate, RouteKey } from '@/utils/routes';
import { serverNow, serverTime } from '@/utils/time';

export const FILTERS = ['All', 'Offers', 'Diamonds', 'Courses', 'Agent', 'Updates'] as const;

export type Filter = (typeof FILTERS)[number];

interface Kind {
  icon: IconName;
  color: string;
  background: string;
  filter: Filter;
  /** What a tap opens, if anything. */
  route?: RouteKey;
}

const GREEN = { color: c.green, background: c.greenSoft };
const BLUE = { color: c.blue, background: c.blueSoft };

const SYSTEM: Kind = { icon: 'information-circle-outline', ...BLUE, filter: 'Updates' };

const KINDS = new Map<string, Kind>([
  ['diamond', { icon: 'diamond-outline', ...GREEN, filter: 'Diamonds', route: 'community-wallet' }],
  ['offer', { icon: 'pricetag-outline', ...GREEN, filter: 'Offers', route: 'community-merchants' }],
  [
    'redemption',
    { icon: 'receipt-outline', ...GREEN, filter: 'Offers', route: 'community-history' },
  ],
  [
    'quiz',
    { icon: 'help-circle-outline', ...GREEN, filter: 'Diamonds', route: 'community-quizzes' },
  ],
  ['pool', { icon: 'trophy-outline', ...GREEN, filter: 'Updates', route: 'pools' }],
  ['course', { icon: 'school-outline', ...BLUE, filter: 'Courses', route: 'community-courses' }],
  [
    'certification',
    { icon: 'ribbon-outline', ...GREEN, filter: 'Agent', route: 'community-certification' },
  ],
  [
    'invitation',
    { icon: 'storefront-outline', ...BLUE, filter: 'Updates', route: 'merchant-staff-invite' },
  ],
  ['order', { icon: 'bag-handle-outline', ...GREEN, filter: 'Updates', route: 'community-orders' }],
  ['shop_order', { icon: 'receipt-outline', ...BLUE, filter: 'Updates', route: 'merchant-orders' }],
  ['work', { icon: 'briefcase-outline', ...GREEN, filter: 'Updates', route: 'my-tasks' }],
  [
    'work_review',
    { icon: 'clipboard-outline', ...BLUE, filter: 'Updates', route: 'review-submissions' },
  ],
  ['follow', { icon: 'person-add-outline', ...GREEN, filter: 'Updates', route: 'friends' }],
  ['peer_task', { icon: 'people-outline', ...GREEN, filter: 'Updates', route: 'community-tasks' }],
  ['dare', { icon: 'flame-outline', ...BLUE, filter: 'Updates', route: 'my-dares' }],
  ['spill', { icon: 'chatbox-outline', ...BLUE, filter: 'Updates', route: 'spills' }],
  ['ticket', { icon: 'help-buoy-outline', ...BLUE, filter: 'Updates', route: 'support-tickets' }],
  ['money', { icon: 'wallet-outline', ...GREEN, filter: 'Updates', route: 'wallet' }],
  ['answer', { icon: 'chatbubbles-outline', ...BLUE, filter: 'Updates', route: 'discussions' }],
]);

/** Treats a kind that this version doesn't know as system news. */
export const kindOf = ({ kind }: MemberNotification): Kind => KINDS.get(kind) ?? SYSTEM;

const toOlder = recordOf({ id: numberFrom('id'), title: textFrom('title'), url: textFrom('url') });

export type OlderNotice = ReturnType<typeof toOlder>;

/** Loads the same notifications from the older inbox, which says what page each is about. */
export const readOlder = async (): Promise<OlderNotice[]> =>
  (await readOlderNotices()).map(toOlder);

/** Compares the titles too, because the two inboxes may use different ids. */
export const olderOf = ({ id, title }: MemberNotification, list: readonly OlderNotice[] = []) =>
  list.find((older) => older.id === id && older.title === title);

/**
 * Returns how to open the page that a notification is about, or else the page for its kind.
 * Undefined for system news.
 */
export function openerOf(notice: MemberNotification, olderNotice?: OlderNotice) {
  const { route } = kindOf(notice);
  const openKindPage = route && ((go: Navigate) => go(route as 'home'));
  return pageOpener(notice.url || olderNotice?.url || '') ?? openKindPage;
}

export function filterNotifications(filter: Filter, list: readonly MemberNotification[]) {
  return filter === 'All' ? list : list.filter((one) => kindOf(one).filter === filter);
}

interface Row {
  notification: MemberNotification;
  /** How long ago, from the time when the list was loaded. */
  age: string;
  /** The heading. Only the first notification of each day has one. */
  day?: string;
}

/** Groups notifications by day, in their order. Those without a valid time are "Earlier". */
export function groupByDay(notifications: readonly MemberNotification[], now = serverNow()): Row[] {
  const days = new Map<string, Row[]>();
  for (const notification of notifications) {
    const at = serverTime(notification.createdAt);
    const hasTime = !Number.isNaN(at);
    const day = hasTime ? dayHeading(at, now) : 'Earlier';
    const age = hasTime ? timeAgo(at, now) : '';
    const sameDayRows = days.get(day);
    if (sameDayRows) sameDayRows.push({ notification, age });
    else days.set(day, [{ notification, age, day }]);
  }
  return [...days.values()].flat();
}
