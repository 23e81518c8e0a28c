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
  known: Saved | undefined,
  { kind, typed, forget, nameOf, save, drafts, isFrom, open }: Steps<Typed, Saved>,
) {
  const [saved, setSaved] = useState<Saved>();
  const sent = useRef<Typed>(undefined);
  const next = useRef<(saved: Saved) => void>(undefined);
  /** Whether the save came from this form, not from one that the member has left. */
  const isHere = (asked: Typed) => isSame(asked, sent.current ?? typed);
  const making = {
    list: drafts,
    match(fresh: readonly Saved[], asked: Typed) {
      const draft = fresh.find((one) => isFrom(one, asked));
      // After Android has closed the app, the form has its text again, but not its photos.
      if (draft && (isHere(asked) || isFrom(draft, typed))) setSaved(draft);
      return draft;
    },
    open: { title: 'Open the draft', lead: open },
  };
  const saving = useAction(
    (asked: Typed) => {
      sent.current = asked;
      return save(asked, (saved ?? known)?.id);
    },
    {
      alert: 'Not saved',
      failure: 'Check what you entered and try again.',
      typed: { now: [typed], forget },
      once: {
        name: `${kind} draft ${known?.id ?? 'new'}`,
        describe: (asked) => [
          `your ${kind} “${nameOf(asked)}”`,
          known ? 'saved' : 'saved as a draft',
        ],
        ...(known ? { isHarmless: true } : making),
      },
      done(now, [asked]) {
        if (!isHere(asked)) return;
        setSaved(now);
        next.current?.(now);
      },
    },
  );
  return {
    busy: saving.busy,
    /** The draft after the last save. */
    saved,
    save(then: (saved: Saved) => void): void {
      next.current = then;
      void saving.run(typed);
    },
  };
}
