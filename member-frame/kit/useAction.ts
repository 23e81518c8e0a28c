import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { bvAlert } from '../../services/alert';
import { kept } from '../../services/kept';
import { messageOf, Unanswered } from '../../utils/failure';
import { refusalOf } from '../../utils/reply';
import { restOfTap } from './doubleTap';
import { ERROR_TEXT, inWords } from './errorText';

/** What a call gives when it has nothing to say: it tells of no success. */
type Nothing = null | false;

interface Options<T> {
  /** What a failure without words of its own reads as. */
  failure?: string;
  /** The title of an alert that tells of a failure, where the page has no place for the words. */
  alert?: string;
  /** Its title in place of that one when nobody knows whether the work was done. */
  unsure?: string;
  /** Runs after a success, unless the member has left the screen meanwhile. */
  done?: (reply: Exclude<T, Nothing>) => void;
}

export interface Action<Args extends unknown[]> {
  busy: boolean;
  /** Why it failed, in words; none after a success or a new start. */
  problem: string | undefined;
  run: (...args: Args) => Promise<void>;
  /** Takes the words away, for when the member mends what they are about. */
  clear: () => void;
}

/**
 * What a press starts on the server. While it runs, another press does nothing, nor does the second
 * one of a double tap after a fast answer: by then the next row, or the way back, may stand there.
 *
 * Work that hands back a reply has failed when there is none (`null`, `false`) or when it is a
 * refusal. Where only `success` true counts, let `succeeded` look at it. Work that hands back
 * nothing at all has failed only when it throws.
 */
export function useAction<Args extends unknown[], T extends NonNullable<unknown> | null>(
  work: (...args: Args) => Promise<T>,
  options?: Options<T>,
): Action<Args>;
export function useAction<Args extends unknown[]>(
  work: (...args: Args) => Promise<void>,
  options?: Options<void>,
): Action<Args>;
export function useAction<Args extends unknown[], T>(
  work: (...args: Args) => Promise<T>,
  { failure = ERROR_TEXT.request_failed, alert, unsure = alert, done }: Options<T> = {},
): Action<Args> {
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string>();
  const running = useRef(false);
  const open = useRef(false);
  // The draw that started the work is old by the time it ends.
  const succeeded = useEffectEvent((reply: Exclude<T, Nothing>) => done?.(reply));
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
    // Words that go at once move the page under the second tap of a double tap.
    const fading = afterTap(() => setProblem(undefined));
    const outcome = await attempt(() => work(...args), failure);
    const free = () => {
      running.current = false;
      setBusy(false);
    };
    if ('problem' in outcome) {
      free();
      clearTimeout(fading);
      setProblem(outcome.problem);
      const title = outcome.lost ? unsure : alert;
      if (title) bvAlert(title, outcome.problem);
    } else {
      afterTap(free);
      kept.drop();
      if (open.current) succeeded(outcome.reply);
    }
  }
  return { busy, problem, run, clear: () => setProblem(undefined) };
}

function afterTap(step: () => void) {
  const rest = restOfTap();
  if (rest) return setTimeout(step, rest);
  step();
}

async function attempt<T>(
  work: () => Promise<T>,
  failure: string,
): Promise<{ reply: Exclude<T, Nothing> } | { problem: string; lost?: boolean }> {
  try {
    const reply = await work();
    if (reply === null || reply === false) return { problem: failure };
    const refusal = refusalOf(reply);
    if (refusal !== undefined) return { problem: inWords(refusal, failure) };
    return { reply: reply as Exclude<T, Nothing> };
  } catch (error) {
    const lost = error instanceof Unanswered;
    return { problem: inWords(messageOf(error), failure), lost };
  }
}
