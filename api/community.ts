import { record, text, type Wire } from '../utils/json';
import { api } from './backend';

/** The line to the community service, which answers in an envelope of its own. */

const PATH = '/api/v1/community/';

/** For what only tells something. The records are the server's own, checked for being objects. */
export async function read<T = Wire>(route: string, what: string, params?: object): Promise<T> {
  return opened(await api.read(PATH + route, params), what) as T;
}

/** The same, where half an answer must not pass for an empty list. */
export async function readWhole<T = Wire>(
  route: string,
  what: string,
  params?: object,
): Promise<T> {
  const reply = await api.read(PATH + route, params);
  const data = opened(reply, what);
  if (Object.keys(data).length === 0) throw new Error(missing(what));
  return data as T;
}

export async function ask<T = Wire>(route: string, what: string, params?: object): Promise<T> {
  return opened(await api.call(PATH + route, params), what) as T;
}

/** Opens the envelope in which the service answers; what it refuses fails in its own words. */
function opened(reply: unknown, what: string): Wire {
  const { success, data, error } = record(reply);
  if (success !== true) throw new Error(text(record(error).message) || missing(what));
  return record(data);
}

const missing = (what: string) => `Could not load ${what}.`;
