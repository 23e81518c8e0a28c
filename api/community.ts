import { Unanswered } from '../utils/failure';
import { record, text, type Wire } from '../utils/json';
import { refusalOf, succeeded } from '../utils/reply';
import { api } from './backend';

/** The line to the community service, which answers in an envelope of its own. */

const PATH = '/api/v1/community/';

/** For what only tells something. */
export async function read(route: string, what: string, params?: object): Promise<Wire> {
  return opened(await api.read(PATH + route, params), what);
}

export async function ask(route: string, what: string, params?: object): Promise<Wire> {
  const reply = await api.call(PATH + route, params);
  // An answer that says neither yes nor no leaves open whether it was done.
  if (refusalOf(reply) === undefined) succeeded(reply);
  return opened(reply, what);
}

/** Half an answer is no empty list, and a yes without what was made says that it may have been. */
export async function found(asked: Promise<Wire>, what: string): Promise<Wire> {
  const data = await asked;
  if (Object.keys(data).length === 0) throw new Unanswered(missing(what));
  return data;
}

/** Opens the envelope; what the service refuses fails in its own words. */
function opened(reply: unknown, what: string): Wire {
  const { success, data, error } = record(reply);
  if (success !== true) throw new Error(text(record(error).message) || missing(what));
  return record(data);
}

const missing = (what: string) => `Could not load ${what}.`;
