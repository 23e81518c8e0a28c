import { useState } from 'react';
import { sendAttachment } from '../../../api/chat';
import { dropCopy } from '../../../platform/fileCopy';
import type { LocalFile } from '../../../platform/types';
import { bvAlert } from '../../../services/alert';
import { clientId, type OpenConversation } from '../../../services/conversation';
import { messageOf } from '../../../utils/failure';

export interface Upload extends LocalFile {
  caption?: string;
  durationMs?: number;
}

/** Sends the member's files into a conversation, one after the other. */
export function useUploads(conversation: OpenConversation) {
  const [running, setRunning] = useState(0);

  /** Gives why the file didn't arrive, or nothing when it did. */
  async function send(file: Upload, clientMessageId: string): Promise<string | undefined> {
    setRunning((count) => count + 1);
    try {
      const request = { ...file, conversationId: conversation.id, clientMessageId };
      conversation.take(await sendAttachment(request));
      return undefined;
    } catch (error) {
      // Only the answer may have been lost.
      return conversation.has(clientMessageId) ? undefined : messageOf(error);
    } finally {
      setRunning((count) => count - 1);
    }
  }

  /** A batch; the banner tells how it went. Gives the names of those that didn't arrive. */
  async function pushMany(files: (Upload & { name: string })[]): Promise<string[]> {
    if (isDemo(conversation)) return files.map(({ name }) => name);
    const lost: string[] = [];
    let problem: string | undefined;
    for (const { name, ...file } of files) {
      const failure = await send(file, name);
      if (failure) lost.push(name);
      problem ??= failure;
      void forget(file);
    }
    const sent = files.length - lost.length;
    const count = `Sent ${sent} of ${files.length}. Tap the others again to retry.`;
    conversation.say(lost.length > 0 && files.length > 1 ? count : problem, lost);
    return lost;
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
    bvAlert('Not sent', problem, [
      { text: 'Cancel', style: 'cancel', onPress: () => void forget(file) },
      { text: 'Try again', onPress: () => void pushVoice(file, clientMessageId) },
    ]);
  }

  return { uploading: running > 0, pushMany, pushVoice };
}

/** What a member sent privately must not pile up on the phone. */
export const forget = ({ uri }: Pick<Upload, 'uri'>): Promise<void> =>
  dropCopy(uri).catch(() => undefined);

function isDemo({ id }: OpenConversation): boolean {
  if (!id) bvAlert('Demo thread', 'Open a chat from your inbox to send a file.');
  return !id;
}
