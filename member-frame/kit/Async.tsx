import type { ReactNode } from 'react';
import { LoadingState } from './LoadingState';
import { EmptyState, type EmptyStateProps, ErrorState, type Failure } from './states';
import type { AsyncState } from './useAsync';

interface AsyncProps<T> {
  state: AsyncState<T>;
  /** Stands under the spinner. */
  waiting?: string;
  /** The page's own words for a failure. */
  failed?: Failure;
  /** Shown in place of an empty list. */
  empty?: EmptyStateProps;
  /** What was read goes on showing when a later read fails. */
  keeps?: boolean;
  children: (data: NonNullable<T>) => ReactNode;
}

/** Draws one load: running, failed, empty, or what came. */
export function Async<T>({ state, waiting, failed, empty, keeps, children }: AsyncProps<T>) {
  const { data, loading, error, reload } = state;
  if (loading) return <LoadingState label={waiting} />;
  const hasContent = data !== undefined && data !== null;
  if (error && !(keeps && hasContent)) {
    return <ErrorState {...failed} code={error} onRetry={reload} />;
  }
  if (!hasContent) {
    return <ErrorState {...failed} code="request_failed" onRetry={reload} />;
  }
  if (empty && Array.isArray(data) && data.length === 0) return <EmptyState {...empty} />;
  return children(data);
}
