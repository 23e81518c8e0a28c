import { useEffectEvent, useRef, useState } from 'react';
import { isBlindTap, tapSeries } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { inFlight } from '@/services/inFlight';
import { pageCache } from '@/services/pageCache';
import { unfinishedWork } from '@/services/unfinishedWork';
import { logBug, mayBeDone } from '@/utils/failure';
import { isRecord } from '@/utils/json';
import { Refused, type Reply, requireReply } from '@/utils/reply';
import { ERROR_TEXT, failureText, withReason } from './errorText';
import { useIsOpen } from './historyStep';
import {
  DoneBefore,
  doubtOf,
  hasSameArgs,
  type ListEntry,
  messagesFor,
  type Once,
  sendOnce,
} from './once';
import { showFailure } from './showFailure';
import { afterSuccess } from './useAsync';
import { useLostRequest } from './useLostRequest';

/** Replies that don't confirm a success. `onDone` never gets them. */
type NoSuccess = null | false;

interface Options<Args extends unknown[], T, Entry extends ListEntry> {
  /**
   * Runs after a success, unless the member has left the page. Open the next page only from here.
   * If the result was found after a lost reply, another page may have sent the request: `args` has
   * its arguments. If a load that it starts fails, the page says that the change worked.
   */
  onDone?: (reply: Exclude<T, NoSuccess>, args: NoInfer<Args>) => void;
  /**
   * The title of an alert about a failure, for pages that don't show `problem`. A refusal can have
   * its own title.
   */
  alert?: string | { refused: string; failed: string };
  /** What the member reads if a failure has no message. */
  failure?: string;
  /**
   * For everything that pays, sends or creates something. It is done only once, even if the reply
   * is lost, the page is closed or opened again, or the app restarts. If the app can't find out
   * whether it was done, the next press asks the member. The arguments of `run` must contain
   * everything that is sent, and `work` must send the request before it waits for anything else.
   */
  once?: Once<Args, T, Entry>;

  // Most pages don't need the options below.

  /**
   * The title of an alert about a failure for members who have left the page. For pages that show
   * `problem`.
   */
  alertAway?: string;
  /**
   * For a form: `forget` is called once its text was sent, even if the member has left the page,
   * but not if they have changed the text since. `args` has the first arguments that `run` would
   * get now. It is empty if `run` doesn't get the text.
   */
  draft?: { args: Partial<NoInfer<Args>> | []; forget: (reply: Exclude<T, NoSuccess>) => void };
  /**
   * Whether the work has changed anything, if that isn't certain: it may only check something, or
   * handle a refusal itself. If it hasn't, a failed load says nothing about a change.
   */
  hasChanged?: (reply: Exclude<T, NoSuccess>) => boolean;
  /**
   * Runs after each failure. Returns true if it has handled a refusal, for example by opening
   * another page: then no message is shown. It may ask the server first.
   */
  onFailure?: (error: unknown, args: NoInfer<Args>) => boolean | Promise<boolean>;
}

export interface Action<Args extends unknown[]> {
  busy: boolean;
  /**
   * The arguments of the running request. They show which of many rows is busy. An earlier page may
   * have sent the request.
   */
  runningArgs: Args | undefined;
  /** Tells the member why the last try failed, or that its result isn't known. */
  problem: string | undefined;
  run: (...args: Args) => Promise<void>;
  /** The arguments of a `once` request that has no reply yet. An earlier page may have sent it. */
  lostArgs: Args | undefined;
  /** Removes `problem`, for when the member corrects what it is about. */
  clear: () => void;
}

/**
 * For buttons that change something on the server: `run` calls `work`. It ignores further presses
 * while `work` runs, and the rest of a series of quick taps, however fast the reply is. With
 * `once`, it also ignores a tap on a button that the member can't have read.
 *
 * In a list, give each row its own `useAction`, with the row's id in the name of `once`. If the rows
 * share one, a press in one row is ignored while another row is being changed.
 *
 * If `work` returns a reply, the action has failed if the reply is `null`, `false` or a refusal. If
 * only `success: true` counts, pass the reply through `requireSuccess`. If `work` returns nothing,
 * the action has failed only if `work` throws.
 *
 * If the reply to a change is lost, the alert is always titled "Not confirmed yet", and the page
 * loads its data again.
 */
export function useAction<
  Args extends unknown[],
  T extends NonNullable<unknown> | null,
  Entry extends ListEntry = never,
>(work: (...args: Args) => Promise<T>, options?: Options<Args, T, Entry>): Action<Args>;
export function useAction<Args extends unknown[], Entry extends ListEntry = never>(
  work: (...args: Args) => Promise<void>,
  options?: Options<Args, void, Entry>,
): Action<Args>;
export function useAction<Args extends unknown[], T, Entry extends ListEntry>(
  work: (...args: Args) => Promise<T>,
  options: Options<Args, T, Entry> = {},
): Action<Args> {
  const {
    failure = ERROR_TEXT.request_failed,
    alertAway,
    once,
    draft,
    hasChanged = () => true,
    onFailure,
    onDone,
  } = options;
  const [runningArgs, setRunningArgs] = useState<Args>();
  const [problem, setProblem] = useState<string>();
  const isWorking = useRef(false);
  const lastTapSeries = useRef<number>(undefined);
  const isOpen = useIsOpen();
  // The page may have rendered again while the work ran: use the callbacks of the latest render.
  const callDone = useEffectEvent((args: Args, reply: T) => {
    const result = reply as Exclude<T, NoSuccess>;
    if (hasChanged(result)) afterSuccess(() => onDone?.(result, args));
    else onDone?.(result, args);
  });
  const forgetDraft = useEffectEvent((args: Args, reply: T) => {
    if (draft && hasSameArgs(draft.args, args.slice(0, draft.args.length)))
      draft.forget(reply as Exclude<T, NoSuccess>);
  });
  const callOnFailure = useEffectEvent(
    (error: unknown, args: Args) => onFailure?.(error, args) ?? false,
  );

  /**
   * Tells the member that it was done, if they have left the page or the result was only found
   * later.
   */
  function reportSuccess(args: Args, reply: T): void {
    forgetDraft(args, reply);
    pageCache.invalidate();
    if (!once || once.isQuiet) {
      if (isOpen()) callDone(args, reply);
      return;
    }
    const { awayButton } = once;
    if (typeof awayButton === 'object' && awayButton.isUrgent?.(reply)) {
      awayButton.openPage(reply, ...args);
      return;
    }
    const doneButton = {
      text: typeof awayButton === 'string' ? awayButton : 'OK',
      onPress: () => callDone(args, reply),
    };
    const pageButton =
      typeof awayButton === 'object'
        ? { text: awayButton.title, onPress: () => awayButton.openPage(reply, ...args) }
        : awayButton && doneButton;
    const extraText = once.extraText?.(reply);
    // The text from `extraText` is shown only now, so there is no "Later".
    const laterButtons = extraText ? [] : [{ text: 'Later', style: 'cancel' } as const];
    const buttons = isOpen()
      ? [doneButton]
      : pageButton
        ? [...laterButtons, pageButton]
        : undefined;
    bvAlert('Done', messagesFor(once, args, extraText).done, buttons);
  }

  function handleFailure(args: Args, error: unknown): void {
    const reason = failureText(error, failure);
    // Often somebody else was faster, or the member has used another phone, so the page is out of
    // date.
    if (error instanceof Refused) pageCache.invalidate();
    // Nothing has failed, and the page has to keep the button that sends the new request.
    if (error instanceof DoneBefore) {
      bvAlert('Already done', reason);
      return;
    }
    setProblem(reason);
    const isAway = !isOpen();
    const alert = options.alert ?? (isAway ? alertAway : undefined);
    if (once && isAway && !mayBeDone(error)) {
      bvAlert('Not done', withReason(messagesFor(once, args).notDone, reason));
    } else if (alert || (once && isAway)) showFailure(titleOf(alert, error), error, failure);
    else if (mayBeDone(error)) pageCache.invalidate();
  }

  const { isSending, lostArgs } = useLostRequest(
    once,
    (args, result: T) => {
      setProblem(undefined);
      reportSuccess(args, result);
    },
    (args) => once && handleFailure(args, new Refused('', messagesFor(once, args).notDone)),
  );

  function send(args: Args): Promise<T> {
    const workOrThrow = async (...workArgs: Args) => requireResult(await work(...workArgs));
    return once ? sendOnce(once, workOrThrow, args) : workOrThrow(...args);
  }

  /**
   * Reads the current state at each call, as the button of an alert belongs to an earlier render.
   */
  const isRunning = () =>
    isWorking.current || (once && inFlight.has(unfinishedWork.requestName(once.name)));

  async function run(...runArgs: Args): Promise<void> {
    // With `onPress={run}`, the press event arrives as an argument.
    const args = runArgs.filter((one) => !isPress(one)) as Args;
    if (once && !once.isHarmless && isBlindTap()) return;
    const series = tapSeries();
    const isRepeated = series !== undefined && series === lastTapSeries.current;
    if (isRepeated || isRunning()) return;
    lastTapSeries.current = series;
    const doubt = once && doubtOf(once);
    if (!doubt) return start(args);
    bvAlert('Not confirmed yet', doubt, [
      { text: 'Not now', style: 'cancel' },
      { text: 'Go on anyway', onPress: () => start(args) },
    ]);
  }

  async function start(args: Args): Promise<void> {
    if (isRunning()) return;
    isWorking.current = true;
    setRunningArgs(args);
    setProblem(undefined);
    const release = () => {
      isWorking.current = false;
      setRunningArgs(undefined);
    };
    let reply: T;
    try {
      reply = await send(args);
    } catch (error) {
      logBug(error);
      const isHandled = isOpen() && (await callOnFailure(error, args));
      release();
      if (!isHandled) handleFailure(args, error);
      return;
    }
    release();
    if (!isOpen()) return reportSuccess(args, reply);
    pageCache.clear();
    forgetDraft(args, reply);
    callDone(args, reply);
  }
  const unansweredArgs = isSending ? undefined : lostArgs;
  return {
    busy: runningArgs !== undefined || isSending,
    runningArgs: runningArgs ?? (isSending ? lostArgs : undefined),
    problem: problem ?? (once && unansweredArgs && messagesFor(once, unansweredArgs).unsure),
    run,
    lostArgs: unansweredArgs,
    clear: () => setProblem(undefined),
  };
}

function titleOf(alert: Options<[], unknown, never>['alert'] = 'Not done', error: unknown): string {
  if (typeof alert === 'string') return alert;
  return error instanceof Refused ? alert.refused : alert.failed;
}

const isPress = (args: unknown): boolean => isRecord(args) && 'nativeEvent' in args;

/** Throws if the reply is missing or a refusal. */
function requireResult<T>(reply: T): T {
  if (reply === false) throw new Error();
  if (reply === null || isRecord(reply)) requireReply(reply as Reply | null);
  return reply;
}
