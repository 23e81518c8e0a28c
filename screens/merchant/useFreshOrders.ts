import type { Reading } from '../../member-frame/kit/useAsync';
import { usePolling } from '../../member-frame/kit/usePolling';

/** For a page that lies open on the counter: what customers order shows there by itself. */
export function useFreshOrders({ look }: Pick<Reading<unknown>, 'look'>): void {
  usePolling(async () => look(), { heard: () => undefined, pause: 30_000 });
}
