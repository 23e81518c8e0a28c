import { useEffect, useRef, useState } from 'react';
import { inWords } from '../../../member-frame/kit/errorText';
import { bvAlert } from '../../../services/alert';
import { messageOf } from '../../../utils/failure';

interface Opened<T> {
  /** Open in a sheet while there is one. */
  record: T | undefined;
  open: (read: () => Promise<T>) => Promise<void>;
  /** What the server made of it; a sheet that was closed meanwhile stays closed. */
  change: (record: T) => void;
  close: () => void;
}

/** The record that staff look at. Only the newest tap opens one: none is swapped under the finger. */
export function useRecord<T>(): Opened<T> {
  const [record, setRecord] = useState<T>();
  const taps = useRef(0);
  useEffect(
    () => () => {
      taps.current += 1;
    },
    [],
  );

  async function open(read: () => Promise<T>): Promise<void> {
    taps.current += 1;
    const tap = taps.current;
    try {
      const found = await read();
      if (tap === taps.current) setRecord(found);
    } catch (error) {
      if (tap === taps.current) bvAlert('Could not open', inWords(messageOf(error)));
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
