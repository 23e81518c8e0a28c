import { api } from '@/api/backend';
import { callWithFiles } from '@/api/files';
import { NOT_DONE } from '@/member-frame/data/unwrap';
import { auth } from '@/services/auth';
import { isRecord, record, type Wire } from '@/utils/json';
import { type Reply, requireReply } from '@/utils/reply';

const ROOT = '/api/v1/admin/community';

export { Refused as AdminError } from '@/utils/reply';

function requireStaffReply(reply: Reply | null): Wire {
  // The member is no longer staff. Refreshing the account shows “staff only” instead of a failing
  // page.
  if (reply?.error === 'access_denied') void auth.refresh();
  return requireReply(reply, NOT_DONE);
}

/** Loads data for staff. */
export const readStaff = async (path: string, params?: object): Promise<Wire> =>
  requireStaffReply(await api.read(`${ROOT}${path}`, params));

/** Calls an action. The params can include photos and documents from the phone. */
export const callStaff = async (path: string, params: object): Promise<Wire> =>
  requireStaffReply(await callWithFiles('staff', `${ROOT}${path}`, params));

/** Throws if one of the `parts` is missing, as the rest of the reply would mislead. */
export function requireParts(data: unknown, ...parts: string[]): Wire {
  const wire = record(data);
  const missing = parts.filter((name) => !isRecord(wire[name]));
  if (missing.length) throw new Error(`The server left out: ${missing.join(', ')}.`);
  return wire;
}
