import { type ComponentType, type ReactNode, startTransition, useEffect, useState } from 'react';
import { CONNECTION_LOST } from '../../api/request';
import { isUnfetched } from '../../utils/failure';
import { Gate } from './Gate';

export interface Loadable<Props> {
  (props: Props): ReactNode;
  /** Loads the module before it is first rendered. */
  load(): Promise<unknown>;
}

/**
 * Returns a component whose module loads when it is first rendered. Until then, `Meanwhile` shows.
 * React's own `lazy` would show a fallback for at least 300 ms on each first visit. This shows the
 * component as soon as its module is there.
 */
export function loadable<Props extends object>(
  fetch: () => Promise<{ default: ComponentType<Props> }>,
  Meanwhile: ComponentType = Nothing,
  /**
   * For parts that the app can do without: they stay hidden, and load again the next time they are
   * mounted.
   */
  onFail?: () => void,
): Loadable<Props> {
  let ready: ComponentType<Props> | undefined;
  const load = async () => {
    ready ??= (await fetch()).default;
    return ready;
  };

  function Loaded(props: Props) {
    const [Content, setContent] = useState(() => ready);
    const [isUnreached, setUnreached] = useState(false);
    useEffect(() => {
      if (Content || isUnreached) return;
      load().then(
        // Rendered in small pieces, so that a slow phone still reacts to taps.
        (component) => startTransition(() => setContent(() => component)),
        (error: unknown) => {
          if (onFail) onFail();
          else if (isUnfetched(error)) setUnreached(true);
          else {
            // Throws while rendering, so that the error boundary catches it. The next visit tries
            // again.
            setContent(() => {
              throw error;
            });
          }
        },
      );
    }, [Content, isUnreached]);
    if (isUnreached) return <Gate error={CONNECTION_LOST} onRetry={() => setUnreached(false)} />;
    return Content ? <Content {...props} /> : <Meanwhile />;
  }

  return Object.assign(Loaded, { load });
}

function Nothing() {
  return null;
}
