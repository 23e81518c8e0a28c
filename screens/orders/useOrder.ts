import { useRef, useState } from 'react';
import { type Order, OrderError, orderOf } from '../../member-frame/data/orders';
import { ERROR_TEXT } from '../../member-frame/kit/errorText';
import { useAsync } from '../../member-frame/kit/useAsync';
import { pageCache } from '../../services/pageCache';
import { mayBeDone, Unconfirmed } from '../../utils/failure';

type Call = () => Promise<Order | undefined>;

/** Holds a page's order. It is updated by the first load, later reads and the member's changes. */
export function useOrder(load: Call) {
  const [order, setOrder] = useState<Order>();
  const latest = useRef<{ asked: number; shown: number; state?: string }>({ asked: 0, shown: 0 });

  function show(told: Order, turn: number): void {
    const now = latest.current;
    // Cached pages still show the previous state of the order.
    if (now.state && now.state !== told.state) pageCache.clear();
    Object.assign(now, { shown: turn, state: told.state });
    setOrder(told);
  }

  /** Loads the order. Ignores a reply if a newer one, or a change, has come first. */
  async function read(call: Call): Promise<Order | undefined> {
    latest.current.asked += 1;
    const turn = latest.current.asked;
    const told = await call();
    if (told && turn > latest.current.shown) show(told, turn);
    return told;
  }

  function tell(told: Order): void {
    latest.current.asked += 1;
    show(told, latest.current.asked);
  }

  /**
   * Changes the order and shows the result. After a refusal or a lost reply, `isDone` tells from
   * the current order whether the change was made anyway.
   */
  async function change(call: Call, isDone?: (now: Order) => boolean): Promise<Order> {
    try {
      const told = await call();
      if (!told) throw new Unconfirmed(ERROR_TEXT.request_failed);
      tell(told);
      return told;
    } catch (error) {
      let now: Order | undefined;
      if (error instanceof OrderError) {
        now = orderOf(error.reply);
        if (now) tell(now);
      } else if (mayBeDone(error) && isDone) {
        now = await read(load).catch(() => undefined);
      }
      if (!now || !isDone?.(now)) throw error;
      return now;
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: another order has another page
  const loaded = useAsync(() => read(load), []);
  // Keeps showing the order if it can't be loaded again, because there may be no connection at the
  // shop.
  const page = order
    ? { ...loaded, data: order, loading: false, error: undefined, outdated: !!loaded.error }
    : loaded;
  return { order, loaded: loaded.data, page, read, change };
}

export type HeldOrder = ReturnType<typeof useOrder>;
export type OrderChange = Parameters<HeldOrder['change']>;
