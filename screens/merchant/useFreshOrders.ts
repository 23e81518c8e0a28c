import { useRef } from 'react';
import type { Reading } from '../../member-frame/kit/useAsync';
import { usePolling } from '../../member-frame/kit/usePolling';
import { sameContent } from '../../utils/same';
import { workspaceApi } from './calls';

/**
 * For a page that lies open on the counter: what customers order shows there by itself. The page is
 * read again only once the number of orders in some state has changed.
 */
export function useFreshOrders({ look, outdated }: Reading<unknown>): void {
  const last = useRef<object>(undefined);
  usePolling(() => workspaceApi.orders('new'), {
    heard({ counts }) {
      if (outdated || !sameContent(last.current, counts)) look();
      last.current = counts;
    },
    pause: 30_000,
  });
}
