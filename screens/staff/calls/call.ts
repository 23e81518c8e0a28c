import { api } from '../../../api/backend';
import { callWithFiles } from '../../../api/files';
import { auth } from '../../../services/auth';
import { filled, isRecord, record, text, type Wire } from '../../../utils/json';

const ROOT = '/api/v1/admin/community';

/** The server said no, or nothing. */
export class AdminError extends Error {
  override name = 'AdminError';

  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}

function granted(reply: unknown): Wire {
  if (!isRecord(reply)) {
    throw new AdminError('request_failed', 'Check your connection and try again.');
  }
  const { success, error, message } = reply;
  if (success !== false && !error) return reply;
  // The right was taken away since the sign-in: the frame then shows its guard, not a failing page.
  if (error === 'access_denied') void auth.refresh();
  throw new AdminError(
    error ? String(error) : 'refused',
    text(filled(message), 'That could not be done.'),
  );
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
