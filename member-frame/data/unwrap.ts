import { ReadFailed, Unconfirmed } from '@/utils/failure';
import { isRecord, records, text, type Wire } from '@/utils/json';
import { Refused, type Reply, refusalOf, requireReply } from '@/utils/reply';

const REQUEST_FAILED = 'request_failed';

export const NOT_DONE = 'That could not be done.';

/** Returns the reply of a route whose refusals are messages for members. */
export const acceptedReply = async (response: Promise<Reply | null>): Promise<Wire> =>
  requireReply(await response, NOT_DONE);

/**
 * Returns the reply, or throws the server's error code if it is a refusal. The kit has a message
 * for each code.
 */
export function unwrap(reply: unknown): Wire {
  if (!isRecord(reply)) throw new Unconfirmed(REQUEST_FAILED);
  if (refusalOf(reply) === undefined) return reply;
  const code = text(reply.error) || REQUEST_FAILED;
  throw new Refused(code, code, reply);
}

/**
 * Returns the list in a reply. Some replies are the list itself, others contain it under a name.
 */
function listIn(reply: unknown, names: string[]): unknown[] | undefined {
  if (Array.isArray(reply)) return reply;
  if (!isRecord(reply)) throw new ReadFailed();
  const data = requireReply(reply);
  return names.map((name) => data[name]).find(Array.isArray);
}

/** Returns the rows of a reply, or an empty list if there is none. */
export const rowsOf = (reply: unknown, ...names: string[]): Wire[] => records(listIn(reply, names));

/** Returns the rows of a reply. Throws if it contains no list. */
export function rowsIn(reply: unknown, ...names: string[]): Wire[] {
  const rows = listIn(reply, names);
  if (!rows) throw new ReadFailed();
  return records(rows);
}
