import { account } from '../api/account';
import { getChatIdentity, isMuted, type LiveMessage } from '../api/chat';
import { chatSocket } from '../api/chatSocket';
import {
  notificationPermission,
  notifyOfMessage,
  prepareMessageNotifications,
} from '../platform/notifications';

const LONGEST_BODY = 160;

let started = false;
let prepared: Promise<unknown> | undefined;
let openConversation: string | undefined;

/** Tells of every new message that the member doesn't see arrive, until the app ends. */
export function startMessageNotifications(): void {
  if (started) return;
  started = true;
  // The permission is asked for with the first chat connection, once in a run.
  chatSocket.on('connection:ready', () => {
    prepared ??= Promise.allSettled([prepareMessageNotifications(), notificationPermission()]);
  });
  chatSocket.on('chat:message:new', (message) => {
    notify(message).catch(() => undefined);
  });
}

/** The conversation on screen, or none. */
export function setOpenConversation(id: string | undefined): void {
  openConversation = id;
}

account.onChange(() => setOpenConversation(undefined));

async function notify(message: LiveMessage): Promise<void> {
  const conversationId = String(message.conversationId ?? '');
  if (openConversation && conversationId === openConversation) return;
  await prepared;
  const { userId } = await getChatIdentity();
  if (String(message.senderId) === String(userId)) return;
  if (await isMuted(conversationId)) return;
  await notifyOfMessage({
    title: message.senderName || 'New message',
    body: message.type === 'image' ? '📷 Photo' : (message.body ?? '').slice(0, LONGEST_BODY),
    data: { type: 'chat', conversationId },
  });
}
