/*
 * Stores the notifications of all members in one list and serves them to two inboxes. Other code
 * adds entries with `notify` or `notifyOnce`, and later marks them read, ends their deadlines or
 * deletes them. The newer inbox and the unread count read through `inboxOf`, which hides what the
 * member has turned off; the older inbox reads through `notificationsOf`, which hides nothing.
 * Both return the stored entries themselves, so setting `read` on one shows in either inbox.
 * Switches are applied on reading, so turning one on again brings back notifications that arrived
 * meanwhile.
 */
import { area, type Past } from '@/local-server/kernel/area';
import { DAY, timeSpan } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import { choiceParam, idParam, pageParams } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { roundedAgo } from '@/utils/dates';
import { toServerTime } from '@/utils/time';
import { type NoticeSwitch, switchesOf } from './preferences/switches';

/**
 * A new kind also needs an entry in `TYPES`, which the compiler demands. Without one in `SWITCHES`
 * or `KIND_SWITCHES` it can't be turned off by kind, and the newer inbox gets it as `system`.
 */
export const KINDS = [
  'diamond',
  'offer',
  'redemption',
  'quiz',
  'pool',
  'course',
  'certification',
  'invitation',
  'order',
  'shop_order',
  'work',
  'work_review',
  'follow',
  'answer',
  'peer_task',
  'dare',
  'spill',
  'ticket',
  'money',
  'system',
] as const;

export type NotificationKind = (typeof KINDS)[number];

/**
 * The kinds that members can turn off. Notifications about the account and its security always
 * arrive.
 */
const SWITCHES = [
  ['diamond', 'Diamonds earned and received'],
  ['offer', 'New offers near you'],
  ['redemption', 'Redemptions'],
  ['quiz', 'Quizzes'],
  ['course', 'Courses'],
  ['certification', 'Agent certification'],
] as const;

/** The types that the older inbox uses, and the pages that notifications open there. */
const TYPES: Record<NotificationKind, { type: string; url?: string }> = {
  diamond: { type: 'reward', url: '/community-wallet' },
  offer: { type: 'gift', url: '/community-merchants' },
  redemption: { type: 'order', url: '/community-history' },
  quiz: { type: 'challenge', url: '/community-quizzes' },
  pool: { type: 'challenge', url: '/pools' },
  course: { type: 'test', url: '/community-courses' },
  certification: { type: 'badge', url: '/community-certification' },
  invitation: { type: 'account', url: '/merchant-staff-invite' },
  order: { type: 'order', url: '/community-orders' },
  shop_order: { type: 'order', url: '/merchant-orders' },
  work: { type: 'task', url: '/my-tasks' },
  work_review: { type: 'task', url: '/review-submissions' },
  follow: { type: 'account', url: '/friends' },
  answer: { type: 'account', url: '/discussions' },
  peer_task: { type: 'task', url: '/community-tasks' },
  dare: { type: 'system', url: '/my-dares' },
  spill: { type: 'system', url: '/spills' },
  ticket: { type: 'account', url: '/support-tickets' },
  money: { type: 'money', url: '/wallet' },
  system: { type: 'system' },
};

interface Notification {
  id: number;
  userId: number;
  kind: NotificationKind;
  title: string;
  body: string;
  at: number;
  read: boolean;
  /** Until when the member has to act. */
  dueAt?: number;
  /** The id of the record that the member has to act on. */
  about?: number;
  /** The page that it opens, instead of the usual one for its kind. */
  url?: string;
  /**
   * The switches that turn it off, instead of those for its kind. If this is empty, it always
   * arrives.
   */
  switchNames?: readonly NoticeSwitch[];
}

declare module '@/local-server/kernel/world' {
  interface State {
    notifications: {
      list: Notification[];
      /**
       * Holds only what is turned off: no entry means that the kind is on.
       */
      off: { userId: number; kind: NotificationKind }[];
    };
  }
}

/** Puts a member's words in quotation marks, which the words themselves can't close. */
export const quoted = (words: string): string => `“${words.replace(/["“”„]/g, '’')}”`;

/**
 * Stores the notification whatever the member's switches say, since they are applied on reading.
 * The list stays in order of arrival.
 */
export function notify(
  world: World,
  userId: number,
  kind: NotificationKind,
  title: string,
  body = '',
  options: Pick<Notification, 'dueAt' | 'about' | 'url' | 'switchNames'> = {},
): void {
  const id = newId(world);
  const at = world.now();
  const notification = { id, userId, kind, title, body, at, read: false, ...options };
  world.state.notifications.list.push(notification);
}

/**
 * Notifies a member about something that others can do again and again: only once, until the member
 * has read it.
 */
export function notifyOnce(...args: Parameters<typeof notify>): void {
  // The kind is skipped on purpose: two notifications count as the same if title and body match,
  // whatever their kind or options.
  const [world, userId, , title, body = ''] = args;
  // Looks through hidden notifications too. Otherwise a member who has turned the kind off would
  // collect a new copy each time.
  const hasUnread = notificationsOf(world, userId).some(
    (entry) => !entry.read && entry.title === title && entry.body === body,
  );
  if (!hasUnread) notify(...args);
}

/** Marks notifications with this title as read, because the member has seen the news elsewhere. */
export function markRead(world: World, userId: number, title: string): void {
  // The title must match exactly, and all entries with it are marked, whatever their body. A title
  // with a name or number in it has to be built just as it was for `notify`.
  for (const entry of world.state.notifications.list) {
    if (entry.userId === userId && entry.title === title) entry.read = true;
  }
}

/** Deletes notifications about something that no longer exists. */
export const deleteNotifications = (
  world: World,
  userId: number,
  isGone: (entry: Notification) => boolean,
): void => removeNotifications(world, notificationsOf(world, userId).filter(isGone));

/** Removes the deadline from notifications about a record, because somebody has acted on it. */
export function removeDeadline({ state }: World, subjectId: number): void {
  // Covers every member who was told about the record. Only the id is compared, so records of
  // different sorts must not share one. Without `dueAt`, the older inbox no longer shows an action
  // or the time left.
  for (const entry of state.notifications.list) if (entry.about === subjectId) delete entry.dueAt;
}

/**
 * The switches for each kind. Notifications of other kinds, such as payouts and decisions on work,
 * always arrive.
 */
const KIND_SWITCHES: Partial<Record<NotificationKind, readonly NoticeSwitch[]>> = {
  quiz: ['inapp_quiz_results'],
  certification: ['inapp_achievements', 'notif_badges'],
  follow: ['inapp_friend_activity'],
  answer: ['inapp_friend_activity'],
  offer: ['inapp_promotions'],
  dare: ['notif_dares'],
  spill: ['notif_spills'],
};

/**
 * Returns the member's notifications, without the kinds that are turned off. The bell and the inbox
 * use the same ones.
 */
function inboxOf(world: World, userId: number): Notification[] {
  const { list, off } = world.state.notifications;
  // There are two ways to turn something off: by kind, in `off`, and by the named switches read
  // below. A notification has to pass both.
  const hiddenKinds = off.filter((entry) => entry.userId === userId).map((entry) => entry.kind);
  const switches = {
    ...switchesOf(world, userId, 'notification'),
    ...switchesOf(world, userId, 'activity'),
  };
  // An empty `switchNames` wins over everything, even a kind that is off. Otherwise each named
  // switch must not be false, and an unknown one counts as on. A certification is hidden if either
  // `inapp_achievements` or `notif_badges` is off, while `work` has no switches and passes.
  const isShown = ({ kind, switchNames }: Notification) =>
    switchNames?.length === 0 ||
    (!hiddenKinds.includes(kind) &&
      (switchNames ?? KIND_SWITCHES[kind] ?? []).every((name) => switches[name] !== false));
  // `filter` makes a new array, so sorting it leaves the stored list alone. Entries of the same
  // moment go by id, so the one added last comes first.
  return list
    .filter((entry) => entry.userId === userId && isShown(entry))
    .sort((a, b) => b.at - a.at || b.id - a.id);
}

/** The real backend sends all other kinds as `system`. */
const hasSwitch = (kind: NotificationKind): boolean => SWITCHES.some(([name]) => name === kind);

function inboxReply(world: World, userId: number) {
  const notifications = inboxOf(world, userId).map((entry) => {
    const { id, title, body, at, read, url } = entry;
    // A `quiz` keeps its kind, but a `pool` becomes `system`, because it isn't in `SWITCHES`. The
    // stored kind is still passed to `extraFields`.
    const kind = hasSwitch(entry.kind) ? entry.kind : 'system';
    const extras = extraFields({ kind: entry.kind, url });
    return { id, kind, title, body, created_at: toServerTime(at), read, ...extras };
  });
  return { success: true, notifications };
}

/** Returns all of the member's notifications. The older inbox ignores what is turned off. */
const notificationsOf = ({ state }: World, userId: number): Notification[] =>
  state.notifications.list
    .filter((entry) => entry.userId === userId)
    .sort((a, b) => b.at - a.at || b.id - a.id);

function olderEntry(notification: Notification, now: number) {
  const { id, kind, title, body, at, read, dueAt } = notification;
  // The notification's own page replaces the usual one. Without either, as for a plain `system`
  // notification, `url` is undefined.
  const { type, url } = { ...TYPES[kind], ...(notification.url && { url: notification.url }) };
  // A deadline that is exactly now has passed. The entry then stays in the inbox, but without an
  // action or a label.
  const isDue = dueAt !== undefined && dueAt > now;
  return {
    id,
    title,
    message: body,
    notification_type: type,
    url,
    created: toServerTime(at),
    time_ago: roundedAgo(at, now),
    is_read: read,
    is_action: isDue,
    due_label: isDue ? `${timeSpan(dueAt - now)} left` : '',
  };
}

/**
 * Searches only the member's own entries, so somebody else's id gets the same refusal as one that
 * doesn't exist. Returns the stored entry, which callers may change.
 */
function ownNotification(world: World, userId: number, id: number): Notification {
  const notification = notificationsOf(world, userId).find((entry) => entry.id === id);
  if (!notification) throw new Refusal('not_found', 'This notification is no longer available.');
  return notification;
}

function removeNotifications({ state }: World, goneEntries: readonly Notification[]): void {
  const { notifications } = state;
  // Compares by identity, so callers must pass entries taken from the list; copies with equal
  // fields would remove nothing. The array is replaced, so a reference to the old one goes stale.
  notifications.list = notifications.list.filter((entry) => !goneEntries.includes(entry));
}

function switchesReply(world: World, userId: number) {
  const { off } = world.state.notifications;
  const kinds = SWITCHES.map(([kind, label]) => {
    // Reflects `off` alone. A kind can be enabled here and still be hidden by one of its named
    // switches.
    const isEnabled = !off.some((entry) => entry.userId === userId && entry.kind === kind);
    return { kind, label, enabled: isEnabled };
  });
  return { success: true, kinds };
}

const rpcRoutes: RpcRoutes = {
  '/notifications/unread-count': member(({ world, caller }) => ({
    success: true,
    count: inboxOf(world, caller.id).filter((entry) => !entry.read).length,
  })),

  '/api/v1/community/notifications': member(({ world, caller }) => inboxReply(world, caller.id)),

  '/api/v1/community/notifications/read-all': member(({ world, caller }) => {
    // Marks only what this inbox shows. Hidden notifications stay unread and appear that way if
    // their switch is turned on again.
    for (const entry of inboxOf(world, caller.id)) entry.read = true;
    return inboxReply(world, caller.id);
  }),

  '/api/v1/community/notifications/prefs': member(({ world, caller }) =>
    switchesReply(world, caller.id),
  ),

  '/api/v1/community/notifications/prefs/set': member(({ world, caller }, params) => {
    const kind = choiceParam(
      params,
      'kind',
      SWITCHES.map(([name]) => name),
    );
    const { notifications } = world.state;
    // Removing the old entry first is all it takes to turn a kind on, and it keeps a second "off"
    // from adding a duplicate.
    notifications.off = notifications.off.filter(
      (entry) => entry.userId !== caller.id || entry.kind !== kind,
    );
    // Any falsy value turns the kind off, and so does leaving `enabled` out.
    if (!params.enabled) notifications.off.push({ userId: caller.id, kind });
    return switchesReply(world, caller.id);
  }),

  '/notifications/dropdown': member(({ world, caller }, params) => {
    const { limit } = pageParams(params, 20);
    // The list is already latest first, so the slice keeps the newest. A limit of 500 is cut to
    // 100.
    const newest = notificationsOf(world, caller.id).slice(0, Math.min(limit, 100));
    return { success: true, notifications: newest.map((entry) => olderEntry(entry, world.now())) };
  }),

  '/notifications/mark-read': member(({ world, caller }, params) => {
    ownNotification(world, caller.id, idParam(params, 'notification_id')).read = true;
    return { success: true };
  }),

  '/notifications/mark-all-read': member(({ world, caller }) => {
    // Unlike `read-all` above, this includes notifications that the newer inbox hides.
    for (const entry of notificationsOf(world, caller.id)) entry.read = true;
    return { success: true };
  }),

  '/notifications/delete': member(({ world, caller }, params) => {
    // An id that is already gone, or belongs to somebody else, matches nothing, and the request
    // still succeeds. Deleting twice is therefore harmless.
    const id = idParam(params, 'notification_id');
    removeNotifications(
      world,
      notificationsOf(world, caller.id).filter((entry) => entry.id === id),
    );
    // Has to be read again after the removal. It counts hidden notifications too, so it can be
    // higher than the number from `unread-count`.
    const unread = notificationsOf(world, caller.id).filter(({ read }) => !read);
    return { success: true, unread_count: unread.length };
  }),

  '/notifications/delete-read': member(({ world, caller }) => {
    removeNotifications(
      world,
      notificationsOf(world, caller.id).filter(({ read }) => read),
    );
    return { success: true };
  }),
};

/**
 * Prepares a notification for member 11. `dueIn` is a span in milliseconds, counted from the
 * world's clock when the entry runs, not when this list is built. Leaving it out, or 0, means no
 * deadline.
 */
const pastNotice = (
  daysAgo: number,
  kind: NotificationKind,
  title: string,
  body: string,
  dueIn?: number,
): Past => [
  daysAgo,
  (world) => notify(world, 11, kind, title, body, dueIn ? { dueAt: world.now() + dueIn } : {}),
];

export default area({
  seed: () => ({ notifications: { list: [], off: [] } }),
  past: [
    pastNotice(3, 'system', 'New sign-in', 'Your account was opened on another phone.'),
    pastNotice(2.5, 'quiz', 'New quiz: Counties of Kenya', 'One diamond for every right answer.'),
    pastNotice(2, 'course', 'Your next lesson is waiting', 'Setting a fair price'),
    [
      1,
      ({ state }) => {
        // Marks everything in the list so far, for all members. Played from the oldest on, this
        // leaves the three notices above read and the offer from 0.8 days ago unread.
        for (const notice of state.notifications.list) notice.read = true;
      },
    ],
    pastNotice(
      0.8,
      'offer',
      'KSh 400 off at Nyota Hair & Beauty',
      '“Knotless braids”, for 60 diamonds.',
      3 * DAY,
    ),
  ],
  rpcRoutes,
});
