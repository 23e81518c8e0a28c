import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { messageOf } from '../../utils/failure';
import { refusalOf } from '../../utils/reply';
import { ERROR_TEXT, errorText } from './errorText';

interface Options<T> {
  /** What a failure without words of its own reads as. */
  failure?: string;
  /** Runs after a success, unless the member has left the screen meanwhile. */
  done?: (reply: T) => void;
}

export interface Action<Args extends unknown[]> {
  busy: boolean;
  /** Why it failed, in words; none after a success or a new start. */
  problem: string | undefined;
  run: (...args: Args) => Promise<void>;
  /** Takes the words away, for when the member mends what they are about. */
  clear: () => void;
}

/** What a press starts on the server. While it runs, another press does nothing. */
export function useAction<Args extends unknown[], T>(
  work: (...args: Args) => Promise<T>,
  { failure = ERROR_TEXT.request_failed, done }: Options<T> = {},
): Action<Args> {
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string>();
  const running = useRef(false);
  const open = useRef(false);
  // The draw that started the work is old by the time it ends.
  const succeeded = useEffectEvent((reply: T) => done?.(reply));
  useEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
    };
  }, []);

  async function run(...args: Args): Promise<void> {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    setProblem(undefined);
    const outcome = await attempt(() => work(...args), failure);
    running.current = false;
    setBusy(false);
    if ('problem' in outcome) setProblem(outcome.problem);
    else if (open.current) succeeded(outcome.reply);
  }
  return { busy, problem, run, clear: () => setProblem(undefined) };
}

async function attempt<T>(
  work: () => Promise<T>,
  failure: string,
): Promise<{ reply: T } | { problem: string }> {
  try {
    const reply = await work();
    const refusal = refusalOf(reply);
    return refusal === undefined ? { reply } : { problem: inWords(refusal, failure) };
  } catch (error) {
    return { problem: inWords(messageOf(error), failure) };
  }
}

/** Some routes refuse with a sentence, others with a code. */
function inWords(refusal: string, failure: string): string {
  return Object.hasOwn(ERROR_TEXT, refusal) ? errorText(refusal) : refusal || failure;
}
