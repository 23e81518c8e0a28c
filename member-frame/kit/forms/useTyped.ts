import {
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
} from 'react';
import { account } from '../../../api/account';
import { AccountStore } from '../../../services/accountStore';
import { unsentForms } from '../../../services/unsentForms';
import { sameContent, withChanges } from '../../../utils/same';
import { HistoryStep, onStep } from '../historyStep';
import { useOwnName } from '../useOwnName';

/** What was typed, and what stood there before. */
interface Typed {
  first: object;
  now: object;
}

/** Where it waits for the member to come back. */
interface Shelf {
  get: () => Typed | undefined;
  set: (left: Typed | undefined) => void;
  subscribe: (listener: () => void) => () => void;
}

/** By the step of the history at which it was typed, and by name. */
const typed = new AccountStore<
  { byStep: WeakMap<object, Map<string, Typed | undefined>> } | undefined
>(undefined, true);

const atStep = (step: object, name: string): Shelf => ({
  get: () => typed.get()?.byStep.get(step)?.get(name),
  set(left) {
    const byStep = typed.get()?.byStep ?? new WeakMap<object, Map<string, Typed | undefined>>();
    typed.set({ byStep: byStep.set(step, new Map(byStep.get(step)).set(name, left)) });
  },
  subscribe: typed.subscribe.bind(typed),
});

/** Whether what was typed at a step still waits there. */
export const isLeft = (step: object, name: string): boolean =>
  atStep(step, name).get() !== undefined;

const onPhone = (name: string): Shelf => ({
  get: () => unsentForms.store.get()[name] as Typed | undefined,
  set: (left) => void unsentForms.keep(name, left),
  subscribe: unsentForms.store.subscribe.bind(unsentForms.store),
});

/** By its name on the phone: the step whose page a copy belongs to. */
const copies = new Map<string, object>();

function dropCopies(isOpen: (step: object) => boolean): void {
  for (const [name, step] of copies) {
    if (isOpen(step)) continue;
    copies.delete(name);
    void unsentForms.keep(name, undefined);
  }
}
onStep(dropCopies);
account.onChange((_, expired) => {
  if (!expired) dropCopies(() => false);
});

function withCopy(step: object, name: string, copyName: string): Shelf {
  const here = atStep(step, name);
  const copy = onPhone(copyName);
  return {
    ...here,
    // A copy that belongs to no page is from an earlier run.
    get: () => here.get() ?? (copies.has(copyName) ? undefined : copy.get()),
    set(left) {
      copies.set(copyName, step);
      here.set(left);
      copy.set(left && sameContent(left.now, left.first) ? undefined : left);
    },
  };
}

/**
 * How long it lasts. "step": while the way back leads to its page. With a `copy` on the phone, under a
 * name that is its own in the whole app, it is also there after Android has ended the app meanwhile.
 *
 * "sent" and "saved": it lies on the phone until it is forgotten, and is there also when the page is
 * opened in another way, or the app anew. Only for what whoever holds the phone may read. What was
 * "saved" stays in sight where the form is open a second time; what was "sent" doesn't.
 */
export type Lasts = 'step' | 'sent' | 'saved' | { copy: string };

type Change<T> = Partial<T> | ((now: T) => Partial<T>);

const changed = <T extends object>(now: T, some: Change<T>): T => ({
  ...now,
  ...(typeof some === 'function' ? some(now) : some),
});

/**
 * The state of a form; a change names only what is new. After a notification or an expired session
 * has led a member away, the way back leads to what was typed, but for fields that were saved
 * elsewhere meanwhile. `forget` it once it is saved, or `empty` the form as well. The name is its own
 * on its page, and for what lies on the phone in the whole app. Never for passwords.
 */
export function useTyped<T extends object>(name: string, atFirst: () => T, lasts: Lasts = 'step') {
  const step = useContext(HistoryStep);
  const [owner] = useState(account.owner);
  const isDraft = lasts === 'sent' || lasts === 'saved';
  const copy = typeof lasts === 'object' ? unsentForms.nameOf(lasts.copy, owner) : undefined;
  useOwnName(isDraft ? unsentForms : step, `what is typed as "${name}"`);
  const shelf = useMemo(() => {
    if (isDraft) return onPhone(unsentForms.nameOf(name, owner));
    return step && (copy ? withCopy(step, name, copy) : atStep(step, name));
  }, [isDraft, copy, step, name, owner]);
  const [first] = useState(atFirst);
  const shown = (left: Typed | undefined) =>
    left ? withChanges(left.now as T, left.first as T, first) : first;
  const [start] = useState(() => shown(shelf?.get()));
  const [now, setNow] = useState(start);

  /** What lies there, as far as this page knows. */
  const known = useRef(shelf?.get());
  const leave = useCallback(
    (left: Typed | undefined) => {
      // A form that is as empty as at first leaves none.
      known.current = isDraft && left && sameContent(left.now, left.first) ? undefined : left;
      shelf?.set(known.current);
    },
    [shelf, isDraft],
  );
  useEffect(() => {
    if (now !== start && now !== known.current?.now) leave({ first, now });
  }, [leave, now, start, first]);
  useEffect(() => {
    // The copy of an earlier run belongs to this page from now on.
    if (copy && known.current) shelf?.set(known.current);
  }, [copy, shelf]);

  const hasLeft = useRef(false);
  const change = useCallback(
    (some: Change<T>) => {
      if (!hasLeft.current) return setNow((to) => changed(to, some));
      // A member who has left finds the change on the way back.
      const left = shelf?.get() ?? { first, now: first };
      leave({ ...left, now: changed(left.now as T, some) });
    },
    [shelf, first, leave],
  );
  const forget = () => {
    // A form that was opened again and changed goes on with that.
    if (shelf?.get() === known.current) leave(undefined);
  };
  const empty = () => {
    // It may be open a second time by now, and is empty there too.
    if (shelf?.get() === known.current) leave({ first, now: first });
    setNow(first);
  };

  // An earlier page may still send it, or add to it.
  const follow = useEffectEvent(() => {
    const left = shelf?.get();
    if (left === known.current) return;
    known.current = left;
    if (left || lasts === 'sent') setNow(shown(left));
  });
  useEffect(() => shelf?.subscribe(() => follow()), [shelf]);

  useEffect(() => {
    hasLeft.current = false;
    return () => {
      hasLeft.current = true;
    };
  }, []);
  return [now, change, forget, empty] as const;
}
