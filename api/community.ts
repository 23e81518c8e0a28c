import { Unconfirmed } from '@/utils/failure';
import { record, text, type Wire } from '@/utils/json';
import { refusalOf, requireSuccess } from '@/utils/reply';
import { api } from './backend';

/**
 * Calls the community service, whose replies have their own format: `success`, `data` and `error`.
 */

const BASE_PATH = '/api/v1/community/';

/** For requests that change nothing. */
export async function readCommunity(
  route: string,
  contentName: string,
  params?: object,
): Promise<Wire> {
  return dataOf(await api.read(BASE_PATH + route, params), contentName);
}

export async function callCommunity(
  route: string,
  contentName: string,
  params?: object,
): Promise<Wire> {
  const reply = await api.call(BASE_PATH + route, params);
  // If the reply says neither that it was done nor that it wasn't, this throws `Unconfirmed`.
  if (refusalOf(reply) === undefined) requireSuccess(reply);
  return dataOf(reply, contentName);
}

/**
 * Throws if a reply has no data. It may be incomplete, so it doesn't mean an empty list, and the
 * request may have been done.
 */
export async function requireData(reply: Promise<Wire>, contentName: string): Promise<Wire> {
  const data = await reply;
  if (Object.keys(data).length === 0) throw new Unconfirmed(couldNotLoad(contentName));
  return data;
}

/** Returns the reply's `data`. Throws the service's own message if it refuses. */
function dataOf(reply: unknown, contentName: string): Wire {
  const { success, data, error } = record(reply);
  if (success !== true) throw new Error(text(record(error).message) || couldNotLoad(contentName));
  return record(data);
}

const couldNotLoad = (contentName: string) => `Could not load ${contentName}.`;
