import { useOnce } from '../useOnce';

export const UNSURE =
  'We lost the connection before the answer came. If an M-Pesa prompt reaches your phone, this payment has started: don’t start another one.';

/**
 * Asks the server to send an M-Pesa prompt, for `useAction` or a payment's wait. `find` gives the
 * payment that was started although its answer was lost, or none.
 *
 * A call that carries a key needs none of this: sent again with the same key it is done once.
 */
export const usePrompt = <Given extends unknown[], Payment>(
  send: (...given: Given) => Promise<Payment>,
  find?: (...given: Given) => Promise<Payment | undefined>,
) => useOnce(send, find, UNSURE);
