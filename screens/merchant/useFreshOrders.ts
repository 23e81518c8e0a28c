import { useRef } from 'react';
import type { Reading } from '../../member-frame/kit/useAsync';
import { usePolling } from '../../member-frame/kit/usePolling';
import { sameContent } from '../../utils/same';
import { workspaceApi } from './calls';

/**
 * Shows new orders automatically on a page that stays open on the counter. It loads the page again
 * only if the number of orders in some state has changed.
 */
export function useFreshOrders({ reloadQuietly, outdated }: Reading<unknown>): void {
  const latestCounts = useRef<object>(undefined);
  usePolling(() => workspaceApi.orders('new'), {
    onReply({ counts }) {
      if (outdated || !sameContent(latestCounts.current, counts)) reloadQuietly();
      latestCounts.current = counts;
    },
    pause: 30_000,
  });
}
