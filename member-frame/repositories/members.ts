/*
 * Serves the member's own data: the profile summary, the notifications and the settings for them.
 * Marking all as read and changing a setting return a list, converted in the same way as when it
 * is fetched, so a caller can replace what it shows with the answer.
 */
import { api } from '../../api/backend';
import { readProfile } from '../../services/me';
import { listOf } from '../records/fields';
import { toMemberSummary, toNotification, toNotificationPref } from '../records/members';
import { unwrap } from './unwrap';

const notificationsOf = listOf('notifications', toNotification);
const prefsOf = listOf('kinds', toNotificationPref);

export const memberRepository = {
  me: async () => toMemberSummary(unwrap(await readProfile())),
  notifications: async () => notificationsOf(unwrap(await api.communityNotifications())),
  markAllRead: async () => notificationsOf(unwrap(await api.communityNotificationsReadAll())),
  notificationPrefs: async () => prefsOf(unwrap(await api.communityNotificationPrefs())),
  async setNotificationPref(kind: string, enabled: boolean) {
    return prefsOf(unwrap(await api.communityNotificationPrefSet(kind, enabled)));
  },
};
