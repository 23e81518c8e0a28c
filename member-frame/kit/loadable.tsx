import { type ComponentType, type ReactNode, startTransition, useEffect, useState } from 'react';
import { CONNECTION_LOST } from '../../api/request';
import { isUnfetched } from '../../utils/failure';
import { Gate } from './Gate';

export interface Loadable<Props> {
  (props: Props): ReactNode;
  /** Fetches the module ahead of the first drawing. */
  load(): Promise<unknown>;
}

/**
 * A component whose module is fetched when it is first drawn, with `Meanwhile` in its place. Unlike
 * React's own `lazy` it shows as soon as the module is there, at once when that was fetched ahead:
 * React keeps a stand-in for 300 ms, which each first visit to a screen would pay.
 */
export function loadable<Props extends object>(
  fetch: () => Promise<{ default: ComponentType<Props> }>,
  Meanwhile: ComponentType = Nothing,
  /** For what the app can do without: it then stays away, and the next mounting tries again. */
  onFail?: () => void,
): Loadable<Props> {
  let ready: ComponentType<Props> | undefined;
  const load = async () => {
    ready ??= (await fetch()).default;
    return ready;
  };

  function Loaded(props: Props) {
    const [Shown, setShown] = useState(() => ready);
    const [unreached, setUnreached] = useState(false);
    useEffect(() => {
      if (Shown || unreached) return;
      load().then(
        // Drawn in small pieces, so that a slow phone goes on answering.
        (component) => startTransition(() => setShown(() => component)),
        (error: unknown) => {
          if (onFail) onFail();
          else if (isUnfetched(error)) setUnreached(true);
          else {
            // Thrown where the error boundary sees it; the next visit tries again.
            setShown(() => {
              throw error;
            });
          }
        },
      );
    }, [Shown, unreached]);
    if (unreached) return <Gate error={CONNECTION_LOST} onRetry={() => setUnreached(false)} />;
    return Shown ? <Shown {...props} /> : <Meanwhile />;
  }

  return Object.assign(Loaded, { load });
}

function Nothing() {
  return null;
}
