import { api } from '@/api/backend';
import { flag, listOf, maybeTextFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { readProfile } from '@/services/me';
import { text, type Wire } from '@/utils/json';
import { rowsIn, unwrap } from './unwrap';

export type MemberSummary = ReturnType<typeof toMemberSummary>;
export type MemberNotification = ReturnType<typeof toNotification>;
export type NotificationPref = ReturnType<typeof toNotificationPref>;

export const toMemberSummary = recordOf({
  name: ({ first_name, last_name, name }) =>
    `${text(first_name).trim()} ${text(last_name).trim()}`.trim() || text(name),
  location: maybeTextFrom('city'),
});

export const toNotification = recordOf({
  id: numberFrom('id'),
  kind: textFrom('kind', 'diamond'),
  title: textFrom('title'),
  body: textFrom('body'),
  /**
   * The page that the notification is about, if it is more exact than the usual page for its
   * `kind`: "/friend-quiz-play?token=…"
   */
  url: textFrom('url'),
  createdAt: textFrom('created_at'),
  read: flag('read'),
});

/** The switch for one kind of notification. The server sends its label. */
const toNotificationPref = recordOf({
  kind: textFrom('kind'),
  label: textFrom('label'),
  enabled: flag('enabled'),
});

const notificationsOf = listOf('notifications', toNotification);
const prefsOf = listOf('kinds', toNotificationPref);

/** Returns the latest notices of the older inbox. */
export const readOlderNotices = async (): Promise<Wire[]> =>
  rowsIn(await api.getNotifications(100), 'notifications');

export const memberRepository = {
  me: async () => toMemberSummary(unwrap(await readProfile())),
  notifications: async () => notificationsOf(unwrap(await api.communityNotifications())),
  markAllRead: async () => notificationsOf(unwrap(await api.communityNotificationsReadAll())),
  notificationPrefs: async () => prefsOf(unwrap(await api.communityNotificationPrefs())),
  async setNotificationPref(kind: string, isEnabled: boolean) {
    return prefsOf(unwrap(await api.communityNotificationPrefSet(kind, isEnabled)));
  },
};
