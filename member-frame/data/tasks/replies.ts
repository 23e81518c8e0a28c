import { isRecord, record, records, type Wire } from '../../../utils/json';
import { answered } from '../../../utils/reply';

/**
 * The rows of a reply that holds them under a name or is the list itself. A refusal, or a reply
 * without any, is a failed load.
 */
export function rowsIn(reply: unknown, ...names: string[]): Wire[] {
  if (Array.isArray(reply)) return records(reply);
  const sent = answered(record(reply));
  const found = names.map((name) => sent[name]).find(Array.isArray);
  if (!found) throw new Error('request_failed');
  return records(found);
}

/** The task of a detail reply, which may be the task itself. A refusal is a failed load. */
export function taskIn(reply: Wire | null): Wire {
  const sent = answered(reply);
  return isRecord(sent.task) ? sent.task : sent;
}
