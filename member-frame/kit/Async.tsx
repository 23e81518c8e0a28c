import type { ReactNode } from 'react';
import { LoadingState } from './LoadingState';
import { EmptyState, type EmptyStateProps, ErrorState, type Failure } from './states';
import type { AsyncState } from './useAsync';

interface AsyncProps<T> {
  load: AsyncState<T>;
  /** Shown under the spinner. */
  loadingText?: string;
  /** The page's own texts for a failure. */
  failure?: Failure;
  /** Shown instead of an empty list. */
  empty?: EmptyStateProps;
  children: (data: NonNullable<T>) => ReactNode;
}

/** Renders a load: a spinner, a failure, an empty state or the data. */
export function Async<T>({ load, loadingText, failure, empty, children }: AsyncProps<T>) {
  const { data, loading, error, reload } = load;
  if (loading) return <LoadingState label={loadingText} />;
  if (error || data === undefined || data === null) {
    return <ErrorState {...failure} code={error || 'request_failed'} onRetry={reload} />;
  }
  if (empty && Array.isArray(data) && data.length === 0) return <EmptyState {...empty} />;
  return children(data);
}
