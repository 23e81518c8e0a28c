import { account } from '../api/account';
import { storage } from '../platform/storage';
import { record } from '../utils/json';
import { Store } from '../utils/store';

const KEY = 'v1.unanswered';

/**
 * What a member sent that moves money and has no answer yet, by what it is for. It outlives the
 * page, and also the run: phones end apps that wait, and members load pages again.
 */
const waiting = new Store<Readonly<Record<string, unknown>>>({});
let reading: Promise<void> | undefined;

export const unanswered = {
  store: waiting,

  /** The name under which the signed-in member's own is kept. */
  nameOf: (what: string): string => `${account.uid()} ${what}`,

  /** Those of an earlier run are there afterwards. */
  read(): Promise<void> {
    reading ??= (async () => {
      const stored = await storage.get(KEY);
      waiting.set({ ...record(JSON.parse(stored ?? 'null')), ...waiting.get() });
    })().catch(() => undefined);
    return reading;
  },

  /** Takes the place of the one before; `undefined` once there is an answer. */
  async keep(name: string, sent: unknown): Promise<void> {
    waiting.set({ ...waiting.get(), [name]: sent });
    try {
      await storage.set(KEY, JSON.stringify(waiting.get()));
    } catch {
      // It lasts as long as the app runs.
    }
  },
};
