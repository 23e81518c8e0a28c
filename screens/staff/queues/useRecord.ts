import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { toMemberText } from '@/member-frame/kit/errorText';
import { useIsOpen } from '@/member-frame/kit/historyStep';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { AdminError } from '@/screens/staff/calls';
import { bvAlert } from '@/services/alert';
import { pageCache } from '@/services/pageCache';
import { messageOf } from '@/utils/failure';

interface OpenRecord<T> {
  /** The record in the open sheet. Undefined while the sheet is closed. */
  record: T | undefined;
  open: (read: () => Promise<T>) => Promise<void>;
  /** Shows the changed record, unless the sheet has been closed. */
  change: (record: T) => void;
  close: () => void;
}

/** What the last tap on the page opens. Each row of a list can have its own `useRecord`. */
let latestOpening: object | undefined;

/** Call this when a tap asks a question instead: a late record would cover it. */
export const cancelOpening = (): void => {
  latestOpening = undefined;
};

/**
 * The record that staff have opened from a list. After several taps, only the last one opens a
 * record. The record loads again whenever the page behind it does.
 */
export function useRecord<T>(): OpenRecord<T> {
  const [record, setRecord] = useState<T>();
  const isOpen = useIsOpen();
  const latestRead = useRef<() => Promise<T>>(undefined);
  useEffect(
    () => () => {
      latestRead.current = undefined;
    },
    [],
  );

  const reload = useEffectEvent(async () => {
    const read = record && latestRead.current;
    if (!read) return;
    try {
      const newRecord = await read();
      if (latestRead.current === read) setRecord(newRecord);
    } catch (error) {
      // Without a connection, the record stays open. If the server refuses, its row may be gone
      // from the list.
      if (latestRead.current !== read || !isOpen() || !(error instanceof AdminError)) return;
      close();
      bvAlert('This has changed', messageOf(error));
    }
  });
  useEffect(() => pageCache.onInvalidate(() => void reload()), []);
  useAppResume(() => void reload());

  async function open(read: () => Promise<T>): Promise<void> {
    latestRead.current = read;
    latestOpening = read;
    const isLatest = () => latestOpening === read && latestRead.current === read;
    try {
      const newRecord = await read();
      if (isLatest()) setRecord(newRecord);
    } catch (error) {
      if (!isLatest()) return;
      bvAlert('Could not open', toMemberText(messageOf(error)));
      pageCache.invalidate();
    }
  }

  function close(): void {
    latestRead.current = undefined;
    setRecord(undefined);
  }

  return {
    record,
    open,
    change: (record) => setRecord((previous) => previous && record),
    close,
  };
}
