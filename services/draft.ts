import { useEffect } from 'react';
import { account } from '../api/account';
import { type Readable, useStore } from '../utils/store';
import { AccountStore } from './accountStore';
import type { ThreadMessage } from './threadMessage';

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

/** By conversation: who looks something up elsewhere finds the half-written text again. */
const drafts = new AccountStore<Readonly<Record<string, Draft>>>({}, true);

const draftOf = ({ clientMessageId: name = '', text }: ThreadMessage): Draft => ({
  text,
  from: { name, text },
});

/** What the member is writing in a conversation. What is `unsent` stands in an empty field. */
export function useDraft(conversation: Conversation, unsent?: ThreadMessage) {
  const { id } = conversation;
  const typed = useStore(drafts, (known) => known[id] ?? EMPTY);
  const { text, from } = unsent && !typed.text ? draftOf(unsent) : typed;
  const isSame = from?.text === text;
  const arrived = useStore(conversation, () => isSame && conversation.has(from.name));
  const set = (draft: Draft) => drafts.set({ ...drafts.get(), [id]: draft });
  useEffect(() => {
    if (arrived) drafts.set({ ...drafts.get(), [id]: EMPTY });
  }, [arrived, id]);

  /**
   * Empties the field for a message. The answer puts the text back when that wasn't sent, unless
   * something else was typed since; what is `onlyHere` comes back before that.
   */
  function lend(onlyHere = false): (from: string) => void {
    const writer = account.owner();
    const lent = text.trim();
    set(EMPTY);
    return (name) => {
      const typed = drafts.get()[id]?.text.trim();
      if (account.owner() !== writer || (typed && !onlyHere)) return;
      set({ text: typed ? `${lent}\n${typed}` : lent, from: { name, text: lent } });
    };
  }
  // Who empties the field writes something else.
  const setDraft = (typed: string) => set({ text: typed, from: typed ? from : undefined });
  return { draft: text, from: from?.name, setDraft, lend };
}
