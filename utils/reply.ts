import { Unconfirmed } from './failure';
import { isRecord, record, text, type Wire } from './json';

/** The reply of most routes. The other fields depend on the route. */
export type Reply = Wire & {
  readonly success?: unknown;
  readonly error?: unknown;
  readonly message?: unknown;
};

/** The server refused the request. */
export class Refused extends Error {
  override name = 'Refused';

  constructor(
    /** The reason as a code, such as "wrong_state". Empty if the server sent only a message. */
    readonly code: string,
    message: string,
    /** The whole reply, which may contain the current record. */
    readonly reply: Wire = {},
  ) {
    super(message);
  }
}

/** Returns whether a reason is a code, such as "wrong_state", and not a message. */
export const isCode = (reason: string): boolean => /^[a-z\d_]+$/.test(reason);

/**
 * Returns the server's message if the reply is a refusal, or `undefined` if it isn't. In a refusal,
 * `success` is `false` or `error` isn't empty. Without a message, returns the code or "".
 */
export function refusalOf(reply: unknown): string | undefined {
  if (!isRecord(reply)) return undefined;
  const { error } = reply;
  if (reply.success !== false && !error) return undefined;
  const reason = (isRecord(error) && text(error.message)) || text(error);
  return isCode(reason) ? text(reply.message) || reason : reason || text(reply.message);
}

/**
 * Returns the reply. Throws if there is none or if it is a refusal, with the server's message or
 * `otherwise`:
 *
 *     const order = toOrder(await api.getOrder(id).then(requireReply));
 */
export function requireReply<R extends object>(reply: R | null | undefined, otherwise?: string): R {
  if (!isRecord(reply)) throw new Unconfirmed();
  const refusal = refusalOf(reply);
  if (refusal === undefined) return reply;
  const { error } = reply as Reply;
  const reason = text(isRecord(error) ? error.code : error);
  const hasMessage = refusal !== '' && !isCode(refusal);
  throw new Refused(
    isCode(reason) ? reason : '',
    hasMessage ? refusal : (otherwise ?? refusal),
    reply,
  );
}

/** Returns the reply unless it is a refusal. For calls that may return nothing if they worked. */
export const throwIfRefused = (reply: unknown, otherwise?: string): Reply =>
  requireReply(record(reply), otherwise);

/**
 * Returns the reply if its `success` is true. For calls that must confirm that they have worked:
 *
 *     const paying = useAction(() => api.topUp(amount, phone).then(requireSuccess), { onDone });
 */
export function requireSuccess<R extends Reply>(
  reply: R | null | undefined,
  otherwise?: string,
): R {
  const acceptedReply = requireReply(reply, otherwise);
  if (acceptedReply.success !== true) throw new Unconfirmed(text(acceptedReply.message));
  return acceptedReply;
}

/**
 * Returns the reply if its `success` is true, and otherwise throws an error with a message. For
 * calls that can safely be repeated, such as those that only read:
 *
 *     const { badge } = requireSuccessOr(await api.getBadgeDetail(id), 'Badge not found');
 */
export function requireSuccessOr<R extends Reply>(
  reply: R | null | undefined,
  otherwise: string,
): R {
  const acceptedReply = requireReply<Reply>(reply ?? { success: false }, otherwise) as R;
  if (acceptedReply.success !== true) throw new Error(otherwise);
  return acceptedReply;
}
