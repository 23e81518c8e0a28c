/*
 * Turns raw notification data into typed records, and holds the rules for grouping, filtering,
 * counting and opening them. `toInboxNotification` settles defaults and the day group once, and
 * the later functions rely on its plain strings and booleans. `filterRows` then narrows the list,
 * orders it by day group and marks the ends of each group.
 */
import { pageOpener } from '@/member-frame/kit/pageOpener';
import { firstFilled, type Wire } from '@/utils/json';
import type { Navigate, RouteTarget } from '@/utils/routes';
import { serverNow, serverTime } from '@/utils/time';

const DATE_GROUPS = ['Today', 'Yesterday', 'This Week', 'Earlier'] as const;

type DateGroup = (typeof DATE_GROUPS)[number];

export interface InboxNotification {
  id: string | number;
  title: string;
  message: string;
  notification_type: string;
  time_ago: string;
  is_read: boolean;
  url: string;
  date_group: DateGroup;
  tag: string;
  cta_label: string;
  /** Whether the member must act by a certain time. */
  is_action: boolean;
  due_label: string;
}

const firstText = (...values: unknown[]): string => String(firstFilled(...values) ?? '');

export function toInboxNotification(data: Wire): InboxNotification {
  // `id` is only cast, so a number stays a number, and comparisons with `===` depend on that type
  // staying the same. A missing type becomes "default", which has no route or look of its own and
  // so ends at the fallbacks for both.
  return {
    id: data.id as string | number,
    title: firstText(data.title),
    message: firstText(data.message, data.body),
    notification_type: firstText(data.notification_type, data.type) || 'default',
    time_ago: firstText(data.time_ago),
    is_read: Boolean(data.is_read),
    url: firstText(data.url),
    date_group: computeDateGroup(data.created),
    tag: firstText(data.tag),
    cta_label: firstText(data.cta_label),
    is_action: Boolean(data.is_action),
    due_label: firstText(data.due_label),
  };
}

/** Groups by the phone's calendar. */
export function computeDateGroup(created: unknown, now = serverNow()): DateGroup {
  // `setHours` returns the timestamp of local midnight, so two times on the same day compare as
  // equal. An invalid date gives `NaN`, which fails each comparison below and ends as "Earlier".
  const day = new Date(serverTime(created)).setHours(0, 0, 0, 0);
  const daysBack = (count: number) => {
    const midnight = new Date(now);
    midnight.setHours(0, 0, 0, 0);
    // Stepping by calendar days, not by 24 hours, keeps this at the start of a day when the clocks
    // change.
    return midnight.setDate(midnight.getDate() - count);
  };
  if (day >= daysBack(0)) return 'Today';
  if (day >= daysBack(1)) return 'Yesterday';
  // If today is the 14th, the 13th is "Yesterday", the 12th back to the 7th is "This Week", and
  // the 6th is "Earlier". A day after today counts as "Today".
  return day >= daysBack(7) ? 'This Week' : 'Earlier';
}

const NOTIF_TYPE_ROUTES = new Map<string, RouteTarget>([
  ['challenge', 'quick-play'],
  ['test', 'test'],
  ['reward', 'rewards'],
  ['streak', 'rewards'],
  ['referral', 'referral'],
  ['gift', 'gifts-hub'],
  ['order', 'wallet'],
  ['milestone', 'profile'],
  ['battle', 'battles'],
  ['system', 'home'],
  ['task', 'tasks'],
  ['money', 'wallet'],
  ['badge', 'badges'],
  ['account', 'profile'],
  ['warn', 'tasks'],
]);

/** Opens the page that the notification is about, or else the page for its type. */
export const openerFor = ({
  url,
  notification_type,
}: InboxNotification): ((go: Navigate) => void) =>
  pageOpener(url) ?? ((go) => go((NOTIF_TYPE_ROUTES.get(notification_type) ?? 'home') as 'home'));

export const NOTIF_TABS = [
  { key: 'all', label: 'All' },
  { key: 'task', label: 'Tasks' },
  { key: 'money', label: 'Money' },
  { key: 'challenge', label: 'Quizzes' },
  { key: 'badge', label: 'Badges' },
  { key: 'account', label: 'Account' },
] as const;

export type Tab = (typeof NOTIF_TABS)[number]['key'];

export interface Filter {
  tab: Tab;
  isUnreadOnly: boolean;
  search: string;
}

export const NO_FILTER: Filter = { tab: 'all', isUnreadOnly: false, search: '' };

interface InboxRow {
  item: InboxNotification;
  /** Whether the notification is the first or last one of its day. */
  isFirst: boolean;
  isLast: boolean;
}

/** Returns the notifications that match the filter, grouped by day. */
export function filterRows(
  notifications: readonly InboxNotification[],
  filter: Filter,
): InboxRow[] {
  const { tab, isUnreadOnly } = filter;
  // Trimming makes a search of just spaces match everything. Title and message are joined by a
  // space, so "paid 50" finds the title "Task paid" with the message "50 coins".
  const query = filter.search.trim().toLowerCase();
  const matches = notifications.filter(
    (item) =>
      (tab === 'all' || item.notification_type === tab) &&
      !(isUnreadOnly && item.is_read) &&
      `${item.title} ${item.message}`.toLowerCase().includes(query),
  );
  // Walking the fixed list of groups puts today first, whatever the input order; within a group
  // the input order stays. Groups without matches add nothing.
  return DATE_GROUPS.flatMap((group) => {
    const dayItems = matches.filter(({ date_group }) => date_group === group);
    // The ends are found after filtering, so they fit the visible rows; a single match is both
    // first and last.
    return dayItems.map((item, index) => ({
      item,
      isFirst: index === 0,
      isLast: index === dayItems.length - 1,
    }));
  });
}

export const countUnread = (notifications: readonly InboxNotification[], type?: string): number =>
  notifications.filter((one) => !one.is_read && (!type || one.notification_type === type)).length;
