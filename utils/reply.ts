import { Unanswered } from './failure';
import { isRecord, record, text, type Wire } from './json';

/** What most routes answer; the rest of the members depend on the route. */
export type Reply = Wire & {
  readonly success?: unknown;
  readonly error?: unknown;
  readonly message?: unknown;
};

/** The server said no. */
export class Refused extends Error {
  override name = 'Refused';

  constructor(
    /** By which the app knows the reason; empty when there are only words. */
    readonly code: string,
    message: string,
    /** All that it said, such as the record as it stands now. */
    readonly reply: Wire = {},
  ) {
    super(message);
  }
}

/** A reason for programs, such as "wrong_state". */
export const isCode = (reason: string): boolean => /^[a-z\d_]+$/.test(reason);

/**
 * The server's words when it refused, or none when it did not. A refusal is `success` false or a
 * non-empty `error`; it may carry no words at all, which gives the code or the empty text.
 */
export function refusalOf(reply: unknown): string | undefined {
  if (!isRecord(reply)) return undefined;
  const { error } = reply;
  if (reply.success !== false && !error) return undefined;
  const reason = (isRecord(error) && text(error.message)) || text(error);
  return isCode(reason) ? text(reply.message) || reason : reason || text(reply.message);
}

/**
 * The reply of a call, which must be there and be no refusal; else it fails, in the server's words
 * if there are any. `otherwise` are the words for a refusal that has none.
 *
 *     const order = toOrder(await api.getOrder(id).then(answered));
 */
export function answered<R extends object>(reply: R | null | undefined, otherwise?: string): R {
  if (!isRecord(reply)) throw new Unanswered();
  const refusal = refusalOf(reply);
  if (refusal === undefined) return reply;
  const { error } = reply as Reply;
  const reason = text(isRecord(error) ? error.code : error);
  const hasWords = refusal !== '' && !isCode(refusal);
  throw new Refused(
    isCode(reason) ? reason : '',
    hasWords ? refusal : (otherwise ?? refusal),
    reply,
  );
}

/** The same for calls that answer nothing but a refusal: an empty reply is a yes. */
export const unrefused = (reply: unknown, otherwise?: string): Reply =>
  answered(record(reply), otherwise);

/**
 * The same for what counts as done only when the server says so, with `success` true.
 *
 *     const paying = useAction(() => api.topUp(amount, phone).then(succeeded), { done });
 */
export function succeeded<R extends Reply>(reply: R | null | undefined, otherwise?: string): R {
  const sure = answered(reply, otherwise);
  if (sure.success !== true) throw new Unanswered(text(sure.message));
  return sure;
}

/**
 * The same where a lost answer costs nothing, such as a page that only reads: `otherwise` are the
 * words for all that has none of its own.
 *
 *     const badge = toBadge(succeededOr(await api.getBadgeDetail(id), 'Badge not found').badge);
 */
export function succeededOr<R extends Reply>(reply: R | null | undefined, otherwise: string): R {
  const sure = answered<Reply>(reply ?? { success: false }, otherwise) as R;
  if (sure.success !== true) throw new Error(otherwise);
  return sure;
}
