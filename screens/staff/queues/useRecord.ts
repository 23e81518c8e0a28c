import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { inWords } from '../../../member-frame/kit/errorText';
import { useReturn } from '../../../member-frame/kit/useReturn';
import { bvAlert } from '../../../services/alert';
import { kept } from '../../../services/kept';
import { messageOf } from '../../../utils/failure';
import { AdminError } from '../calls';

interface Opened<T> {
  /** Open in a sheet while there is one. */
  record: T | undefined;
  open: (read: () => Promise<T>) => Promise<void>;
  /** What the server made of it; a sheet that was closed meanwhile stays closed. */
  change: (record: T) => void;
  close: () => void;
}

/**
 * The record that staff look at. Only the newest tap opens one: none is swapped under the finger. It
 * is read again whenever the page behind it is.
 */
export function useRecord<T>(): Opened<T> {
  const [record, setRecord] = useState<T>();
  const taps = useRef(0);
  const reader = useRef<() => Promise<T>>(undefined);
  useEffect(
    () => () => {
      taps.current += 1;
    },
    [],
  );

  const look = useEffectEvent(async () => {
    if (record === undefined) return;
    const tap = taps.current;
    // What the server has no more is closed; without a connection it stays.
    const found = await reader
      .current?.()
      .catch((error: unknown) => (error instanceof AdminError ? undefined : record));
    if (tap === taps.current) setRecord(found);
  });
  useEffect(() => kept.onDoubt(() => void look()), []);
  useReturn(() => void look());

  async function open(read: () => Promise<T>): Promise<void> {
    reader.current = read;
    taps.current += 1;
    const tap = taps.current;
    try {
      const found = await read();
      if (tap === taps.current) setRecord(found);
    } catch (error) {
      if (tap !== taps.current) return;
      bvAlert('Could not open', inWords(messageOf(error)));
      kept.doubt();
    }
  }

  return {
    record,
    open,
    change: (record) => setRecord((now) => now && record),
    close: () => {
      taps.current += 1;
      setRecord(undefined);
    },
  };
}
