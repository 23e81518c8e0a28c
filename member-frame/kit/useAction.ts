import { useEffectEvent, useRef, useState } from 'react';
import { tapSeries } from '../../platform/tapRule';
import { bvAlert } from '../../services/alert';
import { leftOnPhone } from '../../services/leftOnPhone';
import { pageCache } from '../../services/pageCache';
import { underWay } from '../../services/underWay';
import { logBug, mayBeDone } from '../../utils/failure';
import { isRecord } from '../../utils/json';
import { answered, Refused, type Reply } from '../../utils/reply';
import { ERROR_TEXT, toldWhy, wordsOf } from './errorText';
import { useIsOpen } from './historyStep';
import { doubtOf, isSame, type Listed, type Once, sendOnce, sentences } from './once';
import { tellFailure } from './tellFailure';
import { useLost } from './useLost';

/** What a call gives when it has nothing to say: it tells of no success. */
type Nothing = null | false;

interface Options<Args extends unknown[], T, Entry extends Listed> {
  /**
   * Runs after a success, unless the member has left the page meanwhile. Only here a page leads on.
   * What was found after a lost answer may have been asked for on another page: `asked` tells.
   */
  done?: (reply: Exclude<T, Nothing>, asked: NoInfer<Args>) => void;
  /**
   * The title of an alert that tells of a failure, where the page has no place for the words. A
   * refusal may have another one.
   */
  alert?: string | { refused: string; failed: string };
  /** What a failure without words of its own reads as. */
  failure?: string;
  /**
   * For whatever pays, sends or makes something: it is done once, though its answer is lost, its
   * page is left or opened again, or the app is started anew. Where nothing can tell whether it was
   * done, the next press asks. The arguments of `run` hold all that is asked for, and the work sends
   * them before it waits for anything else.
   */
  once?: Once<Args, T, Entry>;

  // Few pages need what follows.

  /** The same where the page has a place for the words: only who has left it gets the alert. */
  alertAway?: string;
  /**
   * What was typed is forgotten once it was sent, though the page was left, unless the member has
   * changed it since. `now` is what `run` would get first of it; an empty list where it gets nothing.
   */
  typed?: { now: Partial<NoInfer<Args>> | []; forget: (reply: Exclude<T, Nothing>) => void };
  /**
   * Takes a refusal that leads on, in place of words about it; gives false for any other failure. It
   * may ask the server first.
   */
  refused?: (error: unknown, asked: NoInfer<Args>) => boolean | Promise<boolean>;
}

export interface Action<Args extends unknown[]> {
  busy: boolean;
  /** What is being asked for, perhaps from an earlier page: tells which of many rows is busy. */
  sending: Args | undefined;
  /** Why it failed, in words; none after a success or a new start. */
  problem: string | undefined;
  run: (...args: Args) => Promise<void>;
  /** What was asked for `once` and has no answer yet, perhaps on an earlier page. */
  lost: Args | undefined;
  /** Takes the words away, for when the member mends what they are about. */
  clear: () => void;
}

/**
 * What a press starts on the server. While it runs, another press does nothing, nor do further taps
 * of the same series after a fast answer.
 *
 * Work that hands back a reply has failed when there is none (`null`, `false`) or when it is a
 * refusal. Where only `success` true counts, let `succeeded` look at it. Work that hands back
 * nothing at all has failed only when it throws.
 *
 * When the answer to a change is lost, the alert says "Not confirmed yet" whatever its title is, and the
 * page's data is read again. Where one action serves many rows, `run` gets the row or its id first:
 * what was done to one says nothing of another.
 */
export function useAction<
  Args extends unknown[],
  T extends NonNullable<unknown> | null,
  Entry extends Listed = never,
>(work: (...args: Args) => Promise<T>, options?: Options<Args, T, Entry>): Action<Args>;
export function useAction<Args extends unknown[], Entry extends Listed = never>(
  work: (...args: Args) => Promise<void>,
  options?: Options<Args, void, Entry>,
): Action<Args>;
export function useAction<Args extends unknown[], T, Entry extends Listed>(
  work: (...args: Args) => Promise<T>,
  options: Options<Args, T, Entry> = {},
): Action<Args> {
  const { failure = ERROR_TEXT.request_failed, alertAway, once, typed, refused, done } = options;
  const [asking, setAsking] = useState<Args>();
  const [problem, setProblem] = useState<string>();
  const running = useRef(false);
  const startedBy = useRef<number>(undefined);
  const isOpen = useIsOpen();
  // The draw that started the work is old by the time it ends.
  const succeeded = useEffectEvent((args: Args, reply: T) =>
    done?.(reply as Exclude<T, Nothing>, args),
  );
  const arrived = useEffectEvent((args: Args, reply: T) => {
    if (typed && isSame(typed.now, args.slice(0, typed.now.length)))
      typed.forget(reply as Exclude<T, Nothing>);
  });
  const takes = useEffectEvent((error: unknown, args: Args) => refused?.(error, args) ?? false);

  /** For a member who is elsewhere by now, or no longer waits for it. */
  function tellDone(args: Args, reply: T): void {
    arrived(args, reply);
    pageCache.doubt();
    if (!once || once.isQuiet) {
      if (isOpen()) succeeded(args, reply);
      return;
    }
    const { open } = once;
    if (typeof open === 'object' && open.isUrgent?.(reply)) {
      open.lead(reply, ...args);
      return;
    }
    const here = {
      text: typeof open === 'string' ? open : 'OK',
      onPress: () => succeeded(args, reply),
    };
    const there =
      typeof open === 'object'
        ? { text: open.title, onPress: () => open.lead(reply, ...args) }
        : open && here;
    const more = once.adds?.(reply);
    // What is told this once can't wait.
    const later = more ? [] : [{ text: 'Later', style: 'cancel' } as const];
    const buttons = isOpen() ? [here] : there ? [...later, there] : undefined;
    bvAlert('Done', sentences(once, args, more).done, buttons);
  }

  function failed(args: Args, error: unknown): void {
    const why = wordsOf(error, failure);
    setProblem(why);
    // Mostly somebody was quicker, or the member on another phone: the page still shows what was.
    if (error instanceof Refused) pageCache.doubt();
    const alert = options.alert ?? (isOpen() ? undefined : alertAway);
    if (once && !isOpen() && !mayBeDone(error)) {
      bvAlert('Not done', toldWhy(sentences(once, args).notDone, why));
    } else if (alert || (once && !isOpen())) tellFailure(titleOf(alert, error), error, failure);
    else if (mayBeDone(error)) pageCache.doubt();
  }

  const { isSending, asked } = useLost(
    once,
    (given, made: T) => {
      setProblem(undefined);
      tellDone(given, made);
    },
    (given) => once && failed(given, new Refused('', sentences(once, given).notDone)),
  );

  function send(args: Args): Promise<T> {
    const act = async (...given: Args) => checked(await work(...given));
    return once ? sendOnce(once, act, args) : act(...args);
  }

  /** Asked for now: an alert's "Try again" comes from a draw in which it was still being sent. */
  const isUnderWay = () => running.current || (once && underWay.has(leftOnPhone.wishOf(once.name)));

  async function run(...given: Args): Promise<void> {
    // A button that is handed `run` itself adds its press to what is asked for.
    const args = given.filter((one) => !isPress(one)) as Args;
    const taps = tapSeries();
    const isRepeated = taps !== undefined && taps === startedBy.current;
    if (isRepeated || isUnderWay()) return;
    startedBy.current = taps;
    const doubt = once && doubtOf(once);
    if (!doubt) return start(args);
    bvAlert('Not confirmed yet', doubt, [
      { text: 'Not now', style: 'cancel' },
      { text: 'Go on anyway', onPress: () => start(args) },
    ]);
  }

  async function start(args: Args): Promise<void> {
    if (isUnderWay()) return;
    running.current = true;
    setAsking(args);
    setProblem(undefined);
    const free = () => {
      running.current = false;
      setAsking(undefined);
    };
    let reply: T;
    try {
      reply = await send(args);
    } catch (error) {
      logBug(error);
      const isTaken = isOpen() && (await takes(error, args));
      free();
      if (!isTaken) failed(args, error);
      return;
    }
    free();
    if (!isOpen()) return tellDone(args, reply);
    pageCache.drop();
    arrived(args, reply);
    succeeded(args, reply);
  }
  const lost = isSending ? undefined : asked;
  return {
    busy: asking !== undefined || isSending,
    sending: asking ?? (isSending ? asked : undefined),
    problem: problem ?? (once && lost && sentences(once, lost).unsure),
    run,
    lost,
    clear: () => setProblem(undefined),
  };
}

function titleOf(alert: Options<[], unknown, never>['alert'] = 'Not done', error: unknown): string {
  if (typeof alert === 'string') return alert;
  return error instanceof Refused ? alert.refused : alert.failed;
}

const isPress = (given: unknown): boolean => isRecord(given) && 'nativeEvent' in given;

/** Fails when the reply tells of no success. */
function checked<T>(reply: T): T {
  if (reply === false) throw new Error();
  if (reply === null || isRecord(reply)) answered(reply as Reply | null);
  return reply;
}
