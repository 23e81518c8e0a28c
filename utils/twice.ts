import { Unanswered } from './failure';

/** Asks once more when no answer came: for what is done once however often the server is asked. */
export async function twice<T>(ask: () => Promise<T>): Promise<T> {
  try {
    return await ask();
  } catch (error) {
    if (!(error instanceof Unanswered)) throw error;
    return ask();
  }
}
