import { useEffect, useRef } from 'react';
import { account } from '../../../api/account';
import { sendAttachment } from '../../../api/chat';
import { dropCopy } from '../../../platform/fileCopy';
import { guardPage } from '../../../platform/pageGuard';
import type { LocalFile } from '../../../platform/types';
import { bvAlert } from '../../../services/alert';
import { attachmentCopy, willSend } from '../../../services/attachments';
import { clientId, type OpenConversation } from '../../../services/conversation';
import { FILE, unanswered } from '../../../services/unanswered';
import { mayBeDone, messageOf } from '../../../utils/failure';
import { useStore } from '../../../utils/store';

export interface Upload extends LocalFile {
  caption?: string;
  durationMs?: number;
}

type Named = Upload & { name: string };

/** Sends the member's files into a conversation, one after the other. */
export function useUploads(conversation: OpenConversation) {
  const own = `${FILE}${conversation.id} `;
  const uploading = useStore(unanswered.underWay, (names) => unanswered.isSending(own, names));
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  /** Gives why the file didn't arrive, or nothing when it did. */
  async function send(file: Upload, clientMessageId: string): Promise<unknown> {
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
    const name = unanswered.nameOf(own + clientMessageId);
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
      const failure = await send(file, name);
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
    const count = lost.length > 0 && files.length > 1 && `Sent ${sent} of ${files.length}.`;
    const names = namesOf(lost);
    if (problem && !isOpen.current) {
      const giveUp = () => {
        for (const file of lost) void forget(file);
      };
      offerAgain(problem, () => void pushMany(lost), giveUp, count);
    } else {
      for (const file of lost) void forget(file);
      conversation.say(
        count ? `${count} Tap the others again to retry.` : messageOf(problem),
        names,
      );
    }
    return names;
  }

  /** A recording can't be picked again, so it is kept until it arrived or the member gives it up. */
  async function pushVoice(file: Upload, clientMessageId = clientId('m')): Promise<void> {
    if (isDemo(conversation)) return;
    const problem = await send(file, clientMessageId);
    if (!problem) {
      conversation.say(undefined);
      void forget(file);
      return;
    }
    const again = () => void pushVoice(file, clientMessageId);
    // A tap beside the first question gives it up, too.
    const askFirst = () =>
      bvAlert('Delete the recording?', undefined, [
        { text: 'Try again', style: 'cancel', onPress: again },
        { text: 'Delete', style: 'destructive', onPress: () => void forget(file) },
      ]);
    offerAgain(problem, again, askFirst);
  }

  return { uploading, pushMany, pushVoice };
}

/** Other files are only ever saved for other apps. */
const isShownHere = ({ mimeType }: Upload): boolean => /^(image|audio)\//.test(mimeType ?? '');

function offerAgain(
  problem: unknown,
  again: () => void,
  giveUp: () => void,
  count: string | false = false,
): void {
  const words = [count, messageOf(problem)].filter(Boolean).join(' ');
  bvAlert(mayBeDone(problem) ? 'No answer yet' : 'Not sent', words, [
    { text: 'Cancel', style: 'cancel', onPress: giveUp },
    { text: 'Try again', onPress: again },
  ]);
}

const namesOf = (files: Named[]): string[] => files.map(({ name }) => name);

/** What a member sent privately must not pile up on the phone. */
export const forget = ({ uri }: Pick<Upload, 'uri'>): Promise<void> =>
  dropCopy(uri).catch(() => undefined);

function isDemo({ id }: OpenConversation): boolean {
  if (!id) bvAlert('Demo thread', 'Open a chat from your inbox to send a file.');
  return !id;
}
