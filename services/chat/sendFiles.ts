import { AccountChanged, account, isResultUnknown } from '@/api/account';
import { sendAttachment } from '@/api/chat';
import { bvAlert } from '@/services/alert';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { loadAttachment, rememberSentFile } from './attachments';
import { type OpenConversation, UNCONFIRMED, type Upload } from './conversation';
import type { ThreadMessage } from './threadMessage';
import { trackSending } from './unsent';

/**
 * Adds files to a chat and sends them. If `isSentNow` is false, they wait until the member asks for
 * it. Calls `onStored` once the files and their captions are stored on the phone.
 */
export async function addFiles(
  conversation: OpenConversation,
  files: readonly Upload[],
  isSentNow = true,
  onStored?: () => void,
): Promise<void> {
  if (!conversation.id) {
    bvAlert('Demo thread', 'Open a chat from your inbox to send a file.');
    return;
  }
  const addedFiles: ThreadMessage[] = [];
  for (const file of files) addedFiles.push(await conversation.addFile(file, !isSentNow));
  onStored?.();
  if (isSentNow) await sendFiles(conversation, addedFiles);
}

/**
 * Sends listed files, one after another. Each stays on the list until it has arrived or the member
 * deletes it.
 */
export async function sendFiles(
  conversation: OpenConversation,
  files: readonly ThreadMessage[],
): Promise<void> {
  const sessionNumber = account.sessionNumber();
  let previous: Promise<unknown> = Promise.resolve();
  const sendInTurn = (file: ThreadMessage) => () => {
    previous = previous.then(() => sendFile(conversation, file, sessionNumber));
    return previous;
  };
  const errors = await Promise.all(
    files.map((file) => trackSending(conversation.id, file, sendInTurn(file))),
  );
  const failedFiles = files.filter((_, index) => errors[index]);
  const isPartlySent = failedFiles.length > 0 && files.length > 1;
  const countText = `Sent ${files.length - failedFiles.length} of ${files.length}.`;
  conversation.showBanner(
    isPartlySent ? `${countText} Tap the others again to retry.` : messageOf(errors[0]),
    failedFiles.map(({ clientMessageId = '' }) => clientMessageId),
  );
}

/** Sends one file. Returns `undefined` if it has arrived, otherwise the error. */
async function sendFile(
  conversation: OpenConversation,
  { id, clientMessageId = '', text, attachment, mayFollow }: ThreadMessage,
  sessionNumber: number,
): Promise<unknown> {
  const { fileName = '', mimeType = '', durationMs } = attachment ?? {};
  try {
    // Another member who signed in meanwhile must not send it as their own.
    if (account.sessionNumber() !== sessionNumber) throw new AccountChanged();
    if (mayFollow !== undefined && !(await conversation.reload())) {
      throw new Unconfirmed(UNCONFIRMED);
    }
    if (conversation.hasArrived(clientMessageId)) return undefined;
    const uri = await loadAttachment(id);
    // The chat shows only photos and audio. Other files are saved for other apps.
    if (/^(image|audio)\//.test(mimeType)) rememberSentFile(clientMessageId, uri);
    await conversation.markSending(clientMessageId);
    const message = await sendAttachment({
      uri,
      fileName,
      mimeType,
      durationMs,
      clientMessageId,
      conversationId: conversation.id,
      caption: text || undefined,
    });
    conversation.addServerCopy({ ...message, clientMessageId });
    return undefined;
  } catch (error) {
    if (!isResultUnknown(error)) {
      conversation.patch((one) => one.id === id, { mayFollow: undefined });
    }
    // The file may have arrived although the reply was lost.
    return conversation.hasArrived(clientMessageId) ? undefined : error;
  }
}
