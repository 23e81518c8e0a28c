import { useRef, useState } from 'react';
import { type Order, OrderError, orderOf } from '../../member-frame/data/orders';
import { ERROR_TEXT } from '../../member-frame/kit/errorText';
import { useAsync } from '../../member-frame/kit/useAsync';
import { pageCache } from '../../services/pageCache';
import { mayBeDone, Unanswered } from '../../utils/failure';

type Call = () => Promise<Order | undefined>;

/** The order of a page: as its load, a later look or the member's last change has told it. */
export function useOrder(load: Call) {
  const [order, setOrder] = useState<Order>();
  const line = useRef<{ asked: number; shown: number; state?: string }>({ asked: 0, shown: 0 });

  function show(told: Order, turn: number): void {
    const now = line.current;
    // Earlier pages show what was true before the payment, or before the shop had the goods ready.
    if (now.state && now.state !== told.state) pageCache.drop();
    Object.assign(now, { shown: turn, state: told.state });
    setOrder(told);
  }

  /** Reads the order. What was asked before the newest answer, or before a change, is left out. */
  async function read(call: Call): Promise<Order | undefined> {
    line.current.asked += 1;
    const turn = line.current.asked;
    const told = await call();
    if (told && turn > line.current.shown) show(told, turn);
    return told;
  }

  function tell(told: Order): void {
    line.current.asked += 1;
    show(told, line.current.asked);
  }

  /**
   * Changes the order and shows what became of it. After a refusal or a lost answer, `isDone` says
   * of the order as it stands now whether the change has been made all the same.
   */
  async function change(call: Call, isDone?: (now: Order) => boolean): Promise<Order> {
    try {
      const told = await call();
      if (!told) throw new Unanswered(ERROR_TEXT.request_failed);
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
  // What is known stays when it can't be read again: the shop's counter may have no connection.
  const page = order
    ? { ...loaded, data: order, loading: false, error: undefined, outdated: !!loaded.error }
    : loaded;
  return { order, loaded: loaded.data, page, read, change };
}

export type HeldOrder = ReturnType<typeof useOrder>;
export type OrderChange = Parameters<HeldOrder['change']>;
