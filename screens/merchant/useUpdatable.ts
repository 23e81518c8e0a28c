import { useRef, useState } from 'react';
import { type AsyncState, useAsync } from '@/member-frame/kit/useAsync';

export interface Updatable<T> extends AsyncState<T> {
  /** Shows data from the reply to an action, until the next load. */
  show: (data: T) => void;
}

/**
 * `useAsync` for a page whose actions return the data that it shows. A load that began before an
 * action ended never replaces the action's data. Without a connection, the last data stays.
 */
export function useUpdatable<T>(read: () => Promise<T>, inputs: readonly unknown[]): Updatable<T> {
  const latestVersion = useRef(0);
  const readVersion = async () => {
    const version = latestVersion.current;
    return { version, data: await read() };
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the inputs.
  const load = useAsync(readVersion, inputs, { staysShown: true });
  const [lastShown, setLastShown] = useState<{ version: number; data: T }>();
  const isNewer = lastShown && lastShown.version > (load.data?.version ?? 0);
  return {
    ...load,
    data: isNewer ? lastShown.data : load.data?.data,
    show(data) {
      latestVersion.current += 1;
      setLastShown({ version: latestVersion.current, data });
    },
  };
}
