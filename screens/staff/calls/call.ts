import { api } from '../../../api/backend';
import { callWithFiles } from '../../../api/files';
import { NOT_DONE } from '../../../member-frame/data/unwrap';
import { auth } from '../../../services/auth';
import { isRecord, record, type Wire } from '../../../utils/json';
import { answered, type Reply } from '../../../utils/reply';

const ROOT = '/api/v1/admin/community';

export { Refused as AdminError } from '../../../utils/reply';

function granted(reply: Reply | null): Wire {
  // The right was taken away since the sign-in: the frame then shows its guard, not a failing page.
  if (reply?.error === 'access_denied') void auth.refresh();
  return answered(reply, NOT_DONE);
}

/** Asks for what staff may see. */
export const read = async (path: string, params?: object): Promise<Wire> =>
  granted(await api.read(`${ROOT}${path}`, params));

/** Has something changed. Photos and documents go along from the phone's storage. */
export const post = async (path: string, params: object): Promise<Wire> =>
  granted(await callWithFiles('staff', `${ROOT}${path}`, params));

/** Fails when one of the parts is missing without which a reply means nothing. */
export function whole(sent: unknown, ...parts: string[]): Wire {
  const wire = record(sent);
  const missing = parts.filter((name) => !isRecord(wire[name]));
  if (missing.length) throw new Error(`The server left out: ${missing.join(', ')}.`);
  return wire;
}
