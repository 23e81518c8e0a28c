import { useEffect, useEffectEvent } from 'react';
import { unfinishedWork } from '@/services/unfinishedWork';
import { type Readable, useStore } from '@/utils/store';
import { additionTo } from '@/utils/typed';
import type { ThreadMessage } from './threadMessage';

interface TextMessage {
  name: string;
  text: string;
}

interface Draft {
  text: string;
  /** The unsent message that the text came from. It may have arrived after all. */
  from?: TextMessage;
}

const EMPTY: Draft = { text: '' };

interface Conversation extends Readable<unknown> {
  id: string;
  /** Whether the list has the server's copy of the member's message. */
  hasArrived(name: string, text: string): boolean;
}

const draftIn = (entries: ReturnType<typeof unfinishedWork.store.get>, name: string): Draft =>
  (entries[name] as Draft | undefined) ?? EMPTY;

const draftOf = ({ clientMessageId: name = '', text }: ThreadMessage): Draft => ({
  text,
  from: { name, text },
});

/**
 * The texts that are being sent now. A text from an earlier run isn't one of them, so it goes back
 * into its field.
 */
const sendingNames = new Set<string>();

/**
 * Returns the text that the member is writing in a conversation. It is stored for each member, as
 * Android may end the app while they use another one, and members share phones. An empty field
 * shows the `unsent` message.
 */
export function useMessageDraft(conversation: Conversation, unsent?: ThreadMessage) {
  const name = unfinishedWork.nameOf(`draft ${conversation.id}`);
  const typedDraft = useStore(unfinishedWork.store, (all) => draftIn(all, name));
  const { text, from } = unsent && !typedDraft.text ? draftOf(unsent) : typedDraft;
  // What the member has written below the unsent message.
  const addition = additionTo(from?.text, text);
  const hasArrived = useStore(
    conversation,
    () =>
      from !== undefined && addition !== undefined && conversation.hasArrived(from.name, from.text),
  );
  const storeDraft = (draft: Draft) =>
    void unfinishedWork.keep(name, draft.text ? draft : undefined);
  const removeArrived = useEffectEvent(() => storeDraft({ text: addition ?? '' }));
  useEffect(() => {
    if (hasArrived) removeArrived();
  }, [hasArrived]);

  const sentName = unfinishedWork.nameOf(`lent ${conversation.id}`);
  const sentMessage = useStore(
    unfinishedWork.store,
    (all) => all[sentName] as TextMessage | undefined,
  );
  const putBack = (message: TextMessage) => {
    void unfinishedWork.keep(sentName, undefined);
    const newText = draftIn(unfinishedWork.store.get(), name).text.trim();
    storeDraft({ text: newText ? `${message.text}\n${newText}` : message.text, from: message });
  };
  const handleLost = useEffectEvent(putBack);
  useEffect(() => {
    if (sentMessage && !sendingNames.has(sentName)) handleLost(sentMessage);
  }, [sentMessage, sentName]);

  /**
   * Empties the field while its message is being sent. The text comes back if that fails, or if the
   * app ends before there is a reply. Call the returned function with the result.
   */
  function clearWhileSending(messageName: string): (isSent: boolean) => void {
    const message = { name: messageName, text: text.trim() };
    sendingNames.add(sentName);
    void unfinishedWork.keep(sentName, message);
    storeDraft(EMPTY);
    return (isSent) => {
      if (isSent) void unfinishedWork.keep(sentName, undefined);
      else putBack(message);
      sendingNames.delete(sentName);
    };
  }
  // What the member writes in an empty field is a new message.
  const setDraft = (newText: string) =>
    storeDraft({ text: newText, from: newText ? from : undefined });
  /** Returns the text as it is now, for work that takes time. */
  const readText = () => draftIn(unfinishedWork.store.get(), name).text.trim();
  return { draft: text, earlierId: from?.name, setDraft, readText, clearWhileSending };
}
