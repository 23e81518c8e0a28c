import { useRef } from 'react';
import { Unanswered } from '../../../utils/failure';
import { pause } from '../../../utils/pause';

export const UNSURE =
  'We lost the connection before the answer came. If an M-Pesa prompt reaches your phone, this payment has started: don’t start another one.';

/** The server may still be at work on a request whose answer was lost. */
const SETTLE_MS = 3000;

/**
 * Asks the server to send an M-Pesa prompt, for `useAction` or a payment's wait. When the answer is
 * lost, `find` gives the payment that was started all the same, or none; nothing is sent again
 * before it has answered. An `Unanswered` failure says that nobody knows.
 *
 * A call that carries a key needs none of this: sent again with the same key it is done once.
 */
export function usePrompt<Given extends unknown[], Payment>(
  send: (...given: Given) => Promise<Payment>,
  find?: () => Promise<Payment | undefined>,
): (...given: Given) => Promise<Payment> {
  const unsure = useRef(false);

  async function found(): Promise<Payment | undefined> {
    try {
      const payment = await find?.();
      unsure.current = false;
      return payment;
    } catch {
      throw new Unanswered(UNSURE);
    }
  }

  return async (...given) => {
    const earlier = unsure.current ? await found() : undefined;
    if (earlier !== undefined) return earlier;
    try {
      return await send(...given);
    } catch (error) {
      if (!(error instanceof Unanswered)) throw error;
      if (!find) throw new Unanswered(UNSURE);
      unsure.current = true;
      await pause(SETTLE_MS);
      const started = await found();
      if (started === undefined) throw new Error(error.message);
      return started;
    }
  };
}
