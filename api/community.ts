import { Unconfirmed } from '../utils/failure';
import { record, text, type Wire } from '../utils/json';
import { refusalOf, requireSuccess } from '../utils/reply';
import { api } from './backend';

/**
 * Calls the community service, whose replies have their own format: `success`, `data` and `error`.
 */

const PATH = '/api/v1/community/';

/** For requests that change nothing. */
export async function readCommunity(route: string, what: string, params?: object): Promise<Wire> {
  return dataOf(await api.read(PATH + route, params), what);
}

export async function ask(route: string, what: string, params?: object): Promise<Wire> {
  const reply = await api.call(PATH + route, params);
  // If the reply says neither that it was done nor that it wasn't, this throws `Unconfirmed`.
  if (refusalOf(reply) === undefined) requireSuccess(reply);
  return dataOf(reply, what);
}

/**
 * Throws if a reply has no data. It may be incomplete, so it doesn't mean an empty list, and the
 * request may have been done.
 */
export async function requireData(reply: Promise<Wire>, what: string): Promise<Wire> {
  const data = await reply;
  if (Object.keys(data).length === 0) throw new Unconfirmed(couldNotLoad(what));
  return data;
}

/** Returns the reply's `data`. Throws the service's own message if it refuses. */
function dataOf(reply: unknown, what: string): Wire {
  const { success, data, error } = record(reply);
  if (success !== true) throw new Error(text(record(error).message) || couldNotLoad(what));
  return record(data);
}

const couldNotLoad = (what: string) => `Could not load ${what}.`;
