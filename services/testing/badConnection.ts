import { act, renderHook } from '@testing-library/react-native';
import { api } from '@/api/backend';
import { addCash } from '@/local-server/areas/wallet';
import { dice, quietWorld } from '@/local-server/testWorld';
import { ReadFailed, Unconfirmed } from '@/utils/failure';

/**
 * A member on a connection that loses every fifth request and every fifth reply. They press again
 * until it works, and sometimes leave the page. Each purchase must cost them only once.
 */
export const MEMBER = 11;
export const PURCHASE_COUNT = 30;

type Method = (...args: never[]) => Promise<unknown>;

/** For each method, its path, the names of its params, and whether it changes nothing. */
const CALLS: Partial<Record<keyof typeof api, [path: string, params: string[], isRead?: true]>> = {
  getWalletBalance: ['/api/wallet/balance', [], true],
  getTransactions: ['/api/wallet/transactions', ['limit', 'offset'], true],
  startQuiz: ['/api/mobile/quiz/start', ['category_code', 'entry_fee']],
  checkAnswer: ['/api/mobile/quiz/check', ['attempt_id', 'question_id', 'answer_id'], true],
  submitQuiz: ['/api/mobile/quiz/submit', ['attempt_id', 'answers', 'time_spent']],
  withdraw: ['/api/wallet/withdraw', ['amount', 'phone', 'wallet_source', 'details']],
  topUp: ['/wallet/topup', ['amount', 'phone']],
  topUpStatus: ['/wallet/topup/status', ['payment_id'], true],
};

export function badConnection() {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockReturnValue(undefined);
  const server = quietWorld();
  const roll = dice(5);
  const isLost = () => roll(5) === 0;
  addCash(server.world, MEMBER, 'deposit', 100_000, 'Test');
  for (const [name, [path, paramNames, isRead]] of Object.entries(CALLS)) {
    const send = async (...args: unknown[]) => {
      const error = isRead ? new ReadFailed() : new Unconfirmed();
      if (isLost()) throw error;
      const params = Object.fromEntries(paramNames.map((param, index) => [param, args[index]]));
      const reply = server.ask(MEMBER, path, { ...params, ...(params.details as object) });
      if (isLost()) throw error;
      return reply;
    };
    jest.spyOn(api as unknown as Record<string, Method>, name).mockImplementation(send);
  }

  /** Returns the result of `work`. `undefined` if it fails. */
  async function attempt<T>(work: () => Promise<T>): Promise<T | undefined> {
    let outcome: { result?: T } | undefined;
    const finish = (result: typeof outcome) => {
      outcome = result;
    };
    act(() => {
      work().then(
        (result) => finish({ result }),
        () => finish({}),
      );
    });
    while (!outcome) await act(() => jest.advanceTimersByTimeAsync(500));
    server.pass(1_000);
    return outcome.result;
  }

  async function untilDone<T>(work: () => Promise<T>): Promise<T> {
    for (;;) {
      const result = await attempt(work);
      if (result !== undefined) return result;
    }
  }

  /** Runs a page's hook. `leave` sometimes closes the page and opens it again. */
  function openPage<T>(hook: () => T) {
    let rendered = renderHook(hook);
    const leave = () => {
      if (roll(3) > 0) return;
      rendered.unmount();
      rendered = renderHook(hook);
    };
    return { current: () => rendered.result.current, leave };
  }

  return { server, roll, attempt, untilDone, openPage };
}
