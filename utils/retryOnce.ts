import { NoReply } from './failure';

/**
 * Sends a request again if there was no reply. Only for requests that have no effect the second
 * time, such as submitting an attempt, which the server marks only once.
 */
export async function retryOnce<T>(send: () => Promise<T>): Promise<T> {
  try {
    return await send();
  } catch (error) {
    if (!(error instanceof NoReply)) throw error;
    return send();
  }
}
