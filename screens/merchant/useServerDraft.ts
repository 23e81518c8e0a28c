import { useRef, useState } from 'react';
import { hasSameArgs } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';

interface DraftOptions<Content, Draft> {
  /** What the form creates. Only one draft of each kind can wait for a lost reply. */
  kind: 'listing' | 'offer';
  /** Everything that a save sends, as it is now. */
  content: Content;
  forget: () => void;
  /** Returns the name to use in messages. */
  nameOf: (content: Content) => string;
  /** Creates a draft if there is no id. */
  save: (content: Content, id: number | undefined) => Promise<Draft>;
  listDrafts: (content: Content) => Promise<readonly Draft[]>;
  hasContent: (draft: Draft, content: Content) => boolean;
  /** Opens the draft for a member who has left the form. */
  openDraft: (draft: Draft) => void;
}

/**
 * For a form whose first save creates a draft on the server. Later saves change that draft, even if
 * the first reply was lost.
 */
export function useServerDraft<Content, Draft extends { id: number }>(
  existing: Draft | undefined,
  {
    kind,
    content,
    forget,
    nameOf,
    save,
    listDrafts,
    hasContent,
    openDraft,
  }: DraftOptions<Content, Draft>,
) {
  const [savedDraft, setSavedDraft] = useState<Draft>();
  const lastContent = useRef<Content>(undefined);
  const lastPress = useRef<{ openNextPage: (saved: Draft) => void; clearSent: () => boolean }>(
    undefined,
  );
  /** Whether the save came from this form, not from one that the member has left. */
  const isThisForm = (sentContent: Content) =>
    hasSameArgs(sentContent, lastContent.current ?? content);
  const creation = {
    list: listDrafts,
    match(newEntries: readonly Draft[], sentContent: Content) {
      const draft = newEntries.find((one) => hasContent(one, sentContent));
      // After Android has closed the app, the form has its text again, but not its photos.
      if (draft && (isThisForm(sentContent) || hasContent(draft, content))) setSavedDraft(draft);
      return draft;
    },
    awayButton: { title: 'Open the draft', openPage: openDraft },
  };
  const saving = useAction(
    (sentContent: Content) => {
      lastContent.current = sentContent;
      return save(sentContent, (savedDraft ?? existing)?.id);
    },
    {
      alert: 'Not saved',
      failure: 'Check what you entered and try again.',
      draft: { args: [content], forget },
      once: {
        name: `${kind} draft ${existing?.id ?? 'new'}`,
        describe: (sentContent) => [
          `your ${kind} “${nameOf(sentContent)}”`,
          existing ? 'saved' : 'saved as a draft',
        ],
        ...(existing ? { isHarmless: true } : creation),
      },
      onDone(draft, [sentContent]) {
        if (!isThisForm(sentContent)) return;
        setSavedDraft(draft);
        const { clearSent, openNextPage } = lastPress.current ?? {};
        if (clearSent?.() && hasSameArgs(sentContent, content)) openNextPage?.(draft);
      },
    },
  );
  return {
    busy: saving.busy,
    /** The draft after the last save. */
    savedDraft,
    /**
     * Saves the form, and calls `openNextPage` unless the member has changed something meanwhile.
     * `clearSent` removes the photos that were sent, and returns false if others were added.
     */
    save(openNextPage: (saved: Draft) => void, clearSent = () => true): void {
      lastPress.current = { openNextPage, clearSent };
      void saving.run(content);
    },
  };
}
