import { useRef, useState } from 'react';
import { isSame } from '../../member-frame/kit/once';
import { useAction } from '../../member-frame/kit/useAction';

interface Steps<Typed, Saved> {
  /** What the form makes; there is one of these at a time that has no answer. */
  kind: 'listing' | 'offer';
  /** All that a save sends, as it stands now. */
  typed: Typed;
  forget: () => void;
  /** The name in sentences about it. */
  nameOf: (typed: Typed) => string;
  /** Without an id it makes a draft. */
  save: (typed: Typed, id: number | undefined) => Promise<Saved>;
  drafts: (typed: Typed) => Promise<readonly Saved[]>;
  isFrom: (draft: Saved, typed: Typed) => boolean;
  /** Leads whoever has left the form to its draft. */
  open: (draft: Saved) => void;
}

/**
 * For a form whose first save makes a draft on the server: there is one, whatever answer gets lost,
 * and what is changed later goes onto it.
 */
export function useDraft<Typed, Saved extends { id: number }>(
  known: Saved | undefined,
  { kind, typed, forget, nameOf, save, drafts, isFrom, open }: Steps<Typed, Saved>,
) {
  const [saved, setSaved] = useState<Saved>();
  const sent = useRef<Typed>(undefined);
  const next = useRef<(saved: Saved) => void>(undefined);
  /** Else it was asked for in a form that was left. */
  const isHere = (asked: Typed) => isSame(asked, sent.current ?? typed);
  const making = {
    look: drafts,
    find(fresh: readonly Saved[], asked: Typed) {
      const draft = fresh.find((one) => isFrom(one, asked));
      // After Android has ended the app, the text is here again, but not the photos.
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
        told: (asked) => [`your ${kind} “${nameOf(asked)}”`, known ? 'saved' : 'saved as a draft'],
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
    /** As the last save left it. */
    saved,
    save(then: (saved: Saved) => void): void {
      next.current = then;
      void saving.run(typed);
    },
  };
}
