import type { ReactNode } from 'react';
import { ERROR_TEXT } from './errorText';
import { LoadingState } from './LoadingState';
import { Problem } from './Problem';
import type { AsyncState } from './useAsync';

interface LoadedProps<T> {
  load: AsyncState<T>;
  /** The page's own words for a failure: "Could not load your team." */
  failed?: string;
  children: (data: T) => ReactNode;
}

/**
 * One of several loads of a page: its failure takes a line, not the page, and what was read before
 * stays under that.
 */
export function Loaded<T>({ load, failed = ERROR_TEXT.request_failed, children }: LoadedProps<T>) {
  const { data, loading, error, reload, refresh } = load;
  const isHeld = data !== undefined;
  if (loading && !isHeld) return <LoadingState />;
  return (
    <>
      {(error || !isHeld) && <Problem text={failed} onRetry={isHeld ? refresh : reload} />}
      {isHeld && children(data)}
    </>
  );
}

/** What stands in place of a figure: dots while it loads, a dash when it could not be read. */
export const missing = ({ loading }: Pick<AsyncState<unknown>, 'loading'>): string =>
  loading ? '…' : '—';
