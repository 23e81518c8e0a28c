export const CONNECTION_LOST = 'Connection lost. Check your internet and try again.';

/** Sends a request. Each engine has words of its own for "no answer"; members get ours. */
export async function request(url: string, init: RequestInit): Promise<Response> {
  return fetch(url, init).catch(() => {
    throw new Error(CONNECTION_LOST);
  });
}
