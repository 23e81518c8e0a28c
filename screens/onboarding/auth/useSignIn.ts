import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { auth, authStore } from '../../../services/auth';
import { UNREACHABLE } from '../texts';
import { askedBefore, forgetAsked, keepAsked } from './askedFor';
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
} from './roads';

const EMPTY: Form = { name: '', phone: '', code: '', email: '', password: '' };

interface Step {
  tab: Tab;
  method: Method;
  /** A code is on its way and is asked for. */
  coded: boolean;
  busy: boolean;
  notice?: string;
  problem?: Problem;
}

/** What a press starts: it looks at what was typed, asks the server and says where that led. */
type Road = (form: Form, tab: Tab) => Promise<Outcome>;

const SENDING: readonly Road[] = [sendSmsCode, sendEmailCode];

/** Belongs to one tab and method: what is answered after a change of them is for nobody. */
interface Visit {
  running: Set<Road>;
  /** The server has let this road in, but the member could not be read yet. */
  accepted?: Road;
}

const newVisit = (): Visit => ({ running: new Set() });

/**
 * A member who turns away wants nothing of it back, such as a number in which a digit was wrong.
 */
function leave(visit: { current: Visit }): void {
  visit.current = newVisit();
  void forgetAsked();
}

interface TakeOptions {
  /** What a thrown failure without words reads as. */
  failure?: string;
  /** Doesn't wait for the end of another road. */
  overtakes?: boolean;
}

/** The typed texts, the step they belong to, and the one request in flight. */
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
    const here = visit.current;
    const asked = await askedBefore();
    if (!asked || visit.current !== here || here.running.size > 0) return;
    const { name, phone, email, tab, method, notice } = asked;
    goOnWith(asked);
    setForm((before) => ({ ...before, name, phone, email }));
    // Also for a visitor who came by the other button: their code is still good.
    setStep((before) => ({ ...before, tab, method, coded: true, notice }));
  });
  useEffect(() => {
    void goOn();
    // An app that the phone closes runs this no more: there the code is still waited for.
    return () => leave(visit);
  }, []);

  function type(field: FieldName, typed: string) {
    setForm((before) => ({ ...before, [field]: typed }));
    if (step.problem) setStep((before) => ({ ...before, problem: undefined }));
  }

  const forgetCode = () => setForm((before) => ({ ...before, code: '' }));

  /** Another tab or method starts at its first step; what was typed stays. */
  function choose(choice: { tab: Tab } | { method: Method }) {
    leave(visit);
    forgetCode();
    setStep(({ tab, method }) => ({ tab, method, ...choice, coded: false, busy: false }));
  }

  async function take(road: Road, { failure = UNREACHABLE, overtakes }: TakeOptions = {}) {
    const here = visit.current;
    const { running } = here;
    if (running.has(road) || (running.size > 0 && !overtakes)) return;
    running.add(road);
    setStep((before) => ({ ...before, busy: true }));
    // The code may arrive before the reply, and the phone may close the app while the visitor reads it.
    const isFirst = !step.coded && SENDING.includes(road);
    if (isFirst) void keepAsked({ ...form, ...step, notice: undefined });
    const outcome = await arrive(road, here).catch((error: unknown) => ({
      text: thrownText(error, failure),
    }));
    running.delete(road);
    if (visit.current !== here) return;
    if (typeof outcome === 'object' && 'sent' in outcome) {
      void keepAsked({ ...form, ...step, notice: outcome.sent });
    } else if (isFirst) void forgetAsked();
    const busy = running.size > 0;
    setStep((before) => ({ ...before, busy, problem: undefined, ...shown(outcome) }));
  }

  async function arrive(road: Road, here: Visit): Promise<Outcome> {
    // An accepted code is used up: asking with it again could only be refused.
    if (here.accepted !== road) {
      const outcome = await road(form, step.tab);
      here.accepted = outcome === 'accepted' ? road : undefined;
      if (outcome !== 'accepted' && outcome !== 'unsaid') return outcome;
    }
    await auth.refresh();
    return authStore.get().user ? 'signed-in' : { text: UNREACHABLE };
  }

  return { form, ...step, type, forgetCode, choose, take };
}

function shown(outcome: Outcome): Partial<Step> {
  if (typeof outcome === 'string') return {};
  return 'sent' in outcome ? { coded: true, notice: outcome.sent } : { problem: outcome };
}
