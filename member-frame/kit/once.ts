import { AccountChanged, account, forThisAccount, SessionExpired } from '@/api/account';
import { withIdempotencyKey } from '@/api/request';
import { inOneTab } from '@/platform/oneTab';
import { randomId } from '@/platform/random';
import { inFlight } from '@/services/inFlight';
import { pageCache } from '@/services/pageCache';
import { ageOf, type OnceRequest, timestamp, unfinishedWork } from '@/services/unfinishedWork';
import { mayBeDone, NoReply, Unconfirmed } from '@/utils/failure';
import { isRecord } from '@/utils/json';
import { pause } from '@/utils/pause';
import { Refused } from '@/utils/reply';
import { isTimeKnown } from '@/utils/time';

/** A server may still be processing a request for this long after its reply was lost. */
const SETTLE_MS = 3000;

/** A request that is older than this is no longer on its way to the server. */
const MAX_AGE_MS = 5 * 60_000;
/**
 * The limit for requests whose result the app can't look up. By then, members have seen it
 * themselves.
 */
const MAX_UNSEEN_AGE_MS = 24 * 3600_000;

/**
 * Returns the result of a call. If its reply was lost, waits and returns what `find` finds.
 * Only for calls whose requests are stored elsewhere: all others use `sendOnce`.
 */
export async function resultOrFind<T>(
  response: Promise<T>,
  find: () => Promise<T | undefined>,
): Promise<T> {
  try {
    return await response;
  } catch (error) {
    // The request belonged to another member, who has signed out since.
    if (!mayBeDone(error) || account.isStale()) throw error;
    await forThisAccount(pause(SETTLE_MS));
    const result = await find().catch(() => undefined);
    if (result === undefined) throw error;
    return result;
  }
}

export interface ListEntry {
  id: string | number;
}

/**
 * `check` returns this only if the server says that nothing was done. An empty list may be out of
 * date.
 */
export const NOTHING_DONE = 'nothing done';

/** `match` returns this if the request was done and then undone, so it can be sent again. */
export const UNDONE_SINCE = 'undone since';

/**
 * Describes an action that must be done only once, even if replies are lost or the member leaves
 * the page. If a reply was lost and neither `list` nor `check` can tell the result, the next press
 * asks the member first.
 */
export interface Once<Args extends unknown[], T, Entry extends ListEntry = ListEntry> {
  /**
   * Only one action with this name runs at a time for each account. Change the name if the
   * arguments get another form: after an update, the phone may still have the old ones.
   */
  name: string;
  /** Words for messages: "your payout of $5.00", "requested", and optionally what happens next. */
  describe: (...args: Args) => Description;
  /**
   * Loads the list in which the result appears. It is also loaded before the call, to know what is
   * new.
   */
  list?: (...args: Args) => Promise<readonly Entry[]>;
  /** Finds the result among the new entries, and returns what the call would have returned. */
  match?: (newEntries: readonly Entry[], ...args: Args) => MayBe<NoInfer<T> | typeof UNDONE_SINCE>;
  /**
   * Replaces `list` and `match` for an action that can't be done twice. Returns the result if it
   * was done.
   */
  check?: (...args: Args) => Promise<NoInfer<T> | typeof NOTHING_DONE | undefined>;
  /** Doing it again changes nothing, as when the same settings are saved twice. */
  isHarmless?: boolean;
  /**
   * For members who have left the page: the title of a button that runs `onDone`, or `openPage` if
   * `onDone` only changes the page. With `isUrgent`, `openPage` runs without a press.
   */
  awayButton?:
    | string
    | {
        title: string;
        openPage: (result: T, ...args: Args) => void;
        isUrgent?: (result: T) => boolean;
      }
    | undefined;
  /** Tells the member what to do while nobody knows whether it was done. */
  retryHint?: string;

  // Most pages don't need the options below.

  /** `list` may not show everything that was done, so the next press asks the member too. */
  mayMiss?: boolean;
  /** Returns the arguments that may be stored on the phone until there is a reply. */
  stored?: (...args: Args) => readonly unknown[];
  /**
   * Makes the idempotency key, if the request's body needs it in its own format. Random otherwise.
   */
  newKey?: (...args: Args) => string;
  /** The ids that the page already shows, so that `list` isn't called before the request. */
  before?: OnceRequest['before'];
  /**
   * Adds something the member has to read now, such as a code. It replaces the third part of
   * `describe`.
   */
  extraText?: (result: T) => string;
  /** Says nothing when it was done, as for a chat message. The next one is then always sent. */
  isQuiet?: boolean;
}

type MayBe<T> = T | undefined | Promise<T | undefined>;

type Description = readonly [what: string, done: string, next?: string];
type Describable<Args extends unknown[]> = Pick<
  Once<Args, unknown>,
  'describe' | 'retryHint' | 'list' | 'check' | 'mayMiss' | 'isHarmless'
>;

type LookupResult<T> = { result: T } | typeof UNDONE_SINCE | typeof NOTHING_DONE | undefined;

type LostRequest<Args extends unknown[]> = OnceRequest<Args> & { asked: Args };

/** Returns a stored request that has no reply yet. */
export function lostRequestIn<Args extends unknown[]>(
  data: unknown,
): LostRequest<Args> | undefined {
  return isRecord(data) && Array.isArray(data.asked)
    ? (data as unknown as LostRequest<Args>)
    : undefined;
}

/** Whether only the member can tell if it was done, so that the next press has to ask. */
const mustAskMember = (once: Describable<never>) =>
  (!canCheck(once) || once.mayMiss) && !once.isHarmless;

/**
 * Without a list from before the request, nobody can tell new entries from old ones, so the next
 * press has to ask.
 */
const withHiddenList = <T extends object>(once: T, { isHidden }: Pick<OnceRequest, 'isHidden'>) =>
  isHidden ? { ...once, mayMiss: true } : once;

/**
 * Whether the server replied to `list` or `check`, but without a result. Trying again may never
 * help.
 */
const isLookupRefused = (error: unknown): boolean =>
  !(error instanceof NoReply || error instanceof SessionExpired);

export function messagesFor<Args extends unknown[]>(
  once: Describable<Args>,
  args: Args,
  extraText = '',
) {
  const [subject, done, next] = once.describe(...args);
  const advice =
    once.retryHint ??
    (mustAskMember(once) ? 'Check before you try again.' : 'Try again in a moment.');
  const sentenceStart = subject.charAt(0).toUpperCase() + subject.slice(1);
  return {
    done: [`${sentenceStart} was ${done}.`, extraText || next].filter(Boolean).join(' '),
    notDone: `${sentenceStart} wasn’t ${done}.`,
    unsure: `We lost the connection and can’t tell yet whether ${subject} was ${done}. ${advice}`,
  };
}

/**
 * Sends a request, unless an earlier one whose reply was lost has already done the same. Retries
 * with the same arguments use the same idempotency key.
 */
export function sendOnce<Args extends unknown[], T, Entry extends ListEntry>(
  once: Once<Args, T, Entry>,
  work: (...args: Args) => Promise<T>,
  args: Args,
): Promise<T> {
  const name = unfinishedWork.requestName(once.name);
  const storedArgs = (once.stored?.(...args) ?? args) as Args;
  const lastRequest = () => unfinishedWork.store.get()[name];
  const requestAtPress = lastRequest();
  const runInTurn = async (hasWaited: boolean) => {
    await forThisAccount(unfinishedWork.read());
    const doubt = doubtOf(once);
    // Another tab has lost a reply since the press, so the member wasn't asked about it.
    if (doubt && lastRequest() !== requestAtPress) throw new Unconfirmed(doubt);
    return sendInTurn(name, hasWaited, once, () => work(...args), storedArgs);
  };
  return inFlight.send(name, () => inOneTab(name, runInTurn));
}

async function sendInTurn<Args extends unknown[], T, Entry extends ListEntry>(
  name: string,
  hasWaited: boolean,
  once: Once<Args, T, Entry>,
  send: () => Promise<T>,
  args: Args,
): Promise<T> {
  const earlierResult = await findEarlierResult(name, hasWaited, once, args);
  if (earlierResult) return earlierResult.result;
  const lostRequest = lostRequestIn<Args>(unfinishedWork.store.get()[name]);
  const sameRequest = lostRequest && hasSameArgs(lostRequest.asked, args) ? lostRequest : undefined;
  // Only a part of the arguments was stored. The rest may have changed, so use a new key.
  const key = once.stored ? undefined : sameRequest?.key;
  const request: LostRequest<Args> = {
    asked: args,
    key: key ?? once.newKey?.(...args) ?? randomId(),
    ...(sameRequest
      ? { before: sameRequest.before, isHidden: sameRequest.isHidden }
      : await loadIdsBefore(once, args)),
    ...timestamp(),
  };
  const stored = { ...request, asked: JSON.parse(comparableText(args)) };
  await forThisAccount(unfinishedWork.keep(name, stored));
  try {
    const result = await withIdempotencyKey(request.key, send);
    void closeRequest(name, stored);
    return result;
  } catch (error) {
    if (error instanceof AccountChanged || (mayBeDone(error) && account.isStale())) throw error;
    if (!mayBeDone(error)) {
      // Only this request was refused. An earlier one may still have been done.
      void unfinishedWork.keep(name, lostRequest);
      throw error;
    }
  }
  // The reply was lost.
  const lookup = await lookUpLost(once, request, SETTLE_MS);
  if (!lookup) throw new Unconfirmed(messagesFor(once, args).unsure);
  if (typeof lookup === 'string') {
    // If the server does it later, the next press finds it.
    const denied = lookup === NOTHING_DONE ? { ...stored, isDenied: true } : undefined;
    void unfinishedWork.keep(name, denied);
    throw new Refused('', messagesFor(once, args).notDone);
  }
  void closeRequest(name, stored);
  return lookup.result;
}

/**
 * Returns the result of an earlier press whose reply was lost, if that sent the same request.
 * Throws if another tab has just done the same: members press there too when a connection is slow.
 */
async function findEarlierResult<Args extends unknown[], T, Entry extends ListEntry>(
  name: string,
  hasWaited: boolean,
  once: Once<Args, T, Entry>,
  args: Args,
): Promise<{ result: T } | undefined> {
  const lastRequest = unfinishedWork.store.get()[name] as OnceRequest<Args> | undefined;
  const lostRequest = lostRequestIn<Args>(lastRequest);
  if (!lostRequest) {
    const isDone = hasWaited && !once.isHarmless && lastRequest?.done === fingerprintOf(args);
    if (isDone) throw new DoneBefore('', alreadyDone(once, args));
    return undefined;
  }
  const lookup = await lookUpLost(once, lostRequest, SETTLE_MS - ageOf(lostRequest), name);
  if (!lookup || lookup === NOTHING_DONE) return undefined;
  await closeRequest(name, lostRequest);
  if (lookup === UNDONE_SINCE) return undefined;
  const { awayButton } = once;
  const isUrgent = typeof awayButton === 'object' && awayButton.isUrgent?.(lookup.result);
  if (isUrgent || hasSameArgs(lostRequest.asked, args)) return lookup;
  pageCache.invalidate();
  if (once.isHarmless || once.isQuiet) return undefined;
  // The member may have changed the form because nothing seemed to happen, and may not want both.
  throw new DoneBefore('', alreadyDone(once, lostRequest.asked, once.extraText?.(lookup.result)));
}

/**
 * Loads the ids that exist before the request. If the server can't list them, the request is still
 * sent.
 */
async function loadIdsBefore<Args extends unknown[], T, Entry extends ListEntry>(
  { before, list }: Once<Args, T, Entry>,
  args: Args,
): Promise<Pick<OnceRequest, 'before' | 'isHidden'>> {
  if (before || !list) return { before: before ?? [] };
  try {
    return { before: (await list(...args)).map(({ id }) => id) };
  } catch (error) {
    if (!isLookupRefused(error)) throw error;
    return { before: [], isHidden: true };
  }
}

/**
 * Returns the question to ask before the next press, if an earlier request got no reply and only
 * the member can tell whether it was done.
 */
export function doubtOf<Args extends unknown[]>(
  once: Describable<Args> & { name: string },
): string | undefined {
  const lostRequest = lostRequestIn<Args>(
    unfinishedWork.store.get()[unfinishedWork.requestName(once.name)],
  );
  const lostOnce = lostRequest && withHiddenList(once, lostRequest);
  return lostOnce && mustAskMember(lostOnce)
    ? messagesFor(lostOnce, lostRequest.asked).unsure
    : undefined;
}

/** The names of the actions whose results are being looked up. */
const lookups = new Set<string>();

/**
 * Looks up the result of a request whose reply was lost, for a page that shows this request. There
 * is no `result` if nothing was done. Returns `undefined` while nobody knows, and once the member
 * has been told that nothing was done. Never throws.
 */
export async function lookUpQuietly<Args extends unknown[], T, Entry extends ListEntry>(
  once: Once<Args, T, Entry>,
): Promise<{ args: Args; result?: T } | undefined> {
  const name = unfinishedWork.requestName(once.name);
  const lostRequest = lostRequestIn<Args>(unfinishedWork.store.get()[name]);
  if (!lostRequest || lookups.has(name) || inFlight.has(name)) return undefined;
  lookups.add(name);
  try {
    const lookup = lostRequest.isHidden
      ? undefined
      : findResult(once, lostRequest.before, lostRequest.asked);
    const result = await forThisAccount(Promise.resolve(lookup));
    const isCurrent = lostRequestIn(unfinishedWork.store.get()[name])?.key === lostRequest.key;
    if (!isCurrent || inFlight.has(name)) return undefined;
    const { asked: args, isDenied } = lostRequest;
    const notDone = isDenied ? undefined : { args };
    if (result && result !== NOTHING_DONE) {
      await unfinishedWork.keep(name, undefined);
      return result === UNDONE_SINCE ? notDone : { args, result: result.result };
    }
    const age = ageOf(lostRequest);
    if (age > (mustAskMember(withHiddenList(once, lostRequest)) ? MAX_UNSEEN_AGE_MS : MAX_AGE_MS)) {
      // By now, "nothing done" proves nothing: a reward that was claimed yesterday can be claimed
      // again today.
      await unfinishedWork.keep(name, undefined);
      return undefined;
    }
    if (result && age > SETTLE_MS) {
      await unfinishedWork.keep(name, { ...lostRequest, isDenied: true });
      return notDone;
    }
    if (lostRequest.isGuess && isTimeKnown())
      await unfinishedWork.keep(name, { ...lostRequest, ...timestamp() });
    return undefined;
  } catch {
    return undefined;
  } finally {
    lookups.delete(name);
  }
}

/** Calls `check`, or `list` and `match`. Returns `undefined` if they can't tell the result. */
async function findResult<Args extends unknown[], T, Entry extends ListEntry>(
  { list, match, check }: Once<Args, T, Entry>,
  before: OnceRequest['before'],
  args: Args,
): Promise<LookupResult<T>> {
  if (check) {
    const result = await check(...args);
    if (result === NOTHING_DONE) return NOTHING_DONE;
    return result === undefined ? undefined : { result };
  }
  if (!list || !match) return undefined;
  const newEntries = (await list(...args)).filter(({ id }) => !before.includes(id));
  const result = await match(newEntries, ...args);
  if (result === UNDONE_SINCE) return UNDONE_SINCE;
  return result === undefined ? undefined : { result: result as T };
}

/**
 * Looks up the result of a request whose reply was lost. Tries twice if needed, as the server may
 * still be processing the request. Throws if the lookup fails. With `name`, also stores that the
 * server can't tell the result, so that the next press asks the member.
 */
async function lookUpLost<Args extends unknown[], T, Entry extends ListEntry>(
  once: Once<Args, T, Entry>,
  lostRequest: LostRequest<Args>,
  waitMs: number,
  name?: string,
): Promise<LookupResult<T>> {
  const { asked, before, isHidden } = lostRequest;
  if (!canCheck(once) || isHidden) return undefined;
  try {
    const lookup = await findResult(once, before, asked);
    if ((lookup && lookup !== NOTHING_DONE) || waitMs <= 0) return lookup;
    await forThisAccount(pause(Math.min(waitMs, SETTLE_MS)));
    return await findResult(once, before, asked);
  } catch (error) {
    if (error instanceof AccountChanged) throw error;
    if (name && isLookupRefused(error))
      void unfinishedWork.keep(name, { ...lostRequest, isHidden: true });
    throw new Unconfirmed(messagesFor(once, asked).unsure);
  }
}

const canCheck = ({ list, check }: { list?: unknown; check?: unknown }) => Boolean(list || check);

const closeRequest = (name: string, { key, at, asked }: OnceRequest) =>
  unfinishedWork.keep(name, { key, at, before: [], done: fingerprintOf(asked) });

/** The request wasn't sent, because an earlier one was successful. */
export class DoneBefore extends Refused {}

const alreadyDone = <Args extends unknown[]>(
  once: Describable<Args>,
  args: Args,
  extraText?: string,
) =>
  `${messagesFor(once, args, extraText).done} Your new request was not sent. To send it too, press again.`;

/** No member types a text this long. It must be a file. */
const MAX_TEXT_LENGTH = 20_000;

/**
 * Shortens photos to their length and their last characters. These identify a photo without filling
 * the phone's storage.
 */
const comparableText = (args: unknown) =>
  JSON.stringify(args, (_, value: unknown) =>
    typeof value === 'string' && value.length > MAX_TEXT_LENGTH
      ? `${value.length} ${value.slice(-100)}`
      : value,
  );

/** Returns a number that is nearly always different for other arguments. */
const fingerprintOf = (args: unknown): number =>
  Array.from(comparableText(args)).reduce(
    (sum, character) => (sum * 31 + character.charCodeAt(0)) % 2 ** 32,
    7,
  );

/** Compares arguments, also with those of an earlier run, where photos are shortened. */
export const hasSameArgs = (one: unknown, other: unknown) =>
  comparableText(one) === comparableText(other);
