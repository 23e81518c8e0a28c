import { useRef, useState } from 'react';
import { type AsyncState, useAsync } from '../../member-frame/kit/useAsync';

export interface Newer<T> extends AsyncState<T> {
  /** Shows data from the reply to an action, until the next load. */
  show: (data: T) => void;
}

/**
 * `useAsync` for a page whose actions return the data that it shows. A load that began before an
 * action ended never replaces the action's data. Without a connection, the last data stays.
 */
export function useNewer<T>(read: () => Promise<T>, inputs: readonly unknown[]): Newer<T> {
  const latestNumber = useRef(0);
  const work = async () => {
    const after = latestNumber.current;
    return { after, data: await read() };
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  const load = useAsync(work, inputs, { staysShown: true });
  const [last, setLast] = useState<{ after: number; data: T }>();
  const isNewer = last && last.after > (load.data?.after ?? 0);
  return {
    ...load,
    data: isNewer ? last.data : load.data?.data,
    show(data) {
      latestNumber.current += 1;
      setLast({ after: latestNumber.current, data });
    },
  };
}
