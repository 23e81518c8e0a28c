import { useEffect, useRef } from 'react';
import { account } from '../../../api/account';
import { sendAttachment } from '../../../api/chat';
import { dropCopy } from '../../../platform/fileCopy';
import { guardPage } from '../../../platform/pageGuard';
import type { LocalFile } from '../../../platform/types';
import { bvAlert } from '../../../services/alert';
import { attachmentCopy, willSend } from '../../../services/attachments';
import type { OpenConversation, Recorded } from '../../../services/conversation';
import type { ThreadMessage } from '../../../services/threadMessage';
import { FILE, unanswered } from '../../../services/unanswered';
import { unread } from '../../../services/unread';
import { mayBeDone, messageOf } from '../../../utils/failure';
import { useStore } from '../../../utils/store';

export interface Upload extends LocalFile {
  caption?: string;
  durationMs?: number;
}

type Named = Upload & { name: string };

const placeOf = ({ id }: OpenConversation) => `${FILE}${id} `;
const nameOf = (conversation: OpenConversation, clientMessageId: string) =>
  unanswered.nameOf(placeOf(conversation) + clientMessageId);

/** Sends the member's files into a conversation, one after the other. */
export function useUploads(conversation: OpenConversation) {
  const uploading = useStore(unanswered.underWay, (names) =>
    unanswered.isSending(placeOf(conversation), names),
  );
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  /**
   * A batch; the banner tells how it went, or an alert when the chat was left meanwhile. Gives the
   * names of those that didn't arrive.
   */
  async function pushMany(files: Named[]): Promise<string[]> {
    if (isDemo(conversation)) return namesOf(files);
    const sender = account.count();
    const lost: Named[] = [];
    let problem: unknown;
    for (const named of files) {
      const { name, ...file } = named;
      const failure = await send(conversation, file, name);
      if (account.count() !== sender) {
        // Whoever signed in since must not send the rest as their own.
        for (const left of files) void forget(left);
        return namesOf(files.slice(files.indexOf(named)));
      }
      if (failure) lost.push(named);
      else void forget(file);
      problem ??= failure;
    }
    const sent = files.length - lost.length;
    const count = lost.length > 0 && files.length > 1 ? `Sent ${sent} of ${files.length}. ` : '';
    const names = namesOf(lost);
    if (problem && !isOpen.current) {
      const giveUp = () => {
        for (const file of lost) void forget(file);
      };
      bvAlert(mayBeDone(problem) ? 'No answer yet' : 'Not sent', count + messageOf(problem), [
        { text: 'Cancel', style: 'cancel', onPress: giveUp },
        { text: 'Try again', onPress: () => void pushMany(lost) },
      ]);
    } else {
      for (const file of lost) void forget(file);
      conversation.say(
        count ? `${count}Tap the others again to retry.` : messageOf(problem),
        names,
      );
    }
    return names;
  }

  async function pushVoice(recorded: Recorded, isSent: boolean): Promise<void> {
    if (isDemo(conversation)) return;
    const note = await conversation.keep(recorded);
    if (isSent) await sendNote(conversation, note);
  }

  return { uploading, pushMany, pushVoice };
}

/** Gives why the file didn't arrive, or nothing when it did. */
async function send(
  conversation: OpenConversation,
  file: Upload,
  clientMessageId: string,
): Promise<unknown> {
  const work = async () => {
    const request = { ...file, conversationId: conversation.id, clientMessageId };
    const isShown = isShownHere(file);
    if (isShown) willSend(clientMessageId, file.uri);
    const message = await sendAttachment(request);
    conversation.take(message);
    // The file itself goes next.
    if (isShown && message.attachment) {
      await attachmentCopy(message.attachment.id).catch(() => undefined);
    }
  };
  const name = nameOf(conversation, clientMessageId);
  guardPage(name, true);
  try {
    await unanswered.sending(name, work);
    return undefined;
  } catch (error) {
    // Only the answer may have been lost.
    return conversation.has(clientMessageId) ? undefined : error;
  } finally {
    guardPage(name, false);
  }
}

/** Sends what was recorded. It stays on the list until it has arrived or the member deletes it. */
export async function sendNote(conversation: OpenConversation, note: ThreadMessage): Promise<void> {
  const { id, clientMessageId = '', attachment } = note;
  if (!attachment || unanswered.underWay.get().has(nameOf(conversation, clientMessageId))) return;
  const { fileName = '', mimeType = '', durationMs } = attachment;
  const become = (news: Partial<ThreadMessage>) => conversation.patch((one) => one.id === id, news);
  become({ failed: false });
  const problem = await attachmentCopy(id).then(
    (uri) => send(conversation, { uri, fileName, mimeType, durationMs }, clientMessageId),
    (error: unknown) => error,
  );
  if (!problem) {
    conversation.say(undefined);
    return;
  }
  become({ failed: true, mayHaveArrived: mayBeDone(problem) });
  if (unread.isOpen(Number(conversation.id)))
    conversation.say(messageOf(problem), [clientMessageId]);
  else bvAlert('Your voice note waits in its chat', messageOf(problem));
}

/** Other files are only ever saved for other apps. */
const isShownHere = ({ mimeType }: Upload): boolean => /^(image|audio)\//.test(mimeType ?? '');

const namesOf = (files: Named[]): string[] => files.map(({ name }) => name);

/** What a member sent privately must not pile up on the phone. */
export const forget = ({ uri }: Pick<Upload, 'uri'>): Promise<void> =>
  dropCopy(uri).catch(() => undefined);

function isDemo({ id }: OpenConversation): boolean {
  if (!id) bvAlert('Demo thread', 'Open a chat from your inbox to send a file.');
  return !id;
}
