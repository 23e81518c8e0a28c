import { randomId } from '@/platform/random';
import { type NoReply, ReadFailed, Unconfirmed } from '@/utils/failure';
import { withTimeout } from '@/utils/withTimeout';

export const CONNECTION_LOST = 'Connection lost. Check your internet and try again.';
/** For an error that has no message for members. */
export const SOMETHING_WRONG = 'Something went wrong. Please try again.';
/** For a request that a proxy has refused because of its size, with status 413. */
export const TOO_LARGE = 'This file is too large to send. Choose a smaller one.';
const MAY_BE_DONE =
  'The connection was lost, so we can’t tell whether this worked. If you see no change, try again.';

/**
 * Returns the error for a lost reply. Unless the request `isRepeatable`, it may have changed
 * something.
 */
export const lostReplyError = (isRepeatable: boolean, message = CONNECTION_LOST): NoReply =>
  isRepeatable ? new ReadFailed(message) : new Unconfirmed(MAY_BE_DONE);

/**
 * How long to wait if a request changes nothing, or if a member is signing in and can't do anything
 * else.
 */
export const SHORT_TIMEOUT_MS = 20_000;
/**
 * How long to wait if a request changes something. It may still succeed late, so the app doesn't
 * give up early.
 */
export const LONG_TIMEOUT_MS = 120_000;
/** How long to wait for files on a slow connection. */
export const FILE_TIMEOUT_MS = 10 * 60_000;

interface RequestOptions extends RequestInit {
  headers: Record<string, string>;
  /** The request changes nothing, so it may be sent twice. */
  isRepeatable?: boolean;
}

let idempotencyKey: string | undefined;

/**
 * Runs `work` and gives its requests this idempotency key, so that the server does a repeated
 * request only once. Only works for requests that `work` sends before its first `await`.
 */
export function withIdempotencyKey<T>(key: string, work: () => T): T {
  idempotencyKey = key;
  try {
    return work();
  } finally {
    idempotencyKey = undefined;
  }
}

/**
 * Returns the idempotency key of the current `withIdempotencyKey`, or a new one. For bodies that
 * have to contain the key too.
 */
export const currentIdempotencyKey = (): string => idempotencyKey ?? randomId();

/**
 * Returns the header with the idempotency key. Browsers and phones may repeat a request
 * automatically when a connection closes, and this key tells the server not to do it twice. Our own
 * client on phones only repeats requests without a key.
 */
export const idempotencyHeader = () => ({ 'Idempotency-Key': currentIdempotencyKey() });

/**
 * Sends a request. Throws `Unconfirmed` if the connection is lost or there is no reply within `ms`,
 * as Android would wait forever.
 */
export async function request(
  url: string,
  { isRepeatable, ...init }: RequestOptions,
  ms: number,
): Promise<Response> {
  const aborter = new AbortController();
  const isRead = isRepeatable || (init.method ?? 'GET') === 'GET';
  const headers = isRead ? init.headers : { ...init.headers, ...idempotencyHeader() };
  const reply = fetch(url, { ...init, headers, signal: aborter.signal }).catch(() => undefined);
  const response = await withTimeout(reply, ms, undefined);
  if (response) return response;
  // A phone opens only a few connections to one server, and the next attempt needs one.
  aborter.abort();
  throw new Unconfirmed(CONNECTION_LOST);
}
