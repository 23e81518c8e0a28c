import { useEffect } from 'react';
import { type Readable, useStore } from '../utils/store';
import type { ThreadMessage } from './threadMessage';
import { unanswered } from './unanswered';

interface Draft {
  text: string;
  /** The message out of which it came back, which may have arrived all the same. */
  from?: { name: string; text: string };
}

const EMPTY: Draft = { text: '' };

interface Conversation extends Readable<unknown> {
  id: string;
  /** Whether the server's copy of an own message is there. */
  has(name: string): boolean;
}

const draftIn = (all: ReturnType<typeof unanswered.store.get>, name: string): Draft =>
  (all[name] as Draft | undefined) ?? EMPTY;

const draftOf = ({ clientMessageId: name = '', text }: ThreadMessage): Draft => ({
  text,
  from: { name, text },
});

/**
 * What the member is writing in a conversation. It is there again for members who look something up
 * in another app, which may end this one, or lend the phone to somebody. What is `unsent` stands in
 * an empty field.
 */
export function useDraft(conversation: Conversation, unsent?: ThreadMessage) {
  const name = unanswered.nameOf(`draft ${conversation.id}`);
  const typed = useStore(unanswered.store, (all) => draftIn(all, name));
  const { text, from } = unsent && !typed.text ? draftOf(unsent) : typed;
  const isSame = from?.text === text;
  const arrived = useStore(conversation, () => isSame && conversation.has(from.name));
  const set = (draft: Draft) => void unanswered.keep(name, draft.text ? draft : undefined);
  useEffect(() => {
    if (arrived) void unanswered.keep(name, undefined);
  }, [arrived, name]);

  /** Empties the field for a message. The answer puts the text back when that wasn't sent. */
  function lend(): (from: string) => void {
    const lent = text.trim();
    set(EMPTY);
    return (sent) => {
      const since = draftIn(unanswered.store.get(), name).text.trim();
      set({ text: since ? `${lent}\n${since}` : lent, from: { name: sent, text: lent } });
    };
  }
  // A member who empties the field writes something else.
  const setDraft = (typed: string) => set({ text: typed, from: typed ? from : undefined });
  return { draft: text, from: from?.name, setDraft, lend };
}
