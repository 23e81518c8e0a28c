import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AccountChanged, account } from '../../api/account';
import { inOneTab } from '../../platform/oneTab';
import { unanswered } from '../../services/unanswered';
import { mayBeDone } from '../../utils/failure';
import { pause } from '../../utils/pause';
import { useStore } from '../../utils/store';
import { useIsOpen } from './historyStep';
import { SETTLE_MS, useOnce, type Waiting } from './useOnce';

/** After so long nothing that was sent is still on its way. */
const LONGEST_MS = 5 * 60_000;

interface Sent<Given> {
  /** None once there is an answer. */
  given?: Given;
  /** What stood there before. */
  before: readonly (string | number)[];
  at: number;
}

type Lost<Given> = Sent<Given> & { given: Given };

const lostIn = <Given>(sent: Sent<Given> | undefined) =>
  sent?.given === undefined ? undefined : (sent as Lost<Given>);

interface Steps<Given, Made, Entry> {
  /** Names what is made, for the member's store. */
  kind: string;
  send: (given: Given) => Promise<Made>;
  /** All of its kind that the server has. */
  list: () => Promise<readonly Entry[]>;
  /** The one that was asked for, among those that are new since. */
  find: (given: Given, fresh: readonly Entry[]) => Made | undefined;
  /** As in `useOnce`. */
  unsure: string;
}

/**
 * `useOnce` for what moves money at once and leaves an entry in a list: a lost answer must not lead
 * to a second one, nor two pages that want the same at the same moment, nor a page that was opened
 * anew meanwhile. After a lost answer, what is handed back can be the one before.
 */
export function useLasting<Given, Made, Entry extends { id: string | number }>(
  steps: Steps<Given, Made, Entry>,
) {
  const name = unanswered.nameOf(steps.kind);
  const [openedAt] = useState(() => Date.now());
  const lastSent = () => unanswered.store.get()[name] as Sent<Given> | undefined;
  const lostAt = () => lostIn(lastSent());
  const waits = useStore(unanswered.store, (all) => all[name] as Sent<Given> | undefined);
  const before = useRef<Sent<Given>['before']>([]);
  const looking = useRef<Promise<Made | undefined>>(undefined);
  useEffect(() => void unanswered.read(), []);

  const keep = (given: Given) =>
    unanswered.keep(name, { given, before: before.current, at: Date.now() });

  const settle = () => unanswered.keep(name, { before: before.current, at: Date.now() });

  async function find(given: Given): Promise<Made | undefined> {
    const fresh = (await steps.list()).filter(({ id }) => !before.current.includes(id));
    return steps.find(given, fresh);
  }

  const place: Waiting<[Given]> = {
    get current(): [Given] | undefined {
      const lost = lostAt();
      return lost && [lost.given];
    },
    set current(given) {
      // It was noted before it was sent.
      if (!given) void settle();
    },
  };

  const sendOnce = useOnce(
    async (given: Given): Promise<Made> => {
      const earlier = lostAt();
      await keep(given);
      try {
        return await steps.send(given);
      } catch (error) {
        const isRefused = !(mayBeDone(error) || error instanceof AccountChanged);
        if (isRefused) void unanswered.keep(name, earlier);
        throw error;
      }
    },
    find,
    steps.unsure,
    place,
  );

  async function look(): Promise<Made | undefined> {
    await unanswered.read();
    const lost = lostAt();
    if (!lost) return undefined;
    before.current = lost.before;
    const made = await find(lost.given);
    const isOver = made !== undefined || Date.now() - lost.at > LONGEST_MS;
    if (isOver) void settle();
    return made;
  }

  /** What was made of the same wish since the member pressed. */
  async function ended(given: Given, waited: boolean): Promise<Made | undefined> {
    await unanswered.read();
    const last = lastSent();
    if (!last) return undefined;
    if (lostIn(last)) {
      // The server may still be at work on what a page sent that was closed or loaded anew.
      const rest = openedAt + SETTLE_MS - Date.now();
      if (last.at >= openedAt || rest <= 0) return undefined;
      const made = await look().catch(() => undefined);
      if (made === undefined) await pause(rest);
      return made;
    }
    if (!waited) return undefined;
    before.current = last.before;
    return find(given);
  }

  return {
    /** What has no answer yet, also from an earlier page. */
    waits: waits?.given,

    async send(given: Given): Promise<Made> {
      const member = account.count();
      // Who presses before a look has ended doesn't know yet that it was done.
      const found = await looking.current?.catch(() => undefined);
      if (found !== undefined) return found;
      return inOneTab(name, async (waited) => {
        const earlier = await ended(given, waited);
        if (account.count() !== member) throw new AccountChanged();
        if (earlier !== undefined) return earlier;
        before.current = lostAt()?.before ?? (await steps.list()).map(({ id }) => id);
        return sendOnce(given);
      });
    },

    /** Asks what became of it. None: it was not done, or may still arrive while it `waits`. */
    look(): Promise<Made | undefined> {
      looking.current ??= look().finally(() => {
        looking.current = undefined;
      });
      return looking.current;
    },
  };
}

/**
 * Tells who opens a page what became of a call that an earlier one made without an answer. Whoever
 * presses meanwhile (`busy`) is told by that.
 */
export function useEarlier<Made>(
  look: () => Promise<Made | undefined>,
  busy: boolean,
  done: (made: Made) => void,
): void {
  const isOpen = useIsOpen();
  const lookBack = useEffectEvent(look);
  const tell = useEffectEvent((made: Made | undefined) => {
    if (made !== undefined && isOpen() && !busy) done(made);
  });
  useEffect(() => void lookBack().then(tell, () => undefined), []);
}
