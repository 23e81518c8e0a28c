import { useState } from 'react';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { orFound } from '../../../member-frame/kit/once';
import { tellFailure } from '../../../member-frame/kit/tellFailure';
import type { AsyncState } from '../../../member-frame/kit/useAsync';
import { useChanges } from '../../../member-frame/kit/useChanges';
import { AdminError } from '../calls';

interface Queue<Row, Action> {
  load: Pick<AsyncState<unknown>, 'data' | 'refresh'>;
  decide: (id: number, action: Action, note: string) => Promise<unknown>;
  /** What waits now, for when the answer to a decision is lost. */
  waiting: () => Promise<readonly Row[]>;
  /** The title of an alert that tells of a failure. */
  failed: string;
}

export interface Decisions<Action> {
  noteOf: (id: number) => string;
  write: (id: number, note: string) => void;
  isBusy: (id: number) => boolean;
  take: (id: number, action: Action) => void;
}

/** Each entry of a queue has its own note and is decided by itself; the server takes it off. */
export function useDecisions<Row extends { id: number }, Action>(
  queue: Queue<Row, Action>,
): Decisions<Action> {
  const { load, decide, waiting, failed } = queue;
  const [notes, setNotes] = useTyped<Record<number, string>>(() => ({}));
  // They take no second decision while the list without them is on its way.
  const [decided, setDecided] = useState({ in: load.data, ids: [] as readonly number[] });
  const sending = useChanges<Action>(async (key, action) => {
    const id = Number(key);
    try {
      await orFound(decide(id, action, noteOf(id).trim()), () => hasLeft(id));
      const { data } = load;
      setDecided((now) => ({ in: data, ids: [...(now.in === data ? now.ids : []), id] }));
      load.refresh();
    } catch (error) {
      tellFailure(failed, error);
      // Somebody else may have decided it.
      if (error instanceof AdminError) load.refresh();
    }
  });

  const noteOf = (id: number) => notes[id] ?? '';

  async function hasLeft(id: number): Promise<true | undefined> {
    const rows = await waiting().catch(() => undefined);
    return rows?.every((row) => row.id !== id) || undefined;
  }

  return {
    noteOf,
    write: (id, note) => setNotes({ [id]: note }),
    isBusy: (id) =>
      sending.changing(id) !== undefined || (decided.in === load.data && decided.ids.includes(id)),
    take: (id, action) => void sending.change(id, action),
  };
}
