import {
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useRef,
  useState,
} from 'react';
import { account } from '@/api/account';
import { HistoryStep, onPageChange } from '@/member-frame/kit/historyStep';
import { useUniqueName } from '@/member-frame/kit/useUniqueName';
import { AccountStore } from '@/services/accountStore';
import { formCopyKey, unsentForms } from '@/services/unsentForms';
import { sameContent, withChanges } from '@/utils/same';

/** What the form contains now, and what it contained at first. */
interface Draft {
  first: object;
  now: object;
}

/** Where a draft is kept until the member comes back. */
interface DraftStore {
  get: () => Draft | undefined;
  set: (draft: Draft | undefined, hasLeft?: boolean) => void;
  subscribe: (listener: () => void) => () => void;
}

type DraftsByStep = WeakMap<object, Map<string, Draft | undefined>>;

/** The drafts by history step, then by the name of the form. */
const drafts = new AccountStore<{ byStep: DraftsByStep } | undefined>(undefined, true);

const createStepStore = (step: object, name: string): DraftStore => ({
  get: () => drafts.get()?.byStep.get(step)?.get(name),
  set(draft) {
    const byStep: DraftsByStep = drafts.get()?.byStep ?? new WeakMap();
    drafts.set({ byStep: byStep.set(step, (byStep.get(step) ?? new Map()).set(name, draft)) });
  },
  subscribe: drafts.subscribe.bind(drafts),
});

/** Makes two steps of the same page share its drafts, including those of hidden forms. */
function shareDrafts(oldStep: object, newStep: object): void {
  const byStep = drafts.get()?.byStep;
  const earlierDrafts = byStep?.get(oldStep);
  if (earlierDrafts) byStep?.set(newStep, earlierDrafts);
}

/** Whether the draft from this step is still kept. */
export const hasDraft = (step: object, name: string): boolean =>
  createStepStore(step, name).get() !== undefined;

/** Returns what to store on the phone: nothing for an unchanged form. */
const onlyIfChanged = (draft: Draft | undefined): Draft | undefined =>
  draft && sameContent(draft.now, draft.first) ? undefined : draft;

const createPhoneStore = (name: string): DraftStore => ({
  get: () => unsentForms.store.get()[name] as Draft | undefined,
  set: (draft) => void unsentForms.keep(name, draft),
  subscribe: unsentForms.store.subscribe.bind(unsentForms.store),
});

/** The history step that each copy on the phone belongs to, by the name of the copy. */
const stepOfCopy = new Map<string, object>();

function dropCopies(isOpen: (step: object) => boolean): void {
  for (const [name, step] of stepOfCopy) {
    if (isOpen(step)) continue;
    stepOfCopy.delete(name);
    void unsentForms.keep(name, undefined);
  }
}
onPageChange(dropCopies);
account.onChange((_, hasExpired) => {
  if (!hasExpired) stepOfCopy.clear();
});

function createCopiedStore(step: object, name: string, nameOfCopy: string): DraftStore {
  const stepStore = createStepStore(step, name);
  const phoneStore = createPhoneStore(nameOfCopy);
  return {
    ...stepStore,
    // A copy that belongs to no step is from an earlier run of the app.
    get: () => stepStore.get() ?? (stepOfCopy.has(nameOfCopy) ? undefined : phoneStore.get()),
    set(draft, hasLeft) {
      stepStore.set(draft);
      const stored = onlyIfChanged(draft);
      // The member may have typed something into the same form on another page since. Only typing
      // replaces that.
      const isOwn = (stepOfCopy.get(nameOfCopy) ?? step) === step;
      if (!isOwn && (hasLeft || !stored)) return;
      stepOfCopy.set(nameOfCopy, step);
      phoneStore.set(stored);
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
export type DraftLifetime = 'step' | 'sent' | 'saved' | { copy: string };

type Change<T> = Partial<T> | ((current: T) => Partial<T>);

const applyChange = <T extends object>(current: T, changes: Change<T>): T => ({
  ...current,
  ...(typeof changes === 'function' ? changes(current) : changes),
});

/**
 * Returns the state of a form, `change`, `forget`, `empty` and `accept`. Pass `change` only the new
 * values. If a notification or an expired session leads the member away, the typed text is still
 * there when they go back, except in fields that were saved elsewhere since. Call `forget` once the
 * form is saved, or `empty` to reset the form as well. If a saved form stays open, `accept` shows
 * what was saved, and keeps what the member has changed since they sent it. The name must be unique
 * on the page, or in the whole app if the text is stored on the phone. Never use this for passwords.
 */
export function useFormDraft<T extends object>(
  name: string,
  getInitial: () => T,
  lifetime: DraftLifetime = 'step',
) {
  const step = useContext(HistoryStep);
  const [owner] = useState(account.lastUid);
  const isOnPhone = lifetime === 'sent' || lifetime === 'saved';
  const copy = typeof lifetime === 'object' ? formCopyKey(lifetime.copy, owner) : undefined;
  useUniqueName(isOnPhone ? unsentForms : step, `what is typed as "${name}"`);
  const draftStore = useMemo(() => {
    if (isOnPhone) return createPhoneStore(unsentForms.nameOf(name, owner));
    return step && (copy ? createCopiedStore(step, name, copy) : createStepStore(step, name));
  }, [isOnPhone, copy, step, name, owner]);
  const [initialValues, setInitialValues] = useState(getInitial);
  const valuesIn = (draft: Draft | undefined) =>
    draft ? withChanges(draft.now as T, draft.first as T, initialValues) : initialValues;
  const [startValues] = useState(() => valuesIn(draftStore?.get()));
  const [values, setValues] = useState(startValues);

  /** What this page last read from the store or wrote to it. */
  const lastDraft = useRef(draftStore?.get());
  const storeDraft = useCallback(
    (draft: Draft | undefined, isAway?: boolean) => {
      lastDraft.current = isOnPhone ? onlyIfChanged(draft) : draft;
      draftStore?.set(lastDraft.current, isAway);
    },
    [draftStore, isOnPhone],
  );
  const lastStep = useRef(step);
  useEffect(() => {
    // A notification can open this page again, which gives it a new step.
    if (lastStep.current && step) shareDrafts(lastStep.current, step);
    lastStep.current = step;
  }, [step]);
  useEffect(() => {
    if (values !== startValues && values !== lastDraft.current?.now)
      storeDraft({ first: initialValues, now: values });
  }, [storeDraft, values, startValues, initialValues]);
  useEffect(() => {
    // The copy of an earlier run belongs to this page from now on.
    if (copy && lastDraft.current) draftStore?.set(lastDraft.current);
  }, [copy, draftStore]);

  const hasLeft = useRef(false);
  const change = useCallback(
    (changes: Change<T>) => {
      if (!hasLeft.current) return setValues((previous) => applyChange(previous, changes));
      // The member has left the page, but sees this change when they go back.
      const draft = draftStore?.get() ?? { first: initialValues, now: initialValues };
      storeDraft({ ...draft, now: applyChange(draft.now as T, changes) }, true);
    },
    [draftStore, initialValues, storeDraft],
  );
  const forget = () => {
    // If the form is open again and was changed there, that text is kept.
    if (draftStore?.get() === lastDraft.current) storeDraft(undefined);
  };
  const empty = () => {
    // Also resets the form if it is open a second time.
    if (draftStore?.get() === lastDraft.current)
      storeDraft({ first: initialValues, now: initialValues });
    setValues(initialValues);
  };
  const accept = (sentValues: T, savedValues: T) => {
    setInitialValues(savedValues);
    setValues((current) => withChanges(savedValues, sentValues, current));
  };

  // A page that the member has left may still send this text, or add to it.
  const readStored = useEffectEvent(() => {
    const draft = draftStore?.get();
    if (draft === lastDraft.current) return;
    lastDraft.current = draft;
    if (draft || lifetime === 'sent') setValues(valuesIn(draft));
  });
  useEffect(() => draftStore?.subscribe(() => readStored()), [draftStore]);

  useEffect(() => {
    hasLeft.current = false;
    return () => {
      hasLeft.current = true;
    };
  }, []);
  return [values, change, forget, empty, accept] as const;
}
