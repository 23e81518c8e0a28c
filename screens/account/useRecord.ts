import { useState } from 'react';
import { useOnto } from '../../member-frame/kit/forms/useOnto';
import { useTyped } from '../../member-frame/kit/forms/useTyped';
import { useAction } from '../../member-frame/kit/useAction';
import { useAsync } from '../../member-frame/kit/useAsync';
import { mayBeDone, Unanswered } from '../../utils/failure';
import { sameContent, withChanges } from '../../utils/same';

const UNSURE =
  'We lost the connection and can’t tell whether your changes were saved. Please save them again.';

interface Steps<T> {
  /** As in `useTyped`. */
  name: string;
  /** Fails unless the server told the record. */
  read: () => Promise<T>;
  /** Hands back what the server holds afterwards. */
  send: (wanted: T) => Promise<T>;
  /** What a refusal without words reads as. */
  failure: string;
}

/** What was changed, and on what record. */
interface Edited<T> {
  from?: T;
  to?: T;
}

/**
 * A record of the account that is edited and saved whole. Nothing can be changed or saved before it
 * was read: that would wipe what the server holds. For the same reason it is read again before each
 * save: another tab or phone may have changed it.
 */
export function useRecord<T extends object>({ name, read, send, failure }: Steps<T>) {
  const load = useAsync(read, [read], { neverAgain: true });
  const [edited, edit, forget] = useTyped<Edited<T>>(name, () => ({}));
  const [held, setHeld] = useState<T>();
  /** The answer to that save was lost. */
  const [isUnsure, setUnsure] = useState(false);
  const saved = held ?? load.data;
  const onSaved = ({ from, to }: Edited<T>) =>
    saved && from && to ? withChanges(saved, from, to) : saved;
  const now = onSaved(edited);
  const onto = useOnto<T, T>(saved, (record) => record);

  const { busy, problem, run, clear } = useAction(
    async (wanted: T) => {
      const answer = await send(onto(await read(), wanted)).catch((error: unknown) => {
        if (!mayBeDone(error)) throw error;
        setUnsure(true);
        throw new Unanswered(UNSURE);
      });
      return { wanted, answer };
    },
    {
      failure,
      typed: { now: now ? [now] : [], forget },
      alertAway: 'Your changes were not saved',
      done: ({ wanted, answer }) => {
        setUnsure(false);
        setHeld(answer);
        // What was changed meanwhile stays, and is still to be saved.
        edit({ from: wanted });
      },
    },
  );

  return {
    /** What to draw: the load, and in it the record as it was edited. */
    load: { ...load, data: now },
    saved,
    isUnsure,
    isUnsaved: isUnsure || !sameContent(now, saved),
    busy,
    problem,
    /** What shows is what the server said to have kept. */
    isSaved: !busy && held !== undefined && held === now,
    change: (step: (latest: T) => T) => {
      edit((latest) => {
        const shown = onSaved(latest);
        return shown ? { from: saved, to: step(shown) } : {};
      });
      clear();
    },
    /** None while there is nothing to save. */
    save: now && (() => void run(now)),
  };
}
