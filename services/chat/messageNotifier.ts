import { AppState } from 'react-native';
import { forThisAccount } from '@/api/account';
import { api } from '@/api/backend';
import { getChatIdentity, isMuted, type LiveMessage } from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import { readCommunity } from '@/api/community';
import {
  allowNotifications,
  notifyOfMessage,
  prepareMessageNotifications,
} from '@/platform/notifications';
import { AccountStore } from '@/services/accountStore';
import { record } from '@/utils/json';
import { unread } from './unread';

const MAX_BODY_LENGTH = 160;

let hasStarted = false;
let preparation: Promise<unknown> | undefined;

/** Notifies the member of every new message that isn't on the screen, until the app ends. */
export function startMessageNotifications(): void {
  if (hasStarted) return;
  hasStarted = true;
  // The permission is asked for with the first chat connection, once in a run.
  chatSocket.on('connection:ready', () => {
    // The member may have changed the setting on another phone.
    forgetNotificationChoice();
    preparation ??= Promise.allSettled([prepareMessageNotifications(), allowNotifications()]);
  });
  chatSocket.on('chat:message:new', (message) => {
    notify(message).catch(() => undefined);
  });
}

/**
 * Sets the conversation on the screen, if any. Its messages cause no notifications, and don't count
 * as unread.
 */
export const setOpenConversation = (id: string | undefined): void => unread.setOpenConversation(id);

/**
 * Whether the member wants notifications of messages. Loaded for the first message, and again after
 * a change.
 */
const cachedChoice = new AccountStore<Promise<boolean> | undefined>(undefined);

export const forgetNotificationChoice = (): void => cachedChoice.set(undefined);

async function readChoice(): Promise<boolean> {
  const [settings, preferences] = await Promise.all([
    readCommunity('settings', 'your settings'),
    api.getNotificationPrefs(),
  ]);
  const { notification, activity } = record(preferences);
  const { dnd_enabled } = { ...record(notification), ...record(activity), ...preferences };
  const { messageNotifications, pushNotifications } = settings;
  return messageNotifications !== 'none' && pushNotifications !== false && dnd_enabled !== true;
}

function isNotificationWanted(): Promise<boolean> {
  const cached = cachedChoice.get();
  if (cached) return cached;
  const choice = readChoice().catch(() => {
    // If the setting can't be loaded, notify the member: missing a message would be worse.
    forgetNotificationChoice();
    return true;
  });
  cachedChoice.set(choice);
  return choice;
}

const isOnScreen = ({ conversationId }: LiveMessage): boolean =>
  unread.isOpen(conversationId) && AppState.currentState !== 'background';

async function isNews(message: LiveMessage): Promise<boolean> {
  if (isOnScreen(message)) return false;
  await preparation;
  const { userId } = await getChatIdentity();
  if (String(message.senderId) === String(userId)) return false;
  if (await isMuted(message.conversationId)) return false;
  return (await isNotificationWanted()) && !isOnScreen(message);
}

async function notify(message: LiveMessage): Promise<void> {
  // The member may sign out while the permission is still being asked for.
  if (!(await forThisAccount(isNews(message)))) return;
  const { conversationId, senderName, type, body } = message;
  await notifyOfMessage({
    title: senderName || 'New message',
    body: type === 'image' ? '📷 Photo' : (body ?? '').slice(0, MAX_BODY_LENGTH),
    data: { type: 'chat', conversationId: String(conversationId ?? '') },
  });
}
