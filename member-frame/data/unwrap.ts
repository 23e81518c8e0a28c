import { Unanswered, Unread } from '../../utils/failure';
import { isRecord, records, text, type Wire } from '../../utils/json';
import { answered, Refused, type Reply, refusalOf } from '../../utils/reply';

const REQUEST_FAILED = 'request_failed';

export const NOT_DONE = 'That could not be done.';

/** The answer to a call of the routes that refuse in sentences. */
export const checked = async (asked: Promise<Reply | null>): Promise<Wire> =>
  answered(await asked, NOT_DONE);

/** Lets a good reply pass; a refusal fails with the server's code, for which the kit has words. */
export function unwrap(reply: unknown): Wire {
  if (!isRecord(reply)) throw new Unanswered(REQUEST_FAILED);
  if (refusalOf(reply) === undefined) return reply;
  const code = text(reply.error) || REQUEST_FAILED;
  throw new Refused(code, code, reply);
}

/** Some replies are the list itself, others hold it under a name; a refusal is a record too. */
function listIn(reply: unknown, names: string[]): unknown[] | undefined {
  if (Array.isArray(reply)) return reply;
  if (!isRecord(reply)) throw new Unread();
  const sent = answered(reply);
  return names.map((name) => sent[name]).find(Array.isArray);
}

/** The rows of a reply; one without any list has none. */
export const rowsOf = (reply: unknown, ...names: string[]): Wire[] => records(listIn(reply, names));

/** The same where a reply without a list has told nothing, not that there are none. */
export function rowsIn(reply: unknown, ...names: string[]): Wire[] {
  const rows = listIn(reply, names);
  if (!rows) throw new Unread();
  return records(rows);
}
