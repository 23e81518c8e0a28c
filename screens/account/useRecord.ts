import { useState } from 'react';
import { type DraftLifetime, useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { mayBeDone, Unconfirmed } from '@/utils/failure';
import { sameContent, withChanges } from '@/utils/same';

const UNSURE =
  'We lost the connection and can’t tell whether your changes were saved. Please save them again.';

interface RecordSource<T> {
  /** The name of the draft, as in `useFormDraft`. */
  name: string;
  /** Not for switches: after a restart, members would think that an unsaved one was saved. */
  lifetime?: DraftLifetime;
  /** Throws if the server didn't send the record. */
  read: () => Promise<T>;
  /** Returns the record as the server has saved it. */
  send: (record: T) => Promise<T>;
  /** The message if a refusal has none. */
  failure: string;
}

/** The record before and after the member's changes. */
interface Edits<T> {
  from?: T;
  to?: T;
}

/**
 * Lets the member edit a record of the account, which is always saved as a whole. It must load
 * first, or a save would clear what the server has. It also loads again before each save, because
 * another tab or phone may have changed it.
 */
export function useRecord<T extends object>(source: RecordSource<T>) {
  const { name, lifetime, read, send, failure } = source;
  const load = useAsync(read, [read], { neverAgain: true });
  const [edits, setEdits, forgetEdits] = useFormDraft<Edits<T>>(name, () => ({}), lifetime);
  const [lastSaved, setLastSaved] = useState<T>();
  /** Whether the last save worked and the member has changed nothing since. */
  const [hasSaved, setHasSaved] = useState(false);
  /** Whether the reply to the last save was lost. */
  const [isUnsure, setUnsure] = useState(false);
  const savedRecord = lastSaved ?? load.data;
  const withEdits = ({ from, to }: Edits<T>) =>
    savedRecord && from && to ? withChanges(savedRecord, from, to) : savedRecord;
  const editedRecord = withEdits(edits);
  const rebase = useRebasedValues<T, T>(savedRecord, (record) => record);

  const { busy, problem, run, clear } = useAction(
    async (record: T) => {
      setHasSaved(false);
      const newRecord = await send(rebase(await read(), record)).catch((error: unknown) => {
        if (!mayBeDone(error)) throw error;
        setUnsure(true);
        throw new Unconfirmed(UNSURE);
      });
      return { record, newRecord };
    },
    {
      failure,
      draft: { args: editedRecord ? [editedRecord] : [], forget: forgetEdits },
      alertAway: 'Your changes were not saved',
      onDone: ({ record, newRecord }) => {
        setUnsure(false);
        setLastSaved(newRecord);
        setHasSaved(true);
        // Changes made during the save stay unsaved.
        setEdits((latest) => ({ from: record, to: withEdits(latest) }));
      },
    },
  );

  return {
    /** The load, with the member's changes in its data. */
    load: { ...load, data: editedRecord },
    savedRecord,
    isUnsure,
    isUnsaved: isUnsure || !sameContent(editedRecord, savedRecord),
    busy,
    problem,
    /** Whether the page shows exactly what the server has saved. */
    isSaved: hasSaved && lastSaved === editedRecord,
    change: (update: (latest: T) => T) => {
      setEdits((latest) => {
        const record = withEdits(latest);
        return record ? { from: savedRecord, to: update(record) } : {};
      });
      clear();
      setHasSaved(false);
    },
    /** Undefined until the record has loaded. */
    save: editedRecord && (() => void run(editedRecord)),
  };
}
