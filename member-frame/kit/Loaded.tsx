import type { ReactNode } from 'react';
import { ERROR_TEXT } from './errorText';
import { LoadingState } from './LoadingState';
import { Problem } from './Problem';
import type { AsyncState } from './useAsync';

interface LoadedProps<T> {
  load: AsyncState<T>;
  /** The page's own text for a failure: "Could not load your team." */
  failure?: string;
  children: (data: T) => ReactNode;
}

/**
 * Renders one of several loads of a page. A failure shows one line above the earlier data, instead
 * of replacing the page.
 */
export function Loaded<T>({ load, failure = ERROR_TEXT.request_failed, children }: LoadedProps<T>) {
  const { data, loading, error, reload, refresh } = load;
  const hasData = data !== undefined;
  if (loading && !hasData) return <LoadingState />;
  return (
    <>
      {(error || !hasData) && <Problem text={failure} onRetry={hasData ? refresh : reload} />}
      {hasData && children(data)}
    </>
  );
}

/** Returns what to show instead of a figure: dots while it loads, a dash if that failed. */
export const placeholderFor = ({ loading }: Pick<AsyncState<unknown>, 'loading'>): string =>
  loading ? '…' : '—';
