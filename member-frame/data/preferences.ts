/*
 * Reads and saves the member's community settings. Both the read and the save map the reply with
 * `toPreferences`, so callers can replace what they hold with either result.
 */
import { callCommunity, readCommunity, requireData } from '@/api/community';
import { maybeFlag, maybeTextFrom, recordOf } from '@/api/fields';
import { forgetNotificationChoice } from '@/services/chat/messageNotifier';

/** The member's settings for chats, and for who can find them. */
export type CommunityPreferences = ReturnType<typeof toPreferences>;

const toPreferences = recordOf({
  profileVisibility: maybeTextFrom('profileVisibility'),
  showInDiscovery: maybeFlag('showInDiscovery'),
  showLocation: maybeTextFrom('showLocation'),
  showOnlineStatus: maybeFlag('showOnlineStatus'),
  whoCanMessage: maybeTextFrom('whoCanMessage'),
  messageNotifications: maybeTextFrom('messageNotifications'),
  pushNotifications: maybeFlag('pushNotifications'),
  emailNotifications: maybeFlag('emailNotifications'),
});

const SETTINGS = 'your settings';

export const getPreferences = async () =>
  toPreferences(await requireData(readCommunity('settings', SETTINGS), SETTINGS));

/** Saves the changed settings and returns all of them. */
export async function updatePreferences(changes: CommunityPreferences) {
  const saved = toPreferences(await callCommunity('settings/update', SETTINGS, changes));
  // Runs only after the save has succeeded and its reply was mapped. If either step throws, this
  // line isn't reached, and the notification choice isn't forgotten for a change that failed.
  forgetNotificationChoice();
  return saved;
}
