import { within } from '../utils/within';

export const CONNECTION_LOST = 'Connection lost. Check your internet and try again.';

/** Sends a request. Each engine has words of its own for "no answer"; members get ours. */
export async function request(url: string, init: RequestInit): Promise<Response> {
  return fetch(url, init).catch(() => {
    throw new Error(CONNECTION_LOST);
  });
}

/** Android never gives up a dead line by itself, so whoever waits does at last. */
export async function inTime<T extends object>(work: Promise<T>, ms: number): Promise<T> {
  const answer = await within(work, ms, undefined);
  if (!answer) throw new Error(CONNECTION_LOST);
  return answer;
}
