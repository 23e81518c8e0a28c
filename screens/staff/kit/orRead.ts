import { AdminError } from '../calls';

/** Somebody else, or the clock, was faster. */
const MOVED_ON = ['wrong_state', 'cannot_cancel'];

/** A decision that came too late was about a record that has changed: the record itself tells. */
export async function orRead<T>(decision: Promise<T>, read: () => void): Promise<T> {
  try {
    return await decision;
  } catch (error) {
    if (error instanceof AdminError && MOVED_ON.includes(error.code)) read();
    throw error;
  }
}
