import { account } from '../api/account';
import { storage } from '../platform/storage';
import { number, record } from '../utils/json';
import { Store } from '../utils/store';

const KEY = 'v1.unanswered';

/** What a member asked for. Once there is an answer, only what stood there before is left of it. */
export interface Wish<Args extends readonly unknown[] = readonly unknown[]> {
  asked?: Args;
  key: string;
  before: readonly (string | number)[];
  at: number;
}

type Sent = Readonly<Record<string, unknown>>;

/**
 * What a member sent that has no answer yet and must not get lost or be done twice, by what it is
 * for. It outlives the page, and also the run: phones end apps that wait, and members load pages
 * again.
 */
const waiting = new Store<Sent>({});
/** What could not be stored lasts as long as the app runs. */
const unstored = new Map<string, unknown>();
let last: Promise<void> = Promise.resolve();
/** Has not begun yet, so it does for whoever asks now: each row of a long list does. */
let reading: Promise<void> | undefined;

/** One after another: each begins with what is stored, where other tabs leave theirs too. */
function inTurn(work: (stored: Sent) => Promise<void>): Promise<void> {
  last = last
    .then(async () => {
      reading = undefined;
      await work(record(JSON.parse((await storage.get(KEY)) ?? 'null')));
    })
    .catch(() => undefined);
  return last;
}

/** By then no other tab waits with the same wish. */
const WAITED_MS = 5 * 60_000;

/** Without those that had their answer long ago: each thing that is bought or sent leaves one. */
const stillOf = (all: Sent): Sent =>
  Object.fromEntries(
    Object.entries(all).filter(([, sent]) => {
      const { asked, before, at } = record(sent);
      const isAnswered = Array.isArray(before) && asked === undefined;
      return !isAnswered || Date.now() - number(at) < WAITED_MS;
    }),
  );

const underWay = new Store<ReadonlySet<string>>(new Set());

export const unanswered = {
  store: waiting,

  /** The names of what is being sent now, from whatever page. */
  underWay,

  isUnderWay: (what: string): boolean => underWay.get().has(unanswered.wishOf(what)),

  /** Sends what no other page may send meanwhile. */
  async sending<T>(name: string, work: () => Promise<T>): Promise<T> {
    underWay.set(new Set(underWay.get()).add(name));
    try {
      return await work();
    } finally {
      underWay.set(new Set([...underWay.get()].filter((other) => other !== name)));
    }
  },

  /** The name under which a member's own is kept, mostly that of the signed-in one. */
  nameOf: (what: string, uid = account.uid()): string => `${uid} ${what}`,

  /** The same for what is done once: a list of the member's videos or rounds never takes it in. */
  wishOf: (what: string): string => unanswered.nameOf(`wish ${what}`),

  /** Those of an earlier run and of other tabs are there afterwards. */
  read(): Promise<void> {
    reading ??= inTurn(async (stored) =>
      waiting.set({ ...stored, ...Object.fromEntries(unstored) }),
    );
    return reading;
  },

  /** Takes the place of the one before; `undefined` once there is an answer. */
  keep(name: string, sent: unknown): Promise<void> {
    waiting.set({ ...waiting.get(), [name]: sent });
    unstored.set(name, sent);
    return inTurn(async (stored) => {
      // A newer one waits behind it: on a slow phone a text is typed faster than it is stored.
      if (unstored.get(name) !== sent) return;
      await storage.set(KEY, JSON.stringify({ ...stillOf(stored), [name]: sent }));
      if (unstored.get(name) === sent) unstored.delete(name);
    });
  },

  /** Keeps nothing of a member whose account is gone. */
  async forget(uid: number | undefined): Promise<void> {
    await unanswered.read();
    const own = unanswered.nameOf('', uid);
    const names = Object.keys(waiting.get()).filter((name) => name.startsWith(own));
    await Promise.all(names.map((name) => unanswered.keep(name, undefined)));
  },
};
