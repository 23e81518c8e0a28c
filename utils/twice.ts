import { Unanswered } from './failure';

/**
 * Asks once more when no answer came: for calls that name what they end, such as an attempt, which is
 * judged once however often it is handed in.
 */
export async function twice<T>(ask: () => Promise<T>): Promise<T> {
  try {
    return await ask();
  } catch (error) {
    if (!(error instanceof Unanswered)) throw error;
    return ask();
  }
}
