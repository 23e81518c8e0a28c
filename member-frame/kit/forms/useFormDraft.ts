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

/** What the form contains now, and what it contained at first. */
interface Typed {
  first: object;
  now: object;
}

/** Where typed text is kept until the member comes back. */
interface Shelf {
  get: () => Typed | undefined;
  set: (left: Typed | undefined) => void;
  subscribe: (listener: () => void) => () => void;
}

/** Typed text by history step, then by the name of the form. */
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

/** Whether text that was typed at this step is still kept. */
export const isLeft = (step: object, name: string): boolean =>
  atStep(step, name).get() !== undefined;

const onPhone = (name: string): Shelf => ({
  get: () => unsentForms.store.get()[name] as Typed | undefined,
  set: (left) => void unsentForms.keep(name, left),
  subscribe: unsentForms.store.subscribe.bind(unsentForms.store),
});

/** The history step that each copy on the phone belongs to, by the name of the copy. */
const copies = new Map<string, object>();

function dropCopies(isOpen: (step: object) => boolean): void {
  for (const [name, step] of copies) {
    if (isOpen(step)) continue;
    copies.delete(name);
    void unsentForms.keep(name, undefined);
  }
}
onStep(dropCopies);
account.onChange((next, expired) => {
  if (expired) return;
  if (next === undefined) dropCopies(() => false);
  // The last member didn't sign out: their session expired, and their text waits for them.
  else copies.clear();
});

function withCopy(step: object, name: string, copyName: string): Shelf {
  const here = atStep(step, name);
  const copy = onPhone(copyName);
  return {
    ...here,
    // A copy that belongs to no step is from an earlier run of the app.
    get: () => here.get() ?? (copies.has(copyName) ? undefined : copy.get()),
    set(left) {
      copies.set(copyName, step);
      here.set(left);
      copy.set(left && sameContent(left.now, left.first) ? undefined : left);
    },
  };
}

/**
 * How long typed text is kept. "step": as long as the member can go back to the page. With `copy`,
 * the text is also stored on the phone, in case Android ends the app. That name must be unique in
 * the whole app.
 *
 * "sent" and "saved": the text is stored on the phone until `forget` is called. It is there however
 * the page is opened, also after a restart. Only for text that anyone who holds the phone may read.
 * If the same form is open a second time, `forget` also empties it there with "sent", but not with
 * "saved".
 */
export type Lasts = 'step' | 'sent' | 'saved' | { copy: string };

type Change<T> = Partial<T> | ((now: T) => Partial<T>);

const changed = <T extends object>(now: T, some: Change<T>): T => ({
  ...now,
  ...(typeof some === 'function' ? some(now) : some),
});

/**
 * Returns the state of a form, `change`, `forget` and `empty`. Pass `change` only the new values.
 * If a notification or an expired session leads the member away, the typed text is still there when
 * they go back, except in fields that were saved elsewhere since. Call `forget` once the form is
 * saved, or `empty` to reset the form as well. The name must be unique on the page, or in the whole
 * app if the text is stored on the phone. Never use this for passwords.
 */
export function useFormDraft<T extends object>(
  name: string,
  atFirst: () => T,
  lasts: Lasts = 'step',
) {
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

  /** What this page last read from the shelf or wrote to it. */
  const known = useRef(shelf?.get());
  const leave = useCallback(
    (left: Typed | undefined) => {
      // An unchanged form leaves nothing on the phone.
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
      // The member has left the page, but sees this change when they go back.
      const left = shelf?.get() ?? { first, now: first };
      leave({ ...left, now: changed(left.now as T, some) });
    },
    [shelf, first, leave],
  );
  const forget = () => {
    // If the form is open again and was changed there, that text is kept.
    if (shelf?.get() === known.current) leave(undefined);
  };
  const empty = () => {
    // Also resets the form if it is open a second time.
    if (shelf?.get() === known.current) leave({ first, now: first });
    setNow(first);
  };

  // A page that the member has left may still send this text, or add to it.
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
