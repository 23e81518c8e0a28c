import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { auth, authStore } from '../../../services/auth';
import { UNREACHABLE } from '../texts';
import { forgetCodeRequest, readCodeRequest, storeCodeRequest } from './codeRequest';
import {
  type FieldName,
  type Form,
  goOnWith,
  type Method,
  type Outcome,
  type Problem,
  sendEmailCode,
  sendSmsCode,
  type Tab,
  thrownText,
} from './signInCalls';

const EMPTY: Form = { name: '', phone: '', code: '', email: '', password: '' };

interface Step {
  tab: Tab;
  method: Method;
  /** A code was sent, and the page asks for it. */
  coded: boolean;
  busy: boolean;
  notice?: string;
  problem?: Problem;
}

/** What a press starts: checks what was typed, calls the server and returns the outcome. */
type Attempt = (form: Form, tab: Tab) => Promise<Outcome>;

const SENDING: readonly Attempt[] = [sendSmsCode, sendEmailCode];

/**
 * The attempts on one tab and method. Replies that come after the visitor has changed either are
 * ignored.
 */
interface Visit {
  running: Set<Attempt>;
  /** The attempt that the server accepted, although the member could not be loaded yet. */
  accepted?: Attempt;
}

const newVisit = (): Visit => ({ running: new Set() });

/**
 * Forgets the stored entries. A visitor who leaves doesn't want them back, as the number may have
 * been wrong.
 */
function leave(visit: { current: Visit }): void {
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
  const [form, setForm] = useState(EMPTY);
  const [step, setStep] = useState<Step>({
    tab: initialTab,
    method: 'phone',
    coded: false,
    busy: false,
  });
  const visit = useRef(newVisit());

  const goOn = useEffectEvent(async () => {
    const thisVisit = visit.current;
    const request = await readCodeRequest();
    if (!request || visit.current !== thisVisit || thisVisit.running.size > 0) return;
    const { name, phone, email, tab, method, notice } = request;
    goOnWith(request);
    setForm((previous) => ({ ...previous, name, phone, email }));
    // The visitor may have opened the other tab since, but their code is still valid.
    setStep((previous) => ({ ...previous, tab, method, coded: true, notice }));
  });
  useEffect(() => {
    void goOn();
    // This doesn't run if the phone closes the app, so the stored code request is still there after
    // that.
    return () => leave(visit);
  }, []);

  function type(field: FieldName, typed: string) {
    setForm((previous) => ({ ...previous, [field]: typed }));
    if (step.problem) setStep((previous) => ({ ...previous, problem: undefined }));
  }

  const forgetCode = () => setForm((previous) => ({ ...previous, code: '' }));

  /** Changes the tab or method. The new one starts at its first step, and keeps what was typed. */
  function choose(choice: { tab: Tab } | { method: Method }) {
    leave(visit);
    forgetCode();
    setStep(({ tab, method }) => ({ tab, method, ...choice, coded: false, busy: false }));
  }

  async function start(attempt: Attempt, { failure = UNREACHABLE, overtakes }: StartOptions = {}) {
    const thisVisit = visit.current;
    const { running } = thisVisit;
    if (running.has(attempt) || (running.size > 0 && !overtakes)) return;
    running.add(attempt);
    setStep((previous) => ({ ...previous, busy: true }));
    // The code may arrive before the reply, and the phone may close the app while the visitor reads
    // it.
    const isFirst = !step.coded && SENDING.includes(attempt);
    if (isFirst) void storeCodeRequest({ ...form, ...step, notice: undefined });
    const outcome = await signIn(attempt, thisVisit).catch((error: unknown) => ({
      text: thrownText(error, failure),
    }));
    running.delete(attempt);
    if (visit.current !== thisVisit) return;
    if (typeof outcome === 'object' && 'sent' in outcome) {
      void storeCodeRequest({ ...form, ...step, notice: outcome.sent });
    } else if (isFirst) void forgetCodeRequest();
    const busy = running.size > 0;
    setStep((previous) => ({ ...previous, busy, problem: undefined, ...stepAfter(outcome) }));
  }

  async function signIn(attempt: Attempt, thisVisit: Visit): Promise<Outcome> {
    // An accepted code is used up, so the server would refuse it the second time.
    if (thisVisit.accepted !== attempt) {
      const outcome = await attempt(form, step.tab);
      thisVisit.accepted = outcome === 'accepted' ? attempt : undefined;
      // The page may not close before the phone ends the app.
      if (outcome === 'accepted') void forgetCodeRequest();
      if (outcome !== 'accepted' && outcome !== 'unclear') return outcome;
    }
    await auth.refresh();
    return authStore.get().user ? 'signed-in' : { text: UNREACHABLE };
  }

  return { form, ...step, type, forgetCode, choose, start };
}

function stepAfter(outcome: Outcome): Partial<Step> {
  if (typeof outcome === 'string') return {};
  return 'sent' in outcome ? { coded: true, notice: outcome.sent } : { problem: outcome };
}
