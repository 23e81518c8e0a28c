import { useEffect } from 'react';
import { account } from '../api/account';
import { useStore } from '../utils/store';
import { AccountStore } from './accountStore';
import type { OpenConversation } from './conversation';

interface Draft {
  text: string;
  /** The message out of which it came back, which may have arrived all the same. */
  from?: { name: string; text: string };
}

const EMPTY: Draft = { text: '' };

/** By conversation: who looks something up elsewhere finds the half-written text again. */
const drafts = new AccountStore<Readonly<Record<string, Draft>>>({}, true);

/** What the member is writing in a conversation. */
export function useDraft(conversation: OpenConversation) {
  const { id } = conversation;
  const { text, from } = useStore(drafts, (known) => known[id] ?? EMPTY);
  const isSame = from?.text === text;
  const arrived = useStore(conversation, () => isSame && conversation.has(from.name));
  const set = (draft: Draft) => drafts.set({ ...drafts.get(), [id]: draft });
  useEffect(() => {
    if (arrived) drafts.set({ ...drafts.get(), [id]: EMPTY });
  }, [arrived, id]);

  /** Empties the field for a message. The answer puts the text back when that wasn't sent. */
  function lend(): (from: string) => void {
    const writer = account.owner();
    set(EMPTY);
    return (name) => {
      const typed = drafts.get()[id]?.text.trim();
      if (!typed && account.owner() === writer) {
        set({ text: text.trim(), from: { name, text: text.trim() } });
      }
    };
  }
  // Who empties the field writes something else.
  const setDraft = (typed: string) => set({ text: typed, from: typed ? from : undefined });
  return { draft: text, from: from?.name, setDraft, lend };
}
