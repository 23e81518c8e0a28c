import { randomId } from '../platform/random';
import { Unanswered, Unread } from '../utils/failure';
import { within } from '../utils/within';

export const CONNECTION_LOST = 'Connection lost. Check your internet and try again.';
/** For a failure that came without words for members. */
export const SOMETHING_WRONG = 'Something went wrong. Please try again.';
const MAY_BE_DONE =
  'The connection was lost, so we can’t tell whether this worked. Check before you try again.';

/** A lost answer: what changes something may be done all the same. */
export const lost = (onlyAsked: boolean, words = CONNECTION_LOST): Unanswered =>
  onlyAsked ? new Unread(words) : new Unanswered(MAY_BE_DONE);

/** For what only tells something, and on the way in, where a member can do nothing but wait. */
export const SOON_MS = 20_000;
/** For what changes something: a late answer may still be a yes, so nobody is told no early. */
export const LONG_MS = 120_000;
/** For files on a slow line. */
export const FILE_MS = 10 * 60_000;

interface Sending extends RequestInit {
  headers: Record<string, string>;
  /** It changes nothing, so it may arrive twice. */
  reads?: boolean;
}

let wish: string | undefined;

/**
 * What `work` sends before it waits for anything carries this key, for calls that a member repeats
 * until there is an answer: the server does them once.
 */
export function underKey<T>(key: string, work: () => T): T {
  wish = key;
  try {
    return work();
  } finally {
    wish = undefined;
  }
}

/** The key of the work that is being sent, for a body that has to name it too. */
export const sendKey = (): string => wish ?? randomId();

/**
 * Names one send. Browsers and phones repeat a call by themselves when a line closes, and tell
 * nobody; by this the server knows the repeat and does nothing twice. Our own client on phones
 * repeats only what has none.
 */
export const sendId = () => ({ 'Idempotency-Key': sendKey() });

/**
 * Sends a request. Each engine has words of its own for "no answer"; members get ours. Android never
 * gives up a dead line by itself, so this does.
 */
export async function request(
  url: string,
  { reads, ...init }: Sending,
  ms: number,
): Promise<Response> {
  const line = new AbortController();
  const isRead = reads || (init.method ?? 'GET') === 'GET';
  const headers = isRead ? init.headers : { ...init.headers, ...sendId() };
  const asked = fetch(url, { ...init, headers, signal: line.signal }).catch(() => undefined);
  const response = await within(asked, ms, undefined);
  if (response) return response;
  // A phone keeps few lines to one server, and the next try needs one.
  line.abort();
  throw new Unanswered(CONNECTION_LOST);
}
