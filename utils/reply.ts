import { Unanswered } from './failure';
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

/**
 * The reply of a call, which must be there and be no refusal; else it fails, in the server's words
 * if there are any.
 *
 *     const order = toOrder(await api.getOrder(id).then(answered));
 */
export function answered<R extends object>(reply: R | null | undefined): R {
  if (!isRecord(reply)) throw new Unanswered();
  const refusal = refusalOf(reply);
  if (refusal !== undefined) throw new Error(refusal);
  return reply;
}

/**
 * The same for what counts as done only when the server says so, with `success` true.
 *
 *     const paying = useAction(() => api.topUp(amount, phone).then(succeeded), { done });
 */
export function succeeded<R extends Reply>(reply: R | null | undefined): R {
  const sure = answered(reply);
  if (sure.success !== true) throw new Unanswered(text(sure.message));
  return sure;
}
