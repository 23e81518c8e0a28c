import { numberFrom, recordOf, textFrom } from '../../api/fields';
import { type MemberNotification, olderNotices } from '../../member-frame/data/members';
import { pageOpener } from '../../member-frame/kit/pageOpener';
import type { IconName } from '../../platform/Icon';
import { c } from '../../theme/tokens';
import { dayHeading, timeAgo } from '../../utils/dates';
import type { Navigate, RouteKey } from '../../utils/routes';
import { serverNow, serverTime } from '../../utils/time';

export const FILTERS = ['All', 'Offers', 'Diamonds', 'Courses', 'Agent', 'Updates'] as const;

export type Filter = (typeof FILTERS)[number];

interface Kind {
  icon: IconName;
  tone: string;
  pale: string;
  filter: Filter;
  /** What a tap opens, if anything. */
  opens?: RouteKey;
}

const GREEN = { tone: c.green, pale: c.greenSoft };
const BLUE = { tone: c.blue, pale: c.blueSoft };

const SYSTEM: Kind = { icon: 'information-circle-outline', ...BLUE, filter: 'Updates' };

const KINDS = new Map<string, Kind>([
  ['diamond', { icon: 'diamond-outline', ...GREEN, filter: 'Diamonds', opens: 'community-wallet' }],
  ['offer', { icon: 'pricetag-outline', ...GREEN, filter: 'Offers', opens: 'community-merchants' }],
  [
    'redemption',
    { icon: 'receipt-outline', ...GREEN, filter: 'Offers', opens: 'community-history' },
  ],
  [
    'quiz',
    { icon: 'help-circle-outline', ...GREEN, filter: 'Diamonds', opens: 'community-quizzes' },
  ],
  ['pool', { icon: 'trophy-outline', ...GREEN, filter: 'Updates', opens: 'pools' }],
  ['course', { icon: 'school-outline', ...BLUE, filter: 'Courses', opens: 'community-courses' }],
  [
    'certification',
    { icon: 'ribbon-outline', ...GREEN, filter: 'Agent', opens: 'community-certification' },
  ],
  [
    'invitation',
    { icon: 'storefront-outline', ...BLUE, filter: 'Updates', opens: 'merchant-staff-invite' },
  ],
  ['order', { icon: 'bag-handle-outline', ...GREEN, filter: 'Updates', opens: 'community-orders' }],
  ['shop_order', { icon: 'receipt-outline', ...BLUE, filter: 'Updates', opens: 'merchant-orders' }],
  ['work', { icon: 'briefcase-outline', ...GREEN, filter: 'Updates', opens: 'my-tasks' }],
  [
    'work_review',
    { icon: 'clipboard-outline', ...BLUE, filter: 'Updates', opens: 'review-submissions' },
  ],
  ['follow', { icon: 'person-add-outline', ...GREEN, filter: 'Updates', opens: 'friends' }],
  ['peer_task', { icon: 'people-outline', ...GREEN, filter: 'Updates', opens: 'community-tasks' }],
  ['dare', { icon: 'flame-outline', ...BLUE, filter: 'Updates', opens: 'my-dares' }],
  ['spill', { icon: 'chatbox-outline', ...BLUE, filter: 'Updates', opens: 'spills' }],
  ['ticket', { icon: 'help-buoy-outline', ...BLUE, filter: 'Updates', opens: 'support-tickets' }],
  ['money', { icon: 'wallet-outline', ...GREEN, filter: 'Updates', opens: 'wallet' }],
  ['answer', { icon: 'chatbubbles-outline', ...BLUE, filter: 'Updates', opens: 'discussions' }],
]);

/** Treats a kind that this version doesn't know as system news. */
export const kindOf = ({ kind }: MemberNotification): Kind => KINDS.get(kind) ?? SYSTEM;

const toOlder = recordOf({ id: numberFrom('id'), title: textFrom('title'), url: textFrom('url') });

export type Older = ReturnType<typeof toOlder>;

/** Loads the same notifications from the older inbox, which says what page each is about. */
export const readOlder = async (): Promise<Older[]> => (await olderNotices()).map(toOlder);

/** Compares the titles too, because the two inboxes may use different ids. */
export const olderOf = ({ id, title }: MemberNotification, list: readonly Older[] = []) =>
  list.find((older) => older.id === id && older.title === title);

/**
 * Returns how to open the page that a notification is about, or else the page for its kind.
 * Undefined for system news.
 */
export function wayFrom(notice: MemberNotification, older?: Older) {
  const { opens } = kindOf(notice);
  const toKind = opens && ((go: Navigate) => go(opens as 'home'));
  return pageOpener(notice.url || older?.url || '') ?? toKind;
}

export function filterNotifications(filter: Filter, list: readonly MemberNotification[]) {
  return filter === 'All' ? list : list.filter((one) => kindOf(one).filter === filter);
}

interface Listed {
  notification: MemberNotification;
  /** How long ago, from the time when the list was loaded. */
  when: string;
  /** The heading. Only the first notification of each day has one. */
  day?: string;
}

/** Groups notifications by day, in their order. Those without a valid time are "Earlier". */
export function byDay(notifications: readonly MemberNotification[], now = serverNow()): Listed[] {
  const days = new Map<string, Listed[]>();
  for (const notification of notifications) {
    const at = serverTime(notification.createdAt);
    const isKnown = !Number.isNaN(at);
    const day = isKnown ? dayHeading(at, now) : 'Earlier';
    const when = isKnown ? timeAgo(at, now) : '';
    const before = days.get(day);
    if (before) before.push({ notification, when });
    else days.set(day, [{ notification, when, day }]);
  }
  return [...days.values()].flat();
}
