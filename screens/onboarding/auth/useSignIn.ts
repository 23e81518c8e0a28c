import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { UNREACHABLE } from '@/screens/onboarding/texts';
import { auth, authStore } from '@/services/auth';
import { forgetCodeRequest, readCodeRequest, storeCodeRequest } from './codeRequest';
import {
  type FieldName,
  type Form,
  type Method,
  markUnsure,
  messageFor,
  type Outcome,
  type Problem,
  sendEmailCode,
  sendSmsCode,
  type Tab,
} from './signInCalls';

const EMPTY_FORM: Form = { name: '', phone: '', code: '', email: '', password: '' };

interface Step {
  tab: Tab;
  method: Method;
  /** A code was sent, and the page asks for it. */
  isCodeSent: boolean;
  busy: boolean;
  notice?: string;
  problem?: Problem;
}

/** What a press starts: checks what was typed, calls the server and returns the outcome. */
type Attempt = (form: Form, tab: Tab) => Promise<Outcome>;

const CODE_SENDERS: readonly Attempt[] = [sendSmsCode, sendEmailCode];

/**
 * The attempts on one tab and method. Replies that come after the visitor has changed either are
 * ignored.
 */
interface Visit {
  runningAttempts: Set<Attempt>;
  /** The attempt that the server accepted, although the member could not be loaded yet. */
  acceptedAttempt?: Attempt;
}

const newVisit = (): Visit => ({ runningAttempts: new Set() });

/**
 * Forgets the stored entries. A visitor who leaves doesn't want them back, as the number may have
 * been wrong.
 */
function endVisit(visit: { current: Visit }): void {
  visit.current = newVisit();
  void forgetCodeRequest();
}

interface StartOptions {
  /** The message if an error has none. */
  failure?: string;
  /** Starts even if another attempt is still running. */
  overtakes?: boolean;
}

/** Holds the typed texts, the step on the page, and the running request. */
export function useSignIn(initialTab: Tab) {
  const [form, setForm] = useState(EMPTY_FORM);
  const [step, setStep] = useState<Step>({
    tab: initialTab,
    method: 'phone',
    isCodeSent: false,
    busy: false,
  });
  const visit = useRef(newVisit());

  const resumeCodeStep = useEffectEvent(async () => {
    const thisVisit = visit.current;
    const request = await readCodeRequest();
    if (!request || visit.current !== thisVisit || thisVisit.runningAttempts.size > 0) return;
    const { name, phone, email, tab, method, notice } = request;
    markUnsure(request);
    setForm((previous) => ({ ...previous, name, phone, email }));
    // The visitor may have opened the other tab since, but their code is still valid.
    setStep((previous) => ({ ...previous, tab, method, isCodeSent: true, notice }));
  });
  useEffect(() => {
    void resumeCodeStep();
    // This doesn't run if the phone closes the app, so the stored code request is still there after
    // that.
    return () => endVisit(visit);
  }, []);

  function changeField(field: FieldName, value: string) {
    setForm((previous) => ({ ...previous, [field]: value }));
    if (step.problem) setStep((previous) => ({ ...previous, problem: undefined }));
  }

  const forgetCode = () => setForm((previous) => ({ ...previous, code: '' }));

  /** Changes the tab or method. The new one starts at its first step, and keeps what was typed. */
  function switchTo(choice: { tab: Tab } | { method: Method }) {
    endVisit(visit);
    forgetCode();
    setStep(({ tab, method }) => ({ tab, method, ...choice, isCodeSent: false, busy: false }));
  }

  async function start(attempt: Attempt, { failure = UNREACHABLE, overtakes }: StartOptions = {}) {
    const thisVisit = visit.current;
    const { runningAttempts } = thisVisit;
    if (runningAttempts.has(attempt) || (runningAttempts.size > 0 && !overtakes)) return;
    runningAttempts.add(attempt);
    setStep((previous) => ({ ...previous, busy: true }));
    // The code may arrive before the reply, and the phone may close the app while the visitor reads
    // it.
    const isFirstCode = !step.isCodeSent && CODE_SENDERS.includes(attempt);
    if (isFirstCode) void storeCodeRequest({ ...form, ...step, notice: undefined });
    const outcome = await signIn(attempt, thisVisit).catch((error: unknown) => ({
      text: messageFor(error, failure),
    }));
    runningAttempts.delete(attempt);
    if (visit.current !== thisVisit) return;
    if (typeof outcome === 'object' && 'notice' in outcome) {
      void storeCodeRequest({ ...form, ...step, notice: outcome.notice });
    } else if (isFirstCode) void forgetCodeRequest();
    const busy = runningAttempts.size > 0;
    setStep((previous) => ({ ...previous, busy, problem: undefined, ...stepAfter(outcome) }));
  }

  async function signIn(attempt: Attempt, thisVisit: Visit): Promise<Outcome> {
    // An accepted code is used up, so the server would refuse it the second time.
    if (thisVisit.acceptedAttempt !== attempt) {
      const outcome = await attempt(form, step.tab);
      thisVisit.acceptedAttempt = outcome === 'accepted' ? attempt : undefined;
      // The page may not close before the phone ends the app.
      if (outcome === 'accepted') void forgetCodeRequest();
      if (outcome !== 'accepted' && outcome !== 'unclear') return outcome;
    }
    await auth.refresh();
    return authStore.get().user ? 'signed-in' : { text: UNREACHABLE };
  }

  return { form, ...step, changeField, forgetCode, switchTo, start };
}

function stepAfter(outcome: Outcome): Partial<Step> {
  if (typeof outcome === 'string') return {};
  return 'notice' in outcome ? { isCodeSent: true, notice: outcome.notice } : { problem: outcome };
}
