import { Unanswered, Unread } from '../../utils/failure';
import { isRecord, records, text, type Wire } from '../../utils/json';
import { answered, type Reply, refusalOf } from '../../utils/reply';

const REQUEST_FAILED = 'request_failed';

export const NOT_DONE = 'That could not be done.';

/** The answer to a call of the routes that refuse in sentences. */
export const checked = async (asked: Promise<Reply | null>): Promise<Wire> =>
  answered(await asked, NOT_DONE);

/** Lets a good reply pass; a refusal fails with the server's code, for which the kit has words. */
export function unwrap(reply: unknown): Wire {
  if (!isRecord(reply)) throw new Unanswered(REQUEST_FAILED);
  if (refusalOf(reply) !== undefined) throw new Error(text(reply.error) || REQUEST_FAILED);
  return reply;
}

/** The rows of a reply that is a plain list; a refusal comes as a record. */
export const rowsOf = (reply: unknown): Wire[] =>
  records(Array.isArray(reply) ? reply : answered(reply as Wire | null));

/** The rows that a reply names; one that names none has told nothing, not that there are none. */
export function rowsIn(reply: Wire | null, name: string): Wire[] {
  const { [name]: rows } = answered(reply);
  if (!Array.isArray(rows)) throw new Unread();
  return records(rows);
}
