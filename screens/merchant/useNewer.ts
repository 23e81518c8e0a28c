import { useRef, useState } from 'react';
import { type AsyncState, useAsync } from '../../member-frame/kit/useAsync';

export interface Newer<T> extends AsyncState<T> {
  /** Shows what the answer to an action told of, until the next read. */
  show: (data: T) => void;
}

/**
 * `useAsync` for a page whose actions answer with what it shows. What was read before an action
 * ended is older than its answer, also when it comes in later. Without a connection it stays.
 */
export function useNewer<T>(read: () => Promise<T>, inputs: readonly unknown[]): Newer<T> {
  const told = useRef(0);
  const work = async () => {
    const after = told.current;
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
      told.current += 1;
      setLast({ after: told.current, data });
    },
  };
}
