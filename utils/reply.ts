import { isRecord, text, type Wire } from './json';

/** What most routes answer; the rest of the members depend on the route. */
export type Reply = Wire & {
  readonly success?: unknown;
  readonly error?: unknown;
  readonly message?: unknown;
};

/**
 * The server's words when it refused, or none when it did not. A refusal is `success` false or a
 * non-empty `error`; it may carry no words at all, which gives the empty text.
 */
export function refusalOf(reply: unknown): string | undefined {
  if (!isRecord(reply)) return undefined;
  const { error } = reply;
  if (reply.success !== false && !error) return undefined;
  const nested = isRecord(error) ? text(error.message) : '';
  return nested || text(error) || text(reply.message);
}
