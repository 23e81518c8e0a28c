import { type ComponentType, type ReactNode, startTransition, useEffect, useState } from 'react';
import { CONNECTION_LOST } from '@/api/request';
import { isAppCodeMissing } from '@/utils/failure';
import { Gate } from './Gate';

export interface Loadable<Props> {
  (props: Props): ReactNode;
  /** Loads the module before it is first rendered. */
  load(): Promise<unknown>;
}

/**
 * Returns a component whose module loads when it is first rendered. Until then, `Placeholder`
 * shows. React's own `lazy` would show a fallback for at least 300 ms on each first visit. This
 * shows the component as soon as its module is there.
 */
export function loadable<Props extends object>(
  loadModule: () => Promise<{ default: ComponentType<Props> }>,
  Placeholder: ComponentType = EmptyPlaceholder,
  /**
   * For parts that the app can do without: they stay hidden, and load again the next time they are
   * mounted.
   */
  onFail?: () => void,
): Loadable<Props> {
  let LoadedContent: ComponentType<Props> | undefined;
  const load = async () => {
    LoadedContent ??= (await loadModule()).default;
    return LoadedContent;
  };

  function Loaded(props: Props) {
    const [Content, setContent] = useState(() => LoadedContent);
    const [hasFailed, setFailed] = useState(false);
    useEffect(() => {
      if (Content || hasFailed) return;
      load().then(
        // Rendered in small pieces, so that a slow phone still reacts to taps.
        (component) => startTransition(() => setContent(() => component)),
        (error: unknown) => {
          if (onFail) onFail();
          else if (isAppCodeMissing(error)) setFailed(true);
          else {
            // Throws while rendering, so that the error boundary catches it. The next visit tries
            // again.
            setContent(() => {
              throw error;
            });
          }
        },
      );
    }, [Content, hasFailed]);
    if (hasFailed) return <Gate error={CONNECTION_LOST} onRetry={() => setFailed(false)} />;
    return Content ? <Content {...props} /> : <Placeholder />;
  }

  return Object.assign(Loaded, { load });
}

function EmptyPlaceholder() {
  return null;
}
