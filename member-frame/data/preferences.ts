import { ask, readWhole } from '../../api/community';

/** The member's choices about chats and about being found, under the names that the service gives. */
export interface CommunityPreferences {
  profileVisibility?: string;
  showInDiscovery?: boolean;
  showLocation?: string;
  showOnlineStatus?: boolean;
  whoCanMessage?: string;
  messageNotifications?: string;
  pushNotifications?: boolean;
  emailNotifications?: boolean;
}

export const getPreferences = () => readWhole<CommunityPreferences>('settings', 'your settings');

/** Takes the settings that change and gives all of them. */
export const updatePreferences = (changes: CommunityPreferences) =>
  ask<CommunityPreferences>('settings/update', 'your settings', changes);
