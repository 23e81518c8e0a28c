import { useRef, useState } from 'react';
import { isSame } from '../../member-frame/kit/once';
import { useAction } from '../../member-frame/kit/useAction';

interface Steps<Typed, Saved> {
  /** What the form creates. Only one draft of each kind can wait for a lost reply. */
  kind: 'listing' | 'offer';
  /** Everything that a save sends, as it is now. */
  typed: Typed;
  forget: () => void;
  /** Returns the name to use in messages. */
  nameOf: (typed: Typed) => string;
  /** Creates a draft if there is no id. */
  save: (typed: Typed, id: number | undefined) => Promise<Saved>;
  drafts: (typed: Typed) => Promise<readonly Saved[]>;
  isFrom: (draft: Saved, typed: Typed) => boolean;
  /** Opens the draft for a member who has left the form. */
  open: (draft: Saved) => void;
}

/**
 * For a form whose first save creates a draft on the server. Later saves change that draft, even if
 * the first reply was lost.
 */
export function useServerDraft<Typed, Saved extends { id: number }>(
  existing: Saved | undefined,
  { kind, typed, forget, nameOf, save, drafts, isFrom, open }: Steps<Typed, Saved>,
) {
  const [saved, setSaved] = useState<Saved>();
  const submitted = useRef<Typed>(undefined);
  const afterSave = useRef<(saved: Saved) => void>(undefined);
  /** Whether the save came from this form, not from one that the member has left. */
  const isThisForm = (entries: Typed) => isSame(entries, submitted.current ?? typed);
  const making = {
    list: drafts,
    match(fresh: readonly Saved[], entries: Typed) {
      const draft = fresh.find((one) => isFrom(one, entries));
      // After Android has closed the app, the form has its text again, but not its photos.
      if (draft && (isThisForm(entries) || isFrom(draft, typed))) setSaved(draft);
      return draft;
    },
    open: { title: 'Open the draft', openPage: open },
  };
  const saving = useAction(
    (entries: Typed) => {
      submitted.current = entries;
      return save(entries, (saved ?? existing)?.id);
    },
    {
      alert: 'Not saved',
      failure: 'Check what you entered and try again.',
      draft: { args: [typed], forget },
      once: {
        name: `${kind} draft ${existing?.id ?? 'new'}`,
        describe: (entries) => [
          `your ${kind} “${nameOf(entries)}”`,
          existing ? 'saved' : 'saved as a draft',
        ],
        ...(existing ? { isHarmless: true } : making),
      },
      onDone(draft, [entries]) {
        if (!isThisForm(entries)) return;
        setSaved(draft);
        afterSave.current?.(draft);
      },
    },
  );
  return {
    busy: saving.busy,
    /** The draft after the last save. */
    saved,
    save(onSaved: (saved: Saved) => void): void {
      afterSave.current = onSaved;
      void saving.run(typed);
    },
  };
}
