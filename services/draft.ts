import { useEffect, useEffectEvent } from 'react';
import { type Readable, useStore } from '../utils/store';
import { leftOnPhone } from './leftOnPhone';
import type { ThreadMessage } from './threadMessage';

interface Sent {
  name: string;
  text: string;
}

interface Draft {
  text: string;
  /** The message out of which it came back, which may have arrived all the same. */
  from?: Sent;
}

const EMPTY: Draft = { text: '' };

interface Conversation extends Readable<unknown> {
  id: string;
  /** Whether the server's copy of an own message is there. */
  has(name: string, text: string): boolean;
}

const draftIn = (all: ReturnType<typeof leftOnPhone.store.get>, name: string): Draft =>
  (all[name] as Draft | undefined) ?? EMPTY;

const draftOf = ({ clientMessageId: name = '', text }: ThreadMessage): Draft => ({
  text,
  from: { name, text },
});

/** The texts that this run waits for an answer to; nobody does for those of an earlier one. */
const awaited = new Set<string>();

/**
 * What the member is writing in a conversation. It is there again for members who look something up
 * in another app, which may end this one, or lend the phone to somebody. What is `unsent` stands in
 * an empty field.
 */
export function useDraft(conversation: Conversation, unsent?: ThreadMessage) {
  const name = leftOnPhone.nameOf(`draft ${conversation.id}`);
  const typed = useStore(leftOnPhone.store, (all) => draftIn(all, name));
  const { text, from } = unsent && !typed.text ? draftOf(unsent) : typed;
  const isSame = from?.text === text;
  const arrived = useStore(conversation, () => isSame && conversation.has(from.name, from.text));
  const set = (draft: Draft) => void leftOnPhone.keep(name, draft.text ? draft : undefined);
  useEffect(() => {
    if (arrived) void leftOnPhone.keep(name, undefined);
  }, [arrived, name]);

  const lentAs = leftOnPhone.nameOf(`lent ${conversation.id}`);
  const lent = useStore(leftOnPhone.store, (all) => all[lentAs] as Sent | undefined);
  const putBack = (sent: Sent) => {
    void leftOnPhone.keep(lentAs, undefined);
    const since = draftIn(leftOnPhone.store.get(), name).text.trim();
    set({ text: since ? `${sent.text}\n${since}` : sent.text, from: sent });
  };
  const left = useEffectEvent(putBack);
  useEffect(() => {
    if (lent && !awaited.has(lentAs)) left(lent);
  }, [lent, lentAs]);

  /**
   * Empties the field for a message of that name. The text is back in it when that wasn't sent, and
   * when the app was ended before anybody knew.
   */
  function lend(as: string): (isSent: boolean) => void {
    const sent = { name: as, text: text.trim() };
    awaited.add(lentAs);
    void leftOnPhone.keep(lentAs, sent);
    set(EMPTY);
    return (isSent) => {
      if (isSent) void leftOnPhone.keep(lentAs, undefined);
      else putBack(sent);
      awaited.delete(lentAs);
    };
  }
  // A member who empties the field writes something else.
  const setDraft = (typed: string) => set({ text: typed, from: typed ? from : undefined });
  return { draft: text, from: from?.name, setDraft, lend };
}
