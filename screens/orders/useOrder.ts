import { useRef, useState } from 'react';
import { type Order, OrderError, orderOf } from '@/member-frame/data/orders';
import { ERROR_TEXT } from '@/member-frame/kit/errorText';
import { useAsync } from '@/member-frame/kit/useAsync';
import { pageCache } from '@/services/pageCache';
import { mayBeDone, Unconfirmed } from '@/utils/failure';

type Call = () => Promise<Order | undefined>;

/** Holds a page's order. It is updated by the first load, later reads and the member's changes. */
export function useOrder(loadOrder: Call) {
  const [order, setOrder] = useState<Order>();
  const readCount = useRef(0);
  /** The read and the state that are on the page. */
  const shownRead = useRef<{ number: number; state?: string }>({ number: 0 });

  function show(newOrder: Order, readNumber: number): void {
    const { state } = shownRead.current;
    // Cached pages still show the previous state of the order.
    if (state && state !== newOrder.state) pageCache.clear();
    shownRead.current = { number: readNumber, state: newOrder.state };
    setOrder(newOrder);
  }

  /** Loads the order. Ignores a reply if a newer one, or a change, has come first. */
  async function read(call: Call): Promise<Order | undefined> {
    readCount.current += 1;
    const readNumber = readCount.current;
    const newOrder = await call();
    if (newOrder && readNumber > shownRead.current.number) show(newOrder, readNumber);
    return newOrder;
  }

  function showLatest(newOrder: Order): void {
    readCount.current += 1;
    show(newOrder, readCount.current);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: another order has another page
  const loadState = useAsync(() => read(loadOrder), []);

  /**
   * Changes the order and shows the result. After a refusal or a lost reply, `isDone` tells from
   * the current order whether the change was made anyway.
   */
  async function change(call: Call, isDone?: (current: Order) => boolean): Promise<Order> {
    try {
      const newOrder = await call();
      if (!newOrder) throw new Unconfirmed(ERROR_TEXT.request_failed);
      showLatest(newOrder);
      if (loadState.error) loadState.reloadQuietly();
      return newOrder;
    } catch (error) {
      let current: Order | undefined;
      if (error instanceof OrderError) {
        current = orderOf(error.reply);
        if (current) showLatest(current);
      } else if (mayBeDone(error) && isDone) {
        current = await read(loadOrder).catch(() => undefined);
      }
      if (!current || !isDone?.(current)) throw error;
      return current;
    }
  }

  // Keeps showing the order if it can't be loaded again, because there may be no connection at the
  // shop.
  const load = order
    ? { ...loadState, data: order, loading: false, error: undefined, outdated: !!loadState.error }
    : loadState;
  return { order, loadedOrder: loadState.data, load, read, change };
}

export type LiveOrder = ReturnType<typeof useOrder>;
export type OrderChange = Parameters<LiveOrder['change']>;
