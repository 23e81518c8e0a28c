import { useEffectEvent, useRef, useState } from 'react';
import { kept } from '../../services/kept';
import { mayBeDone } from '../../utils/failure';
import { isRecord } from '../../utils/json';
import { answered, Refused, type Reply } from '../../utils/reply';
import { restOfTap } from './doubleTap';
import { ERROR_TEXT, wordsOf } from './errorText';
import { tellFailure } from './tellFailure';
import { useIsOpen } from './useIsOpen';
import { type Find, useOnce } from './useOnce';

/** What a call gives when it has nothing to say: it tells of no success. */
type Nothing = null | false;

interface Options<Args extends unknown[], T> {
  /** What a failure without words of its own reads as. */
  failure?: string;
  /**
   * The title of an alert that tells of a failure, where the page has no place for the words. A
   * refusal may have another one.
   */
  alert?: string | { refused: string; failed: string };
  /** As `useOnce`: what was done although the answer was lost, or none. */
  find?: Find<Args, T>;
  /** For what was typed: it was sent, so it must not come back, also to who has left meanwhile. */
  forget?: () => void;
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
 *
 * When the answer to a change is lost, the alert says "No answer yet" whatever its title is, and the
 * page's data is read again. A page that can look for what was done names that with `find`. Where one
 * action serves many rows, `run` gets the row or its id first: what was done to one says nothing of
 * another.
 */
export function useAction<Args extends unknown[], T extends NonNullable<unknown> | null>(
  work: (...args: Args) => Promise<T>,
  options?: Options<Args, T>,
): Action<Args>;
export function useAction<Args extends unknown[]>(
  work: (...args: Args) => Promise<void>,
  options?: Options<Args, void>,
): Action<Args>;
export function useAction<Args extends unknown[], T>(
  work: (...args: Args) => Promise<T>,
  { failure = ERROR_TEXT.request_failed, alert, find, forget, done }: Options<Args, T> = {},
): Action<Args> {
  const [busy, setBusy] = useState(false);
  const [problem, setProblem] = useState<string>();
  const running = useRef(false);
  const isOpen = useIsOpen();
  const workOnce = useOnce(
    async (...args: Args) => ({ args, reply: checked(await work(...args)) }),
    find &&
      (async (...args: Args) => {
        const reply = await find(...args);
        return reply === undefined ? undefined : { args, reply };
      }),
  );
  // The draw that started the work is old by the time it ends.
  const succeeded = useEffectEvent((reply: Exclude<T, Nothing>) => done?.(reply));

  async function run(...args: Args): Promise<void> {
    if (running.current) return;
    running.current = true;
    setBusy(true);
    // Words that go at once move the page under the second tap of a double tap.
    const fading = afterTap(() => setProblem(undefined));
    const free = () => {
      running.current = false;
      setBusy(false);
    };
    let reply: T;
    try {
      let ended = await workOnce(...args);
      if (idIn(ended.args) !== idIn(args)) ended = await workOnce(...args);
      reply = ended.reply;
    } catch (error) {
      free();
      clearTimeout(fading);
      setProblem(wordsOf(error, failure));
      if (alert) tellFailure(titleOf(alert, error), error, failure);
      else if (mayBeDone(error)) kept.doubt();
      return;
    }
    afterTap(free);
    kept.drop();
    forget?.();
    if (isOpen()) succeeded(reply as Exclude<T, Nothing>);
  }
  return { busy, problem, run, clear: () => setProblem(undefined) };
}

function titleOf(alert: NonNullable<Options<[], unknown>['alert']>, error: unknown): string {
  if (typeof alert === 'string') return alert;
  return error instanceof Refused ? alert.refused : alert.failed;
}

/** Of the row that an action is about; none where there is only one thing to act on. */
function idIn([first]: readonly unknown[]): unknown {
  return isRecord(first) ? first.id : typeof first === 'number' && first;
}

function afterTap(step: () => void) {
  const rest = restOfTap();
  if (rest) return setTimeout(step, rest);
  step();
}

/** Fails when the reply tells of no success. */
function checked<T>(reply: T): T {
  if (reply === false) throw new Error();
  if (reply === null || isRecord(reply)) answered(reply as Reply | null);
  return reply;
}
